/*
 * Keeps the devotion totals, fetches them from the server and sends the player's gifts. Each new
 * own value goes through SetOwnValue, which stores it and then sends Activity_Devotion;
 * DevotionValueChecker names that event and reads the stored value as the progress of its task.
 * The mark depends on both the activity and the item held, so CheckNotify has to run again when
 * either changes.
 */
namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

/// <summary>Items are given for devotion points. The tiers are the tasks of the activity of this type.</summary>
public class ModDevotionValue : ClientModule
{
    /// <summary>Everybody's together.</summary>
    [State] public int ShowDevotionValue { get; private set; }
    [State] public int PlayerDevotionValue { get; private set; }

    /// <summary>On while the player holds something to give.</summary>
    public NotifyMark NotifyMark { get; } = new();

    /// <summary>
    /// Null when there is no item of this type; the mark then stays off and nothing can be given.
    /// </summary>
    public ItemData? DevotionItem => Client.Item.FindItemByType(ItemType.DevotionItem);
    /// <summary>
    /// Looked up anew on each call, so that no replaced activity is held on to.
    /// </summary>
    public ActivityInfo? DevotionActivity => Client.Activity.GetActivityByType(ActivityType.Devotion);

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Activity.DevotionValue");

    public override void ResetInfo()
    {
        ShowDevotionValue = PlayerDevotionValue = 0;
        NotifyMark.Reset();
    }

    /// <summary>Also hangs the mark below the activity, which any query may have replaced.</summary>
    public void CheckNotify()
    {
        // Turned off while the old parents are still attached, so that they don't go on counting
        // it once the links are cut.
        NotifyMark.ChangeNotify(false);
        NotifyMark.ParentMarks.Clear();
        // Without a shown activity the mark stays off and has no parent.
        if (DevotionActivity is not { IsShow: true } activity) return;
        NotifyMark.SetParentNotify(activity.NotifyMark);
        NotifyMark.ChangeNotify(DevotionItem is { NowAmount: > 0 });
    }

    /// <summary>Fetches the total, then the player's own value.</summary>
    public void GetShowDevotionValue(Action<bool> onDone) =>
        Client.DataPack.Request("DevotionValue", "GetShowDevotionValue", null, reply => ShowDevotionValue = reply[0].AsInt(), success =>
        {
            // The total alone decides about success: onDone hears true even if the second request
            // fails.
            if (success) GetPlayerDevotionValue(_ => onDone(true));
            else onDone(false);
        });

    public void GetPlayerDevotionValue(Action<bool>? onDone) =>
        Client.DataPack.Request("DevotionValue", "GetPlayerDevotionValue", null, reply => SetOwnValue(reply[0].AsInt()), onDone);

    /// <summary>
    /// The rows go straight to the caller; the module keeps no copy of the ranking.
    /// </summary>
    public void GetDevotionValueBoard(Action<bool, List<IPlayerLeader>?> onDone) => Client.DataPack.RequestValue("DevotionValue", "GetDevotionValueBoard", null,
        reply => reply[0].AsArray().ToList<IPlayerLeader>(row => new DevotionValueLeaderInfo(row)), onDone);

    /// <param name="count">For more than the player holds nothing happens.</param>
    public void UseDevotionValueTool(int count, Action<bool>? onDone)
    {
        // In this case onDone isn't called either, so a caller can't wait for it.
        if (DevotionItem is not { } gift || gift.NowAmount < count) return;
        Client.DataPack.Request("Bag", "UseDevotionValueTool", [count], reply =>
        {
            // The server's remaining amount is taken over, not reckoned here, and CheckNotify
            // comes after it because it reads that amount.
            gift.SetAmount(reply[0].AsInt(), null);
            CheckNotify();
            SetOwnValue(reply[1].AsInt());
        }, onDone);
    }

    /// <summary>
    /// The value is stored before the event goes out, since listeners read the property. The event
    /// is sent even if the value is the same.
    /// </summary>
    private void SetOwnValue(int value)
    {
        PlayerDevotionValue = value;
        Client.EventMgr.SendEvent(EventEnum.Activity_Devotion);
    }
}

/// <summary>
/// Progress is the player's own value, not everybody's, so a tier is reached by one's own gifts.
/// </summary>
public class DevotionValueChecker : TaskChecker
{
    public override int TaskProgress => Client.DevotionValue.PlayerDevotionValue;
    public override EventEnum[] EventEnums => [EventEnum.Activity_Devotion];
}

public class DevotionValueLeaderInfo : LeaderInfo
{
    private readonly int devotionValue;

    public override string RankingText => $"热爱值: {devotionValue}";

    /// <summary>
    /// The player's part of the row goes to the base; rank and value stand beside it in the same
    /// row.
    /// </summary>
    public DevotionValueLeaderInfo(JToken row)
    {
        InitInfo((JObject)row["Player"]);
        Ranking = row["Rank"].AsInt();
        devotionValue = row["DevotionValue"].AsInt();
    }
}
