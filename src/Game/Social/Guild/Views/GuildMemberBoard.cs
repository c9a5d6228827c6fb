/*
 * Lists the members and offers managing, inviting, leaving and dismissing. A refresh of the menu
 * hands the guild to SetData, which passes it on to the summary and to GuildMemberList. The list
 * gives its rows player ids only, and each GuildMemberItem looks its record up in Client.Me.Guild
 * when it draws or is clicked. A refresh can therefore redraw the rows without giving them new
 * data.
 */
namespace GameUI;

using Engine;
using GameClient;
using static GameClient.GuildCallBackMsg;

/// <summary>Who is in the guild, and the ways to manage and to leave it.</summary>
public class GuildMemberBoard : GuildMenu
{
    public const string ITEM_NAME = "UI/Dialog/Guild/GuildMemberBoard";
    public static readonly BaseUIInfo ThisInfo = Describe(UIType.Menu_GuildMember, ITEM_NAME);

    public GuildSummary summary;
    public GuildMemberList members;
    public SceneObject goChangeInvition;
    public Text txtDismiss;
    public CommonRedPoint redPoint;

    public static void Show() => Open(ThisInfo);

    protected override void SetData(GuildInfo info)
    {
        summary.SetData(info);
        members.SetData(info);
        goChangeInvition.Active = info.MyDuty == GuildDuty.Master;
        txtDismiss.Value = info.MyDuty == GuildDuty.Master ? "解散帮会" : "退出帮会";
        redPoint.SetData(Client.Guild.NewRequestMark);
    }

    public void BtnManage() => GuildManageBoard.Show();
    public void BtnShowChangeInvitionDialog() => ChangeGuildInvitionDialog.Show();

    /// <summary>The master dismisses the guild; anybody else leaves it.</summary>
    public void BtnDismiss()
    {
        if (RequireGuild() is not { } guild) return;
        string word = Client.Guild.Word;
        if (guild.MyDuty != GuildDuty.Master) Confirm("退出", guild.Leave, $"退出{word}成功");
        else if (Passes(guild.GetDismissState())) Confirm("解散", guild.Dismiss, $"{word}解散成功！");

        // Both ways out share this box and differ in verb, request and success text. The request
        // is sent only from the box's callback, and the return to the main menu waits for the
        // answer.
        void Confirm(string verb, Action<Action<GuildOperationState>?> operation, string success) =>
            GuildNoticeTip.Warn(new($"是否确认{verb}{word}？", 2, verb, () => operation(Then(() =>
            {
                TextTip.Show(success);
                BackToMain();
            }))));
    }
}

/// <summary>The members in their order. The rows stay where they are as long as the same people fill them.</summary>
public class GuildMemberList : Component
{
    public LoopListContent scrollContent;
    /// <summary>
    /// The ids last given to scrollContent, in order. Null means that the next SetData fills the
    /// list as if for the first time.
    /// </summary>
    [State] private List<object>? rows;

    /// <summary>
    /// Forgetting the ids makes the next SetData after the list is shown again take the first
    /// branch, with isIenum true.
    /// </summary>
    protected override void OnDisabled() => rows = null;

    public void SetData(GuildInfo guild)
    {
        // The ids are compared in order. If A, B, C comes again as A, B, C, the rows only redraw;
        // A, C, B or A, B counts as a change and sets the data anew.
        List<object> ids = [.. guild.GetMemberList().Select(member => member.PlayerID)];
        if (rows is null)
        {
            rows = ids;
            scrollContent.setData(ids, isIenum: true);
        }
        else if (rows.SequenceEqual(ids)) scrollContent.RefreshItemData();
        else
        {
            // Read before setData and put back in its callback, so that a changed list keeps the
            // player's scroll position.
            float position = scrollContent.BarValue;
            rows = ids;
            scrollContent.setData(ids, isIenum: false, () => scrollContent.BarValue = position);
        }
    }
}

/// <summary>A member's row. It is given his id, since every fetch of the guild makes his record anew.</summary>
public class GuildMemberItem : BaseLoopListItem, IPointerClick
{
    public CommonPlayerIcon playerIcon;
    public Text labTime, labPower;
    public SceneObject goMaster, goTempMaster, goElder, goMember;
    [State] private string playerID = "";

    /// <summary>
    /// Looked up at each use, so a row doesn't hold on to a record that a later fetch has replaced.
    /// It is null when there is no guild.
    /// </summary>
    protected GuildPlayer? Member => Client.Me.Guild?.GetMember(playerID);

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        // The id must be set before RefreshData, which finds the member through it.
        Host.Name = playerID = (string)data;
        RefreshData();
    }

    public override void RefreshData()
    {
        // When no member is found, the row keeps what it last showed.
        if (Member is not { } member) return;
        playerIcon.SetData(member);
        goMaster.Active = member.Duty == GuildDuty.Master;
        goTempMaster.Active = member.Duty == GuildDuty.TempMaster;
        goElder.Active = member.Duty == GuildDuty.Elder;
        goMember.Active = member.Duty == GuildDuty.Member;
        labPower.Value = CommonUtil.Grouped(member.TotalBattlePower);
        // Times below 1 are shown as 1, so a member with 0 doesn't get a zero duration.
        labTime.Value = $"最后在线时间：{CommonUtil.GetSingleTime(Math.Max(1, member.LoginTimeBefore))}前";
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (Member is { } member) ChatPlayerInfoDialog.Show(member, null);
    }
}
