/*
 * Lets a player without a guild find one and ask to join. The list page and the search page both
 * pass the server's answer to SetItemListInfo in their base class, which keeps the guilds and
 * fills the rows. Each row hands its guild to a GuildJoinButton, which sends the request. The hall
 * opens either from the answer, if the player is let in at once, or from the event of a later
 * acceptance.
 */
namespace GameUI;

using Engine;
using GameClient;
using static GameClient.GuildCallBackMsg;

/// <summary>For a player without a guild: the list of guilds, the search, and founding one.</summary>
public class GuildJoinBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Guild/GuildJoinBoard";
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_GuildJoinBoard, ITEM_NAME);

    public static void Show()
    {
        // A board that is already the current menu is not opened a second time.
        if (Client.Guild.GetFunc().CheckUnlocked() && UI.Dialog.CurrentMenu != ThisInfo.Type) UI.Dialog.ShowUI<GuildJoinBoard>(ThisInfo);
    }

    /// <summary>The hall takes this board's place when the player has got in.</summary>
    public static void Leave()
    {
        // The acceptance may come while another menu is up, and then the player is left where he
        // is.
        if (UI.Dialog.CurrentMenu != ThisInfo.Type) return;
        UI.Dialog.UIBackTo(new UIStack(ThisInfo.Type));
        GuildBoard.Show();
    }

    protected override void OnEnabled() => this.ListenWhileShown(Leave, EventEnum.Guild_OnAccept);

    public override void SetData()
    {
        Client.EventMgr.SendEvent(EventEnum.Task_JoinCreateGuild);
        // Covers a player who already has a guild when the board is drawn; there is nothing for
        // him to do here.
        if (Client.Me.Guild is not null) UI.Dialog.AfterChange(CloseIfOnTop);
    }

    public void BtnShowRule() => CommonRuleDialog.Show(Client.Guild.GetFunc()!);
}

/// <summary>A page that lists guilds which the server names.</summary>
public abstract class GuildListPage : Component
{
    public LoopListContent scrollContent;
    /// <summary>
    /// Kept so that OnRefused can find a guild by its ID. The rows hold the same objects, so a
    /// change made here shows as soon as they are refreshed.
    /// </summary>
    [State] private List<GuildInfo> guilds = [];

    protected override void OnEnabled() => this.ListenWhileShown(OnRefused, EventEnum.Guild_OnRefuse);
    /// <summary>
    /// Keeps old rows from showing when the page is opened again and the new answer is still on its
    /// way.
    /// </summary>
    protected override void OnDisabled() => scrollContent.ClearData();

    protected void SetItemListInfo(GuildOperationState state, List<GuildInfo>? list, SceneObject emptyMark)
    {
        // Passes comes first so that it gets the state even when the page is gone. A failure
        // leaves the earlier list in place; with OK a list has been read, hence the `!` below.
        if (!Passes(state) || !this.Exists()) return;
        guilds = list!;
        scrollContent.setData([.. guilds]);
        emptyMark.Active = guilds.Count == 0;
    }

    private void OnRefused(EventEnum type, object?[] args)
    {
        // Clearing the mark gives the button back the caption of the guild's join policy in place
        // of “已申请”. If the guild isn't listed, nothing is changed.
        guilds.Find(guild => guild.ID == $"{args[0]}")?.AlreadyRequestJoin = false;
        scrollContent.RefreshItemData();
    }
}

public class GuildEnterBoard : GuildListPage
{
    public SceneObject goEmpty;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // FindGuildList would answer a player who has a guild with AlreadyInGuild, and send
        // nothing.
        if (Client.Me.Guild is null) UpdateGuildList();
    }

    public void UpdateGuildList() => Client.Guild.FindGuildList((state, list) => SetItemListInfo(state, list, goEmpty));
}

public class GuildSearchBoard : GuildListPage
{
    public SceneObject goNoGuild, goHint;
    public InputField labInput;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        goHint.Active = true;
        goNoGuild.Active = false;
    }

    public void SearchGuild()
    {
        // An empty search is answered on the spot, with the hint and the earlier result left
        // standing.
        if (labInput.Value == "")
        {
            TextTip.Show("请输入搜索条件");
            return;
        }
        goHint.Active = false;
        // Stands until the answer arrives; SetItemListInfo takes it down if any guild was found.
        goNoGuild.Active = true;
        Client.Guild.FindGuild(labInput.Value, (state, list) => SetItemListInfo(state, list, goNoGuild));
    }
}

public class GuildInfoListItem : BaseLoopListItem<GuildInfo>, IPointerClick
{
    public Image sprIcon;
    public Text labName, labAmount, labLevel, txtGuildLevel;
    public GuildJoinButton joinButton;

    protected override void Draw(GuildInfo guild)
    {
        // Must come before UpdateInfo, which does nothing without a guild and would otherwise draw
        // the row's former one.
        joinButton.info = guild;
        sprIcon.Show(guild.Crest);
        labName.Value = guild.Name;
        labAmount.Value = $"人数：{guild.CurrentMembers}/{guild.MembersLimit}";
        labLevel.Value = $"要求侠士等级：{guild.RequireLevel}级";
        txtGuildLevel.Value = $"Lv.{guild.Level}";
        joinButton.UpdateInfo();
    }

    public void OnPointerClick(PointerEvent e) => GuildInfoTipDialog.Show(joinButton.info!);
}

/// <summary>Asks whatever its caption says; the reason for a refusal follows.</summary>
public class GuildJoinButton : Component
{
    public Text labInfo;
    [State] public GuildInfo? info;

    public void UpdateInfo()
    {
        if (info is null) return;
        // The first match wins: the player's own guild, then a pending request, then the policy. A
        // guild that needs approval thus reads “已申请” once he has applied.
        labInfo.Value = info.IsMyGuild ? $"我的{Client.Guild.Word}" : info.AlreadyRequestJoin ? "已申请" : info.JoinPolicy switch
        {
            GuildJoinPolicy.EveryOne => "立即加入",
            GuildJoinPolicy.NeedAccept => "申请加入",
            _ => "不可加入",
        };
        // Grey when asking can't succeed now: at level 20 for a guild that wants 30, or with 50 of
        // 50 members.
        UIGrey.SetGreyMaterailAll(Host, info.AlreadyRequestJoin || info.JoinPolicy == GuildJoinPolicy.RefuceAll || Client.Me.Level < info.RequireLevel
            || info.CurrentMembers >= info.MembersLimit);
    }

    public void Join()
    {
        // The guild is held in a local because the row may show another one by the time the answer
        // comes; the message must name the one that was asked.
        if (info is not { } guild) return;
        guild.RequestJoin(Then(() =>
        {
            // Whether the guild is now the player's own tells an immediate entry from a request
            // that still waits; only the former leads to the hall.
            TextTip.Show($"{(guild.IsMyGuild ? "成功加入" : "已申请加入")}{Client.Guild.Word}“{guild.Name}”");
            if (this.Exists()) UpdateInfo();
            if (guild.IsMyGuild) GuildBoard.Show();
        }));
    }
}
