/*
 * Changes the post of one member, hands him the guild or sends him away. The dialog keeps only his
 * ID and looks him up whenever it draws or a button is pressed, so it works on the record the
 * guild holds at that moment. Each button tests whether its step is allowed, then Confirm asks the
 * player, runs the operation and, on success, reports it and redraws what is still open.
 */
namespace GameUI;

using Engine;
using GameClient;
using static GameClient.GuildCallBackMsg;

/// <summary>Promotes, demotes or sends away a member. A grey button tells why it is.</summary>
public class GuildChangePostDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Guild/GuildChangePostDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GuildChangePost, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public CommonPlayerIcon playerIcon;
    public SceneObject butUp, butDown, butKickout;
    public Text labDuty, labUpButton, labDownButton;
    private string playerID = "";

    /// <summary>
    /// Null when the player has no guild, so each user of it tests for null first.
    /// </summary>
    private GuildPlayer? Member => Client.Me.Guild?.GetMember(playerID);

    public static void Show(GuildPlayer showPlayer) => UI.Dialog.ShowWith<GuildChangePostDialog>(ThisInfo, dialog => dialog.playerID = showPlayer.PlayerID);

    protected override void OnEnabled() => this.ListenWhileShown(SetData, GuildMenu.Changes);

    public override void SetData()
    {
        if (Member is not { } member)
        {
            // SetData also runs while the dialog is being shown, so the closing is left to
            // AfterChange and not done in the middle of that.
            UI.Dialog.AfterChange(CloseIfOnTop);
            return;
        }
        playerIcon.SetData(member);
        // These checks are the ones that the buttons run again when pressed. Change them together,
        // or a button will look usable and refuse, or the reverse.
        UIGrey.SetGreyMaterailAll(butUp, CanRaise(member) != GuildOperationState.OK);
        UIGrey.SetGreyMaterailAll(butDown, member.CanSetLowerDuty() != GuildOperationState.OK);
        UIGrey.SetGreyMaterailAll(butKickout, member.CanKickout() != GuildOperationState.OK);
        // None means there is no step up. Master is a transfer and not a promotion, so it has its
        // own words; any other duty is named, so a HigherDuty of Elder gives “升为” and the name of
        // Elder.
        labUpButton.Value = member.HigherDuty switch
        {
            GuildDuty.None => "不可升职",
            GuildDuty.Master => "转让帮主",
            var higher => $"升为{GetGuildDutyName(higher)}",
        };
        labDownButton.Value = member.LowerDuty == GuildDuty.None ? "不可降职" : $"降为{GetGuildDutyName(member.LowerDuty)}";
        labDuty.Value = $"当前职位为：{GetGuildDutyName(member.Duty)}";
    }

    public void DutyUpButton()
    {
        if (Member is not { } member || !Passes(CanRaise(member))) return;
        string word = Client.Guild.Word;
        // The step to master goes through SetAsMaster, not SetHigherDuty, and asks a different
        // question.
        if (member.HigherDuty != GuildDuty.Master)
            Confirm($"确认将侠士“{member.GetNickName()}”升职为{GetGuildDutyName(member.HigherDuty)}？", member.SetHigherDuty, "升级职位成功");
        else
            Confirm($"确认将{word}转让给侠士“{member.GetNickName()}”？", member.SetAsMaster, $"{word}转让成功", () =>
            {
                // This dialog goes first, because the manager menu below it can only be on top
                // once it is closed.
                CloseIfOnTop();
                UI.Dialog.CloseIfOnTop(UIType.Menu_GuildManager);
            });
    }

    public void DutyDownButton()
    {
        if (Member is { } member && Passes(member.CanSetLowerDuty()))
            Confirm($"确认将侠士“{member.GetNickName()}”降职为{GetGuildDutyName(member.LowerDuty)}？", member.SetLowerDuty, "降低职位成功");
    }

    public void MemberLeaveButton()
    {
        if (Member is { } member && Passes(member.CanKickout()))
            Confirm($"确认将侠士“{member.GetNickName()}”请离{Client.Guild.Word}？", member.Kickout, "请离侠士成功");
    }

    private static GuildOperationState CanRaise(GuildPlayer member) =>
        member.HigherDuty == GuildDuty.Master ? member.CanSetAsMaster() : member.CanSetHigherDuty();

    private void Confirm(string question, Action<Action<GuildOperationState>?> operation, string success, Action? then = null) =>
        GuildNoticeTip.Show(new(question, () => operation(Then(() =>
        {
            then?.Invoke();
            TextTip.Show(success);
            GuildMenu.Current?.RefreshInfo();
            // A transfer has closed the dialog by now, hence the test. After an expulsion SetData
            // finds no such member and closes the dialog itself.
            if (this.Exists()) SetData();
        }))));
}
