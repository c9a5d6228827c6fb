/*
 * Shows another player's card with his guild, team and battle power, and offers to befriend,
 * block, message or report him. Show first asks for the team and opens the dialog from the reply,
 * handing over the player, the team and the line he was met by. The buttons work on the stored
 * player. Friend events, a return to the dialog and a reloaded black list all lead to RefreshData,
 * while the report button follows its countdown in OnFrame.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The card of another player, from the chat or from any list of players.</summary>
public class ChatPlayerInfoDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Chat/ChatPlayerInfoDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ChatPlayerInfo, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public CommonPlayerIcon icon;
    public Text labGuildName, labButton, txtBlackList, txtBattlePower, txtReportButton;
    public SceneObject goTeam;
    public CommonHeroIconBase[] heros;
    public Image imgReportButton;

    private PlayerInfo? info;
    private TeamInfo? team;
    private string? sendMessage;
    /// <summary>
    /// ReportCD is never below 0, so -1 makes the first frame draw the button.
    /// </summary>
    private long shownCD = -1;

    /// <summary>Whose card was opened last; its buttons are about him.</summary>
    public static PlayerInfo? ShowChatPlayerInfo { get; set; }

    /// <summary>
    /// Seconds until the next report is allowed. With a last report at 1000 and a wait of 60, 15
    /// are left at 1045, and from 1060 on it stays 0.
    /// </summary>
    private static long ReportCD => Math.Max(0, Client.Chat.LastReportTime + Client.System.ReportPlayerCD - Client.System.NowTimeStamp);

    /// <param name="sendMessage">The line that it is opened from, as evidence for a report.</param>
    public static void Show(PlayerInfo player, string? sendMessage)
    {
        if (PlayerCards.IsOwn(player)) return;
        // Set before the team is fetched, so for a while it can name another player than a card
        // still on screen, which goes by its own info.
        ShowChatPlayerInfo = player;
        Client.Player.GetPlayerTeam(player.PlayerID, (_, team) =>
            UI.Dialog.ShowWith<ChatPlayerInfoDialog>(ThisInfo, card =>
            {
                card.info = player;
                card.team = team;
                card.sendMessage = sendMessage;
            }));
    }

    public override void SetData()
    {
        if (info is not null)
        {
            RefreshData();
            return;
        }
        TextTip.Show("获取玩家信息出错");
        // The closing is left to AfterChange, so that it doesn't cut into a change of dialogs that
        // may still be going on.
        UI.Dialog.AfterChange(UI.Dialog.CloseUI);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        RefreshData();
    }

    /// <summary>
    /// The first case that fits wins: a blocked player must be unblocked first, a friend can be
    /// deleted, a pending request is only mentioned, and anyone else can be asked. The last two
    /// actions that reach the server need a yes, and their success closes the card if it is on top.
    /// </summary>
    public void FriendButton()
    {
        if (info is not { } player) return;
        var close = Completion.OnSuccess(CloseIfOnTop);
        if (player.IsInBlackList) TextTip.Show($"请先将{player.GetNickName()}从黑名单中移除");
        else if (player.IsMyFriend)
            NoticeTip.Warn(new($"是否删除好友：{player.GetNickName()}", () => Client.Friend.DeleteFriend(player, close)));
        else if (Client.Friend.IsInAskAddFriendList(player)) TextTip.Show("对方已在申请列表中");
        else NoticeTip.Show(new($"是否向{player.GetNickName()}发送好友申请?", () => Client.Friend.RequestFriend(player, close)));
    }

    public void AddBlackList()
    {
        if (info is not { } player) return;
        // Unblocking happens at once, blocking only after a question. The black list is held to
        // the friend limit of one's level: with a limit of 50, the 50th entry is still taken and
        // the 51st refused.
        if (player.IsInBlackList) Client.Friend.DeleteBlackList(player, AfterListChange("已从黑名单中移除"));
        else if (Client.Friend.BlackListCount >= Client.Me.Level.Data.FriendLimit) TextTip.Show("黑名单列表数量已经达到上限");
        else NoticeTip.Warn(new("是否确认将对方加入黑名单？", () => Block(player)));
    }

    public void PrivateChatButton()
    {
        if (info is null || !Client.Chat.GetFunc().CheckUnlocked()) return;
        var session = Client.Chat.PrivateChat.StartSession(info);
        // The session is made while info is at hand; the chat opens only after the change that
        // closes this card.
        UI.Dialog.CloseUI();
        UI.Dialog.AfterChange(() => ChatBoard.Show(session));
    }

    public void ReportPlayerButton()
    {
        if (ReportCD > 0) TextTip.Show($"{ReportCD}秒后可再次举报");
        else if (info is not null && Client.System.GetReportPlayerFunc().CheckUnlocked())
            ReportPlayerDialog.Show(info, sendMessage, () => Client.Chat.LastReportTime = Client.System.NowTimeStamp);
    }

    protected override void OnEnabled() => this.ListenWhileShown(RefreshData, EventEnum.Friend_OnNewFriend, EventEnum.Friend_OnDelete);

    protected override void OnFrame()
    {
        // Goes on only when the number has changed, so the material and the caption aren't set in
        // every frame.
        if (shownCD == ReportCD) return;
        shownCD = ReportCD;
        UIGrey.SetGreyMaterailAll(imgReportButton, shownCD > 0);
        txtReportButton.Value = shownCD > 0 ? $"举报玩家 ({shownCD})" : "举报玩家";
    }

    private void Block(PlayerInfo player)
    {
        // A friend is deleted first and blocked only if that succeeds, so a failed deletion leaves
        // him unblocked.
        if (player.IsMyFriend) Client.Friend.DeleteFriend(player, Completion.OnSuccess(Add));
        else Add();

        void Add() => Client.Friend.AddBlackList(player, AfterListChange("已将对方加入黑名单"));
    }

    private Action<bool> AfterListChange(string news) => Completion.OnSuccess(() =>
    {
        TextTip.Show(news);
        // The captions are read from the player's list state, so the list is loaded before the
        // redraw.
        Client.Friend.InitMyBlackFriends(true, _ => RefreshData());
    });

    private void RefreshData()
    {
        // Replies can come after the dialog is gone, hence the check that it still exists.
        if (info is null || !this.Exists()) return;
        txtBlackList.Value = info.IsInBlackList ? "删除黑名单" : "加入黑名单";
        labButton.Value = info.IsMyFriend ? "删除好友" : "添加好友";
        icon.SetData(info);
        string duty = info.Guild?.GetDutyName(info.PlayerID) is { Length: > 0 } name ? $"（{name}）" : "";
        labGuildName.Value = info.Guild is null ? $"未加入{Client.Guild.GetFunc()?.DisplayName}"
            : $"帮会：<color=#0093DDFF>{ChatMsg.Plain(info.Guild.Name)}{duty}</color>";
        goTeam.Active = team is { ActualCount: > 0 };
        txtBattlePower.Value = CommonUtil.Grouped(team?.TotalBattlePoint ?? 0);
        // Goes through the places, not the heroes: places beyond the team, or all of them without
        // a team, get null, and surplus heroes are left out.
        for (int i = 0; i < heros.Length; i++) heros[i].SetData(team?.Heros.ElementAtOrDefault(i));
    }
}
