/*
 * Holds the one wheel activity and keeps a copy of it in a sealed cache file. InitInfo restores
 * that copy, GetTurntable sends its ID and version to the server, and UpdateActivityList keeps or
 * replaces the wheel by the reply. The spin count arrives apart from the wheel's data, so it is
 * set even when the wheel stays.
 */
namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

/// <summary>The lucky wheel, if the server has one.</summary>
public class ModTurntable : ClientModule
{
    private const string targetFile = "Turntable/TurntableActivity";

    public TurntableActivityInfo? ActivityInfo { get; private set; }

    public bool CanShow => ActivityInfo is { IsBegin: true } && GetFunc() is { Unlocked: true };

    public SystemFunc? GetFunc() => Client.Activity.GetFunc(ActivityType.Turntable);

    public override void InitInfo(JObject json) => SealedFile.Load(targetFile, turntable => ActivityInfo = new TurntableActivityInfo(turntable));
    public override void ResetInfo() => ActivityInfo = null;

    public TurntableBuyState GetTurnState() => ActivityInfo?.GetBuyState() ?? TurntableBuyState.None;

    public void GetTurntable(Action<bool>? onDone = null)
    {
        JArray held = ActivityInfo is { } turntable ? [turntable.ID, turntable.Version] : [];
        Client.DataPack.Request("Turn", "GetTurn", new JArray { held }, reply => UpdateActivityList(reply[0].GetObject(), reply[1].OptInt()), onDone);
    }

    /// <param name="json">Null when there is no wheel, empty when the held one is current.</param>
    public void UpdateActivityList(JObject? json, int hasBuyTimes)
    {
        if (json is not { Count: 0 }) Replace(json);
        ActivityInfo?.HasBuyTimes = hasBuyTimes;
    }

    private void Replace(JObject? json)
    {
        CacheFile.DeleteFile(targetFile);
        try
        {
            // Built before the old wheel is stopped, so data that can't be parsed leaves the old
            // one in ActivityInfo, though its cache file is already deleted.
            var next = json is null ? null : new TurntableActivityInfo(json);
            ActivityInfo?.Stop();
            ActivityInfo = next;
            if (json is not null) SealedFile.Save(targetFile, json);
        }
        catch (Exception e)
        {
            Log.Exception(e);
            Log.Error("大转盘活动数据解析错误");
        }
    }
}
