/*
 * Keeps the current carnival and brings it in line with the server. InitInfo shows the record
 * saved on the device; GetCarnival then tells the server what is held and receives a new record if
 * needed, claims and counters, or word that the festival is over. Replace is the way a new
 * carnival comes in, and it decides whether the counters survive. Inited means that the server's
 * counters have been taken in.
 */
namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;

/// <summary>The festival of the first days. Its record is kept on the device; claims and counters come from the server.</summary>
public class ModCarnival : ClientModule
{
    private const string targetFile = "Carnival/CarnivalActivity";

    [State] public CarnivalActivity? Activity { get; private set; }
    [State] public bool Inited { get; private set; }

    /// <summary>By day: all tasks of one day share their counters.</summary>
    public Dictionary<int, Dictionary<string, long>> StatValue { get; } = [];
    public NotifyMark NotifyMark { get; } = new();

    public bool CanShow => Activity is { IsShow: true } && GetFunc() is { Unlocked: true };

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Carnival");

    public override void InitInfo(JObject json) => SealedFile.Load(targetFile, record => Replace(new CarnivalActivity(record)));

    public override void ResetInfo()
    {
        Activity = null;
        Inited = false;
        StatValue.Clear();
        NotifyMark.Reset();
    }

    public void GetCarnival(Action<bool>? onDone = null)
    {
        // Nothing held sends an empty list. The third value, true, says that the record is there
        // but its counters haven't come yet.
        JArray held = Activity is null ? [] : Inited ? [Activity.ID, Activity.Version] : [Activity.ID, Activity.Version, true];
        Client.DataPack.Request("Carnival", "GetCarnival", [held], reply =>
        {
            if (reply[2].OptBool())
            {
                // The list goes first, because the claims are handed to the Activity that it puts
                // in place.
                UpdateActivityList(reply[0].OptObject());
                UpdateActivityTask(reply[1].OptObject());
            }
            else
            {
                Replace(null);
                CacheFile.DeleteFile(targetFile);
            }
            Client.EventMgr.SendEvent(EventEnum.System_CarnivalInited);
        }, onDone);
    }

    private void UpdateActivityList(JObject json)
    {
        // Empty means that the held record is still good.
        if (json.Count == 0) return;
        try
        {
            // Saved first, since building writes into the tabs.
            SealedFile.Save(targetFile, json);
            Replace(new CarnivalActivity(json));
        }
        catch (Exception e)
        {
            // A record that can't be built is removed, or the next start would load it again.
            CacheFile.DeleteFile(targetFile);
            Log.Exception(e);
            Log.Error("活动数据解析错误");
        }
    }

    private void UpdateActivityTask(JObject json)
    {
        // Counters are read once per carnival, since those on the device may have moved on; claims
        // are taken from each answer.
        if (!Inited)
            foreach (var (day, counters) in ReportedTaskStat.ReadAll(json["Stat"]))
                StatValue[int.Parse(day, CultureInfo.InvariantCulture)] = counters;
        Inited = true;
        Activity?.TakeClaims(json["Reward"].OptObject());
    }

    private void Replace(CarnivalActivity? next)
    {
        // The old one's timers and marks must end before its successor takes over.
        Activity?.Stop();
        // A new version under the same number keeps counters and Inited; another number, or none,
        // starts from nothing.
        if (Activity?.ID != next?.ID)
        {
            StatValue.Clear();
            Inited = false;
        }
        Activity = next;
    }
}
