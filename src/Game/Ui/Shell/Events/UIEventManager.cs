namespace GameUI;

using Engine;
using GameClient;

/// <summary>
/// The interface's reactions to what happens in the client, outside of any particular screen: pop-ups on entering, toasts,
/// sounds of menus, new heroes. Registered while a player is in a server.
/// </summary>
public partial class UIEventManager : Component
{
    private const int TopLevel = 100;

    // The list of listeners is fixed, so that what is added is exactly what is removed.
    private (EventEnum Type, Action<EventEnum, object?[]> Handler)[]? listeners;
    [State] private long nextDay;

    [State] public bool IsRegistered { get; private set; }

    private (EventEnum Type, Action<EventEnum, object?[]> Handler)[] Listeners => listeners ??=
    [
        (EventEnum.UI_EnterDialog, EnterDialog),
        (EventEnum.Player_LevelUp, OnPlayerLevelUp),
        (EventEnum.Player_VIPLevelUp, OnVIPLevelUp),
        (EventEnum.Friend_OnDelete, FriendMsg),
        (EventEnum.Friend_OnNewFriend, FriendMsg),
        (EventEnum.Friend_OnRequest, FriendMsg),
        (EventEnum.Friend_OnReceiveGift, FriendMsg),
        (EventEnum.Friend_OnGiftGet, FriendMsg),
        (EventEnum.Guild_OnAccept, GuildMsg),
        (EventEnum.Guild_OnDutyChange, GuildMsg),
        (EventEnum.Guild_OnKickout, GuildMsg),
        (EventEnum.Guild_OnMasterChange, GuildMsg),
        (EventEnum.Guild_OnMemberAccept, GuildMsg),
        (EventEnum.Guild_OnMemberEnter, GuildMsg),
        (EventEnum.Guild_OnMemberKickout, GuildMsg),
        (EventEnum.Guild_OnMemberLeave, GuildMsg),
        (EventEnum.Guild_OnRefuse, GuildMsg),
        (EventEnum.Guild_OnRequest, GuildMsg),
        (EventEnum.Guild_OnApplyMaster, GuildMsg),
        (EventEnum.Chat_OnGuildMsg, ChatMsg),
        (EventEnum.Chat_OnPrivateMsg, ChatMsg),
        (EventEnum.Home_ChangeByFriend, HomeMsg),
        (EventEnum.System_ActivityInited, CheckReward),
        (EventEnum.Player_TitleRobed, OnTitleRobed),
    ];

    protected override void OnCreated() => World.Paused += OnPaused;
    protected override void OnDestroyed() => World.Paused -= OnPaused;

    /// <summary>Called once the state of the player who enters is loaded.</summary>
    public void RegisterListener()
    {
        IsRegistered = true;
        UI.Dialog.OnShow += OnShowMenuAudio;
        if (BackGroundMovement.instance is { } city) UI.Dialog.OnShow += city.OnShow;
        Client.EventMgr.OnGetNewHero += UI.Interface.GetNewHero;
        foreach (var (type, handler) in Listeners) Client.EventMgr.AddListener(type, handler);
        Client.Me.OnUpgrade += PlayerFullLevelChecker;
        AwaitMidnight();
    }

    public void UnRegisterListener()
    {
        if (!IsRegistered) return;
        UI.Dialog.OnShow -= OnShowMenuAudio;
        if (BackGroundMovement.instance is { } city) UI.Dialog.OnShow -= city.OnShow;
        Client.EventMgr.OnGetNewHero -= UI.Interface.GetNewHero;
        foreach (var (type, handler) in Listeners) Client.EventMgr.RemoveListener(type, handler);
        Client.Me.OnUpgrade -= PlayerFullLevelChecker;
        Client.Timer.RemoveTimer(nextDay, QueryActivity);
        Client.Timer.AddTimer(nextDay, SyncAll);
    }

    /// <summary>At logout: the next login is greeted anew.</summary>
    public void Reset()
    {
        UnRegisterListener();
        this.CancelDelay(nameof(ShowAnnouncement));
        if (BackGroundMovement.instance is { } city) city.TweenOnDone -= ShowAnnouncement;
        hasShowNotice = hasShowSignIn = hasShowHookReward = hasShowLevelUpReward = false;
        IsRegistered = false;
        UIInfo.ForgetPlayer();
    }

    private void AwaitMidnight()
    {
        nextDay = DateTimeExt.GetDayStart(Client.System.NowTimeStamp) + ModSystem.OneDayTimeSeconds + Client.System.QueryActivityDelay;
        Client.Timer.AddTimer(nextDay, QueryActivity);
    }

    /// <summary>Rounds end at midnight, also those of draws and shops, which have requests of their own. The game may idle through many nights.</summary>
    private void QueryActivity()
    {
        AwaitMidnight();
        Client.LimitHero.QueryLimitHero();
        Client.Mall.QueryLuckyOne();
        Client.Mall.QueryPackage(false);
        Client.Turntable.GetTurntable();
        Client.ActivityShop.QueryShop();
        // The last, since its answer is what open boards wait for.
        Client.Activity.QueryActivity();
    }

    private static void SyncAll() => Client.System.SyncAll();

    /// <summary>Who lingers in the prologue rises before he has a hero. His reward comes with the next one.</summary>
    public void OnPlayerLevelUp(EventEnum type, object?[] args)
    {
        if (Client.Me.MyHerosCount > 0) ShowLevelUpReward();
    }

    public void PlayerFullLevelChecker(PlayerLevelState pre, PlayerLevelState now)
    {
        if (now.Level == TopLevel && pre.Level == TopLevel - 1) Client.Me.FullLevel();
    }

    public void OnVIPLevelUp(EventEnum type, object?[] args)
    {
        int level = Client.Me.VIPLevel;
        if (Client.Inited && level != Client.System.GetMiscValue<int>("Player.InitVipLevel")) VIPUpDialog.Show(level);
    }

    /// <summary>Orders may have been delivered while nobody looked.</summary>
    public void CheckReward(EventEnum type, object?[] args) => Client.IAP.GetReward((ret, getReward) =>
    {
        if (!ret || !getReward) return;
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Store_Buy);
        DiamondDialog.Show();
    });

    public void OnShowMenuAudio(UIStack last, UIStack now)
    {
        var sound = now.Dialog is not UIType.None
            ? now.Dialog is UIType.Menu_Mail or UIType.Dialog_Task ? AudioName.Audio_Open_Normal : AudioName.None
            : now.Menu switch
            {
                UIType.Menu_Package => AudioName.Audio_Open_Bag,
                UIType.Menu_Store => AudioName.Audio_Open_Store,
                UIType.Menu_Trial => AudioName.Audio_Open_Trial,
                _ => AudioName.None,
            };
        if (sound != AudioName.None) AudioController.Instance?.PlayUISfx(sound);
    }
}
