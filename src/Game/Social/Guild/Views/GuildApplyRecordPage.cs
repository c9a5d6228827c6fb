/*
 * Shows the requests to join the player's guild and lets a player of duty Elder or higher answer
 * them, singly or all at once. The page asks for the list when it is enabled, when a request event
 * comes and when the player's own duty changes, and then draws from the guild's RequsetList. A row
 * asks for confirmation, answers its own request and refreshes itself, or has the page load anew
 * after a network error. The tab button carries the red dot and doubles as the way to apply for
 * the post of master.
 */
namespace GameUI;

using Engine;
using GameClient;
using static GameClient.GuildCallBackMsg;

/// <summary>Those who wait to be let in, the newest first.</summary>
public class GuildApplyRecordPage : Component
{
    public LoopListContent scrollContent;
    public SceneObject goEmpty, goLocked, goAcceptAll, goRefuseAll;

    protected override void OnEnabled()
    {
        this.ListenWhileShown(UpdateGuildList, EventEnum.Guild_OnRequest);
        this.ListenWhileShown(OnDutyChange, EventEnum.Guild_OnDutyChange, EventEnum.Guild_OnMasterChange);
        UpdateGuildList();
    }

    public void UpdateGuildList()
    {
        if (Client.Me.Guild is not { } guild) return;
        bool isOfficer = guild.MyDuty >= GuildDuty.Elder;
        goAcceptAll.Active = goRefuseAll.Active = isOfficer;
        goLocked.Active = !isOfficer;
        goEmpty.Active = false;
        // Below Elder the rows go at once. The list is still asked for, so that Passes gets the
        // state, but the callback stops before it fills anything.
        if (!isOfficer) scrollContent.ClearData();
        guild.GetRequestJoinList((state, _) =>
        {
            Passes(state);
            // The answer comes later, when the page may be gone, so this is tested before any
            // widget is touched.
            if (!isOfficer || !this.Exists()) return;
            // Also after a failure: some may have been answered since they were shown.
            scrollContent.setData([.. guild.RequsetList.OrderBy(request => request.RequestTimeBefore)]);
            // Judged by the guild's own list, like the rows above; the list handed to the callback
            // is ignored.
            goEmpty.Active = guild.RequsetList.Count == 0;
        });
    }

    public void AcceptAllJoin()
    {
        if (RequireGuild() is not { } guild) return;
        // The right is checked before the room, so a player of lower duty is told about his duty
        // even when the guild is full. Refusing needs no room and has no such check.
        if (guild.MyDuty < GuildDuty.Elder) TextTip.Show("您没有权限同意别人加入帮会");
        else if (guild.CurrentMembers == guild.MembersLimit) TextTip.Show("帮会满员");
        else guild.AcceptAllJoin(AfterAll);
    }

    public void RefuseAllJoin()
    {
        if (RequireGuild() is not { } guild) return;
        if (guild.MyDuty < GuildDuty.Elder) TextTip.Show("您没有权限拒绝别人加入帮会");
        else guild.RefuseAllJoin(AfterAll);
    }

    private void AfterAll(GuildOperationState state)
    {
        if (state == GuildOperationState.OK && this.Exists()) UpdateGuildList();
    }

    private void OnDutyChange(EventEnum type, object?[] args)
    {
        // The buttons and rows depend on the player's own duty alone, so a change that names
        // another member needs no reload.
        if (Client.Me.PlayerID.Equals(args[0])) UpdateGuildList();
    }
}

public class GuildApplyRecordItem : BaseLoopListItem<GuildRequestJoin>
{
    public CommonPlayerIcon playerIcon;
    public Text labTime, labButtonText;
    public SceneObject goButtons;

    protected override void Draw(GuildRequestJoin request)
    {
        playerIcon.SetData(request);
        // An age below 1 is shown as 1, so a request made just now doesn't read as zero time ago.
        labTime.Value = $"申请时间：{CommonUtil.GetSingleTime(Math.Max(1, request.RequestTimeBefore))}前";
        goButtons.Active = !request.IsDealt;
        labButtonText.Host.Active = request.IsDealt;
        // For an open request this already says refused, but the line above keeps it hidden until
        // there is an answer.
        labButtonText.Value = request.IsAccepted ? "已同意" : "已拒绝";
    }

    /// <summary>
    /// The delegate is bound to the request in the row at the moment of the tap, so a row that is
    /// reused before the player confirms can't send the answer to someone else.
    /// </summary>
    public void AgreeButton() => Answer("同意", info!.Accept);
    public void RefucedButton() => Answer("拒绝", info!.Refuce);

    private void Answer(string verb, Action<Action<GuildOperationState>?> operation) =>
        GuildNoticeTip.Show(new($"是否{verb}“{info!.GetNickName()}”的入会申请？", () => operation(state =>
        {
            if (Passes(state)) TextTip.Show($"已{verb}申请");
            if (!this.Exists()) return;
            // Another officer may have answered, or the applicant has found another guild.
            if (state == GuildOperationState.NetError) Newest.Of<GuildApplyRecordPage>()?.UpdateGuildList();
            else RefreshData();
        })));
}

/// <summary>The tab of the requests. To whoever isn't the master it also offers his post.</summary>
public class GuildRequestListButton : Toggle
{
    public CommonRedPoint redPoint;

    public void SetData(GuildInfo guild)
    {
        redPoint.SetData(Client.Guild.NewRequestMark);
        // Hidden captions are written too, so that one which appears later bears the same words.
        foreach (var caption in Host.AllBelow<Text>(hiddenToo: true)) caption.Value = guild.ApplyMasterState == GuildOperationState.OK ? "申请帮主" : "入帮申请";
    }

    public override void OnPointerClick(PointerEvent e)
    {
        base.OnPointerClick(e);
        if (RequireGuild() is not { } guild) return;
        int cost = Client.Guild.ApplyMasterCost;
        var state = guild.ApplyMasterState;
        // Too few gems is picked out before Passes because it gets an offer to recharge; the other
        // states go through Passes, and OK leads on to the question.
        if (state == GuildOperationState.NoGem) GuildNoticeTip.Show(new($"申请帮主需花费{cost}元宝，您的元宝不足!\n是否充值？", DiamondDialog.Show));
        else if (Passes(state))
            GuildNoticeTip.Warn(new($"是否花费{cost}元宝申请成为帮主？", () => guild.ApplytoMaster(Then(() =>
            {
                TextTip.Show("恭喜您已成为新任帮主");
                GuildBoard.Show();
            }))));
    }
}
