/*
 * Shows the player's own profile and leads to the dialogs for his head, name, invite code and
 * guild. The data is filled in on ShowUI and again on ResumeUI, so what was changed in a dialog
 * above appears on return. Renaming is steered from here: ChangeNameDialog hands a checked name to
 * Rename, which settles the cost and asks Client.Me, and OnRenamed deals with the answer.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The player's own head as a button.</summary>
public class PlayerInfoButton : Component, IPointerClick
{
    [Own] public CommonPlayerIcon PlayerIcon;

    /// <summary>
    /// Set on each enabling, so a head changed in the meantime is picked up.
    /// </summary>
    protected override void OnEnabled() => PlayerIcon.SetData(Client.Me);
    public void OnPointerClick(PointerEvent e) => PlayerInfoDialog.Show();
}

/// <summary>The player about himself, with what he can change.</summary>
public class PlayerInfoDialog : DialogUI
{
    private const int NameLimit = 8;

    public const string ITEM_NAME = "UI/Dialog/Player/PlayerInfoDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_Player_Info, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Text txtGuildName, txtGuildID;
    public CommonPlayerIcon playerIcon;
    public CommonRedPoint redPoint;
    public SceneObject goUserCenter, goFeedBack;

    public static string FeedBack_Url => OptionDialog.FeedBack_Url;

    public static void Show() => UI.Dialog.ShowUI<PlayerInfoDialog>(ThisInfo);

    public override void ShowUI()
    {
        // Comes before the base call, so that the dialog is shown with current data.
        SetPlayerInfo();
        base.ShowUI();
    }

    public override void ResumeUI()
    {
        SetPlayerInfo();
        base.ResumeUI();
    }

    public void SetPlayerInfo()
    {
        playerIcon.SetData(Client.Me);
        redPoint.SetData(Client.Player.NotifyMark);
        txtGuildName.Value = $"所属帮会：{Green(Client.Me.Guild?.Name)}";
        txtGuildID.Value = $"帮会ID：{Green(Client.Me.Guild?.ID)}";
        goUserCenter.Active = !Client.Config.IsInReview;
        goFeedBack.Active = false;
    }

    /// <summary>
    /// Null turns into 无, so a player without a guild reads 所属帮会：无.
    /// </summary>
    private static string Green(string? text) => UIData.StrColorDarkGreen + (text ?? "无") + UIData.StrColorEnd;

    public void ShowChangeAvater() => HeadIconDialog.Show();
    /// <summary>
    /// The field begins empty. The present name goes along only as the origin, so that typing it
    /// again is refused as no change.
    /// </summary>
    public void ShowChangeName() => ChangeNameDialog.Show(Client.Me.Nickname, Rename, "修改昵称", true, "", NameLimit);
    public void ShowInviteCode() => InviteCodeDialog.Show();
    public void ShowUserCenter() => Client.Login.OpenUserCenter();

    public void ShowFeedBack() => QRCodeDialog.OpenPage(FeedBack_Url);
    public void ShowLogout() => NoticeTip.Show(new("是否确定注销登录？", Client.Login.Logout));

    public void ShowGuildBoard()
    {
        // The guild's screen lies below already.
        if (GuildMenu.Current is not null) UI.Dialog.CloseUI();
        else if (Client.Me.Guild is not null) GuildBoard.Show();
        else GuildJoinBoard.Show();
    }

    /// <summary>
    /// CanRename decides first: if it is false, the player is offered a top-up. Otherwise a cost of
    /// 0 renames at once, and a cost of, say, 100 is confirmed before anything is sent.
    /// </summary>
    private static void Rename(string name)
    {
        int cost = Client.Me.RenameGemCost;
        if (!Client.Me.CanRename)
            NoticeTip.Show(new($"更换昵称需花费{cost}元宝，您的元宝不足!\n是否充值？", 2, "充值", () =>
            {
                UI.Dialog.CloseUI();
                DiamondDialog.Show();
            }));
        else if (cost == 0) Client.Me.Rename(name, OnRenamed);
        else NoticeTip.Show(new($"更换昵称需花费{cost}元宝。\n是否继续？", () => Client.Me.Rename(name, OnRenamed)));
    }

    private static void OnRenamed(bool success)
    {
        // After a failure the name dialog stays open, so another name can be tried.
        if (!success) return;
        UI.Dialog.CloseIfOnTop(ChangeNameDialog.ThisInfo.Type);
        TextTip.Show("更改昵称成功");
    }
}
