namespace GameUI;

using Engine;
using GameClient;
using static GameClient.GuildCallBackMsg;

/// <summary>
/// A menu between the guild's two bars. It follows what others do to the guild, and gives way to the list of guilds when the player has none any more.
/// </summary>
public abstract class GuildMenu : DialogUI
{
    /// <summary>After these the player's guild may look different.</summary>
    public static readonly EventEnum[] Changes =
    [
        EventEnum.Guild_OnInitInfo, EventEnum.Guild_OnKickout, EventEnum.Guild_OnMemberAccept, EventEnum.Guild_OnMemberEnter,
        EventEnum.Guild_OnMemberLeave, EventEnum.Guild_OnMemberKickout, EventEnum.Guild_OnMasterChange, EventEnum.Guild_OnDutyChange,
        EventEnum.Guild_Devote, EventEnum.Guild_GetDailyReward, EventEnum.System_OverDay,
    ];

    public static GuildMenu? Current => UI.Dialog.GetBaseUI<DialogUI>(UI.Dialog.CurrentMenu) as GuildMenu;

    public static void BackToMain() => UI.Dialog.UIBackTo(new UIStack(UIType.Dialog_MainMenu_Main));

    protected static BaseUIInfo Describe(UIType type, string part, bool changeStack = false) =>
        new(type, [UIItemName.GUILD_MENU_BACKGROUND_NOCLICK, part, UIItemName.DIALOG_GUILD_TOP, UIItemName.DIALOG_GUILD_BOTTOM], 0, changeStack);

    /// <summary>Fetches the guild first.</summary>
    protected static void Open(BaseUIInfo menu)
    {
        if (!Client.Guild.GetFunc().CheckUnlocked() || UI.Dialog.Uncover<GuildMenu>(menu)) return;
        Client.Guild.GetMyGuildInfo(Then(() =>
        {
            if (Client.Me.Guild is null) GiveWay();
            else Bring(menu);
        }));
    }

    /// <summary>A menu that lies further down is gone back to, so that the bar's tabs don't pile up.</summary>
    protected static void Bring(BaseUIInfo menu)
    {
        if (UI.Dialog.DialogStack.Any(entry => entry.Menu == menu.Type)) UI.Dialog.UIBackTo(new UIStack(menu.Type));
        else UI.Dialog.ShowUI<GuildMenu>(menu);
    }

    protected override void OnEnabled() => this.ListenWhileShown(RefreshInfo, Changes);

    public override void SetData() => RefreshInfo();

    public override void ResumeUI()
    {
        base.ResumeUI();
        RefreshInfo();
        Client.Guild.GetMyGuildInfo(Then(() =>
        {
            if (this.Exists() && Client.Me.Guild is null) RefreshInfo();
        }));
    }

    public void RefreshInfo()
    {
        if (Client.Me.Guild is { } guild) SetData(guild);
        else
            UI.Dialog.AfterChange(() =>
            {
                if (Current == this) GiveWay();
            });
    }

    public virtual void BtnShowRule() => CommonRuleDialog.Show(Client.Guild.GetFunc()!);
    public virtual void BtnClose() => MainUI.Show();
    public void BtnOpenStore() => StoreBoard.Show(ShopType.Guild, false);

    protected abstract void SetData(GuildInfo info);

    private static void GiveWay()
    {
        if (Current is not null) BackToMain();
        GuildJoinBoard.Show();
    }
}
