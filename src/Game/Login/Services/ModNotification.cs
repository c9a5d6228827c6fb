/*
 * Keeps the reminders planned on the device in line with the player's switches. Init loads the
 * switches and subscribes to the events; System_ClientInited then reloads them, wipes what was
 * planned, plans it anew and starts the monitoring, after which a pause of the program goes
 * through the switches again. These paths meet in DealNotificationStatu, which clears, registers
 * or replaces one reminder by its switch and by what the device already holds.
 */
namespace GameClient;

using Engine;
using NorPlugin.Notification;

/// <summary>Kinds of reminders; the device knows them by their numbers.</summary>
public enum NotificationType
{
    /// <summary>
    /// The names matter as much as the numbers: they are the keys under which the switches are
    /// stored, so a renamed member would lose the player's choice and count as on.
    /// </summary>
    Nine_Clock = 90, Twelve_Clock = 120, Eighteen_Clock = 180, Twenty_Clock = 200, Twenty_One_Clock = 210,
    HookBoxRewardFull = 310, ResFull = 320, Attacked = 330, Chat = 340,
}

/// <summary>Reminds the player on his device: at fixed hours, and when the chest of his online time is full.</summary>
public class ModNotification : ClientModule
{
    private const string ChestText = "咚！你被挂机奖励宝箱砸中，快来领取吧~";

    private static readonly (NotificationType Type, int Hour, string Text)[] Daily =
    [
        (NotificationType.Nine_Clock, 9, "珍宝阁又购置了一批新的货物，快来看看吧~"),
        (NotificationType.Twelve_Clock, 12, "特别的礼物给特别的你！仙丹等你来拿~"),
        (NotificationType.Eighteen_Clock, 18, "一份丰厚大奖即将溜走！点击领取仙丹~"),
        (NotificationType.Twenty_Clock, 20, "秘境猎魔开启，快来拯救世界吧！"),
        (NotificationType.Twenty_One_Clock, 21, "你今天还有一份奖励没有领哟！仙丹等你来拿~"),
    ];

    // A list, since the reminders are planned in this order.
    private readonly List<(NotificationType Type, bool IsOn)> switchs = [];
    /// <summary>
    /// While this is false a pause plans nothing, so reminders are not planned from switches read
    /// before the player was known.
    /// </summary>
    [State] private bool isStartMonitor;

    public void Init()
    {
        NotificationManager.Init();
        GetNotificationSetting();
        RegisterEventListener();
    }

    protected override void OnCreated() => World.Paused += OnPaused;
    protected override void OnDestroyed() => World.Paused -= OnPaused;

    /// <summary>Takes the switches from the player's settings; all are on until he turns one off.</summary>
    public void GetNotificationSetting()
    {
        // Init and FirstRegisterAllNotification both come through here; without clearing, each
        // kind would stand in the list twice.
        switchs.Clear();
        foreach (var (type, _, _) in Daily) Add(type);
        Add(NotificationType.HookBoxRewardFull);

        void Add(NotificationType type) => switchs.Add((type, Client.Setting.GetBool(type.ToString(), true)));
    }

    public void SaveNotificationSetting(NotificationType id) => Client.Setting.SetBool(id.ToString(), GetStatus(id));

    public void RegisterEventListener()
    {
        Client.EventMgr.AddSysListener(EventEnum.System_ClientInited, FirstRegisterAllNotification);
        Client.EventMgr.AddSysListener(EventEnum.Game_Campaign_GetHookBoxReward, MonitorHookBoxRewardChange);
        Client.EventMgr.AddSysListener(EventEnum.System_OnlineTime, MonitorHookBoxRewardChange);
    }

    /// <summary>
    /// For a kind that is not in the list Find gives the default tuple, so ResFull, Attacked and
    /// Chat read as off.
    /// </summary>
    public bool GetStatus(NotificationType id) => switchs.Find(s => s.Type == id).IsOn;

    /// <summary>Turns one kind on or off, at once and for good.</summary>
    public void ChangeStatus(NotificationType id)
    {
        var place = switchs.FindIndex(s => s.Type == id);
        // FindIndex gives -1 for a kind without a switch, such as Chat, and nothing is changed or
        // stored.
        if (place < 0) return;
        var isOn = switchs[place].IsOn;
        Note($"监听到通知变化 {id} statu = {isOn}");
        // The list must change before SaveNotificationSetting runs, since that reads the value
        // back through GetStatus and would otherwise store the old one.
        switchs[place] = (id, !isOn);
        DealNotificationStatu(id, !isOn);
        SaveNotificationSetting(id);
    }

    /// <summary>From now on everything is planned anew whenever the player leaves the window.</summary>
    public void StartMonitor() => isStartMonitor = true;

    /// <summary>Begins with the choices of the player who has just entered.</summary>
    public void FirstRegisterAllNotification(EventEnum type, object?[] args)
    {
        GetNotificationSetting();
        CleanNotification();
        Note("初始化完成 注册所有通知 count = " + switchs.Count);
        foreach (var (kind, isOn) in switchs) DealNotificationStatu(kind, isOn);
        StartMonitor();
    }

    public void RegisterAllNotification()
    {
        foreach (var (kind, isOn) in switchs)
        {
            Note("notification type = " + kind);
            DealNotificationStatu(kind, isOn);
        }
    }

    /// <summary>The chest fills from another moment now.</summary>
    public void MonitorHookBoxRewardChange(EventEnum type, object?[] args)
    {
        Note("NotificationManager:MonitorSkillChange");
        DealNotificationStatu(NotificationType.HookBoxRewardFull, GetStatus(NotificationType.HookBoxRewardFull));
    }

    public void DealNotificationStatu(NotificationType id, bool statu)
    {
        var isChest = id == NotificationType.HookBoxRewardFull;
        // Kinds that are neither the chest nor daily have no plan here and are left alone.
        if (!isChest && !IsDaily(id)) return;
        if (!statu) ClearLocalNotification(id);
        else if (!CheckNotification(id)) RegisterLocalNotification(id);
        else if (isChest)
        {
            // The chest reminder fires once, after a delay fixed when it was registered. When the
            // start of the online time moves, the old delay is wrong, so it is replaced. Daily
            // ones repeat at a fixed hour and can stay.
            Note($"非重复定时通知已存在删除并重新注册 {id}");
            ClearLocalNotification(id);
            RegisterLocalNotification(id);
        }
        else Note($"重复定时通知已存在不再重复设置 {id}");
    }

    private static bool IsDaily(NotificationType id) => Array.Exists(Daily, d => d.Type == id);

    public void RegisterLocalNotification(NotificationType id)
    {
        // Array.Find returns a default tuple when nothing matches; its Text is null, which tells a
        // miss from a hit.
        if (Array.Find(Daily, d => d.Type == id) is { Text: not null } daily)
        {
            NotificationManager.NotificationMessage_Hour(daily.Text, (int)id, daily.Hour, true);
            return;
        }
        if (id != NotificationType.HookBoxRewardFull || !Client.Inited) return;
        // Seconds until the chest is full. With a maximum of 28800, a start at 1000000 and a clock
        // at 1010000, 18800 are left. At zero or below it is full already and a pending reminder
        // is removed. Math.Min keeps the cast to int from overflowing.
        var left = Client.Campaign.MaxOnlineRewardTime + Client.Campaign.OnlineStartTime - Client.System.NowTimeStamp;
        if (left > 0) NotificationManager.NotificationMessage_Second(ChestText, (int)id, (int)Math.Min(left, int.MaxValue), false);
        else ClearLocalNotification(id);
    }

    public void ClearLocalNotification(NotificationType id) => NotificationManager.CleanNotification((int)id);
    public bool CheckNotification(NotificationType id) => NotificationManager.CheckNotification((int)id);

    public void CleanNotification()
    {
        Note("清除所有通知");
        NotificationManager.CleanAllNotification();
    }

    private void OnPaused(bool isPaused)
    {
        // Only the way into the pause counts; coming back changes nothing.
        if (isPaused && isStartMonitor) RegisterAllNotification();
    }
}
