/*
 * Cards and a form about another player: one from a damage ranking, one from another server, and a
 * report. Each Show first asks PlayerCards.IsOwn, which turns the player away from his own entry,
 * and then leaves its arguments in the dialog's fields. The SetData without parameters hands these
 * to the overload that draws, and a null player makes that overload close the dialog. Friend
 * requests, deletions and reports are answered by callbacks, which act only on success.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The card of a player in a ranking of damage, with his team.</summary>
public class DamageRankingPlayerInfoDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Chat/DamageRankingPlayerInfoDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_DamageRankingPlayerInfo, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public CommonPlayerIcon icon;
    public Text labID, labButton;
    public Button btnFriend;
    public CommonHeroIconBase[] heros;

    private TeamCampaignLeaderInfo? info;

    public static void Show(TeamCampaignLeaderInfo player)
    {
        if (PlayerCards.IsOwn(player)) return;
        // PrivateChatButton takes the player from here and not from info, so both must name the
        // same one.
        ChatPlayerInfoDialog.ShowChatPlayerInfo = player;
        UI.Dialog.ShowUI<DamageRankingPlayerInfoDialog>(ThisInfo, dialog => dialog.info = player);
    }

    public override void SetData() => SetData(info);

    public void SetData(TeamCampaignLeaderInfo? info)
    {
        this.info = info;
        if (info is null)
        {
            // SetData is part of opening the dialog, so the close is left to AfterChange instead
            // of being called in the middle.
            UI.Dialog.AfterChange(UI.Dialog.CloseUI);
            return;
        }
        labButton.Value = info.IsMyFriend ? "删除好友" : "添加好友";
        // A friend can be deleted at any time; for others the button works only while they aren't
        // in the list of requests.
        btnFriend.Interactable = info.IsMyFriend || !Client.Friend.IsInAskAddFriendList(info);
        icon.SetData(info);
        labID.Value = info.PlayerID;
        var team = info.Team?.Heros ?? [];
        // Places beyond the team are given null: with 5 places and 3 heroes, the last two. A
        // player without a team gives null to them all.
        for (int i = 0; i < heros.Length; i++) heros[i].SetData(i < team.Count ? team[i] : null);
    }

    /// <summary>
    /// Either way the player is asked first. The callbacks hold on to the player seen at the click,
    /// so a later SetData can't change who is deleted or asked.
    /// </summary>
    public void FriendButton()
    {
        if (info is not { } player) return;
        if (player.IsMyFriend)
            NoticeTip.Warn(new($"是否删除好友：{player.GetNickName()}?", () => Client.Friend.DeleteFriend(player, success =>
            {
                if (success) CloseIfOnTop();
            })));
        else if (Client.Friend.IsInAskAddFriendList(player)) TextTip.Show("对方已在申请列表中");
        else
            NoticeTip.Show(new($"是否向{player.GetNickName()}发送好友申请?", () => Client.Friend.RequestFriend(player, success =>
            {
                // The card stays open after a request and is drawn again, so that the button
                // follows the new state. It may have been closed before the answer, hence the
                // check.
                if (success && this.Exists()) SetData(player);
            })));
    }

    public void PrivateChatButton()
    {
        if (ChatPlayerInfoDialog.ShowChatPlayerInfo is not { } player) return;
        // The order matters: the chat needs the session, and the card is put away before the chat
        // comes up.
        var session = Client.Chat.PrivateChat.StartSession(player);
        UI.Dialog.CloseUI();
        ChatBoard.Show(session);
    }
}

/// <summary>The card of a player from another server, of whom only his level and guild are known.</summary>
public class CommonAcrossPlayerInfoDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Common/CommonAcrossPlayerInfoDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_CommonAcrossPlayerInfo, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public CommonPlayerIcon icon;
    public Text labLevel, labGuildName, labID;

    private PlayerInfo? info;

    public static void Show(PlayerInfo player)
    {
        if (!PlayerCards.IsOwn(player)) UI.Dialog.ShowUI<CommonAcrossPlayerInfoDialog>(ThisInfo, dialog => dialog.info = player);
    }

    public override void SetData() => SetData(info);

    public void SetData(PlayerInfo? info)
    {
        this.info = info;
        if (info is null)
        {
            TextTip.Show("获取侠士信息出错");
            UI.Dialog.AfterChange(UI.Dialog.CloseUI);
            return;
        }
        icon.SetData(info);
        labID.Value = info.PlayerID;
        labLevel.Value = info.Level.ToString();
        // Three cases: no guild gives 未加入 and the display name of the guild function; a guild with
        // a duty gives the name with the duty in brackets; a null or empty duty gives the name
        // alone, without empty brackets.
        labGuildName.Value = info.Guild is null ? $"未加入{Client.Guild.GetFunc()?.DisplayName}"
            : info.Guild.GetDutyName(info.PlayerID) is { Length: > 0 } duty ? $"{info.Guild.Name}（{duty}）" : info.Guild.Name;
    }
}

/// <summary>Reports a player for what he wrote or did.</summary>
public class ReportPlayerDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Common/ReportPlayerDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ReportPlayer, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public CommonPlayerIcon icon;
    public Text txtID;
    /// <summary>
    /// The reasons are read from the screen itself: togSelect tells whether one is chosen, and the
    /// text of txtDesc is what gets sent.
    /// </summary>
    public ReportPlayerItem[] reportItems;
    public InputField inputDesc;

    private PlayerInfo? info;
    private string? sendMessage;
    /// <summary>
    /// Runs only after a successful report, before the form closes.
    /// </summary>
    private Action? afterReprot;

    /// <param name="sendMessage">The line of the chat that it is about.</param>
    public static void Show(PlayerInfo playerInfo, string? sendMessage, Action? afterReport)
    {
        if (!PlayerCards.IsOwn(playerInfo))
            UI.Dialog.ShowUI<ReportPlayerDialog>(ThisInfo,
                dialog =>
                {
                    dialog.info = playerInfo;
                    dialog.sendMessage = sendMessage;
                    dialog.afterReprot = afterReport;
                });
    }

    public override void SetData() => SetData(info, sendMessage, afterReprot);

    public void SetData(PlayerInfo? info, string? sendMessage, Action? afterReport)
    {
        this.info = info;
        this.sendMessage = sendMessage;
        afterReprot = afterReport;
        if (info is null)
        {
            TextTip.Show("获取玩家信息出错");
            UI.Dialog.AfterChange(UI.Dialog.CloseUI);
            return;
        }
        icon.SetData(info);
        txtID.Value = $"玩家ID：<color=#35A32CFF>{info.PlayerID}</color>";
    }

    /// <summary>The chosen reasons and the player's own words.</summary>
    public string GetReportStr()
    {
        // Writes the text back without its spaces, so calling this changes the field the player
        // sees. Words made of spaces alone thus count as nothing.
        inputDesc.Value = inputDesc.Value.Replace(" ", "");
        // Each reason is followed by its own separator: reasons A and B with the words C give
        // A、B、C, and A alone gives A、.
        return string.Concat(reportItems.Where(reason => reason.togSelect.IsOn).Select(reason => reason.txtDesc.Value + "、")) + inputDesc.Value;
    }

    public void BtnReport()
    {
        string report = GetReportStr();
        // Empty only if no reason is chosen and nothing is written, so the player's own words are
        // enough for a report.
        if (report.Length == 0) TextTip.Show("请选择举报原因");
        else if (info is { } player)
            Client.System.ReportPlayer(player.PlayerID, report, sendMessage, success =>
            {
                if (!success) return;
                afterReprot?.Invoke();
                CloseIfOnTop();
                TextTip.Show("举报成功");
            });
    }
}

/// <summary>A reason to report somebody.</summary>
public class ReportPlayerItem : Component
{
    [Own] public Toggle togSelect;
    public Text txtDesc;
}

internal static class PlayerCards
{
    /// <summary>Nobody needs a card of himself.</summary>
    public static bool IsOwn(PlayerInfo? player)
    {
        // Null counts as somebody else: the dialog then opens, and its SetData deals with the
        // missing player. The tip is shown here, so callers need only stop.
        if (player is not { IsMe: true }) return false;
        TextTip.Show("当前为自己的信息");
        return true;
    }
}
