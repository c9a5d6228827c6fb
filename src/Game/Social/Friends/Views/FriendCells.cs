/*
 * Draws the rows of the friend pages and carries out their buttons. PlayerCell draws the icon and
 * battle power from Player, which each subclass takes from its own info. The buttons check the
 * local state first and explain with a toast why nothing is done; otherwise they send the request,
 * and Then redraws the row on success.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A row about another player; a tap opens his card.</summary>
public abstract class PlayerCell<T> : BaseLoopListItem<T>, IPointerClick where T : class
{
    public CommonPlayerIcon icon;
    public Text txtDetail;

    protected abstract PlayerInfo Player { get; }

    protected override void Draw(T friend)
    {
        Host.Name = Player.PlayerID;
        icon.SetData(Player);
        txtDetail.Value = CommonUtil.Grouped(Player.TotalBattlePower);
    }

    public void OnPointerClick(PointerEvent e) => ChatPlayerInfoDialog.Show(Player, null);

    /// <summary>A completion that says something and draws the row anew, if that is still there.</summary>
    protected Action<bool> Then(string? toast = null) => Completion.OnSuccess(() =>
    {
        if (toast is not null) TextTip.Show(toast);
        // The row may have been destroyed while the request was under way.
        if (this.Exists()) RefreshData();
    });
}

/// <summary>A friend, or without any button somebody on the black list.</summary>
public class FriendListItem : PlayerCell<FriendInfo>
{
    public SceneObject goGetGift, goSendGift, goGetExp, goSendExp;

    protected override PlayerInfo Player => info;

    /// <summary>
    /// Somebody on the black list can be sent neither gifts nor experience, so both buttons are
    /// hidden for him.
    /// </summary>
    public override void RefreshData()
    {
        base.RefreshData();
        goGetGift.Active = info.HasGift;
        goSendGift.Active = !info.IsBlackFriend;
        goGetExp.Active = info.ReceivedExp > 0;
        goSendExp.Active = info.CanSendExp;
    }

    public void SendExpButton()
    {
        if (info.CanSendExp) info.SendExp(Then(Client.Friend.ExpName + "赠送成功"));
        else TextTip.Show($"今日{Client.Friend.ExpName}已经送过啦");
    }

    public void GetExpButton()
    {
        // The text is put together before the request goes out, while ReceivedExp still has the
        // amount; the reply sets it to 0.
        if (info.ReceivedExp > 0) info.GetExp(Then($"成功领取 {UIData.StrColorGreen}{info.ReceivedExp}{UIData.StrColorEnd} 个{Client.Friend.ExpName}"));
        else TextTip.Show($"没有{Client.Friend.ExpName}可以领取");
    }

    public void SendGiftButton() => SendGiftDialog.Show(info);
    public void GetGiftButton() => GetGiftDialog.Show(info);
}

public class FriendFindListItem : PlayerCell<PlayerInfo>
{
    public Text txtRequsetTag;
    public Image imgRequsetTag;

    protected override PlayerInfo Player => info;

    public override void RefreshData()
    {
        base.RefreshData();
        // Known to this session alone: the set is emptied by ResetInfo, after which the row offers
        // the request again.
        bool isAsked = Client.Friend.IsInAskAddFriendList(info);
        txtRequsetTag.Value = isAsked ? "已申请" : "申请";
        UIGrey.SetGreyMaterail(imgRequsetTag, isAsked);
    }

    public void RequestButton()
    {
        // RequestFriend turns down the player himself and friends without a word, so the reasons
        // are told here. The black list and repeated requests are checked here alone.
        if (info.IsInBlackList) TextTip.Show($"请先将{info.GetNickName()}从黑名单中移除");
        else if (info.IsMe) TextTip.Show("不能添加自己为好友");
        else if (info.IsMyFriend) TextTip.Show("对方已在好友列表中");
        else if (Client.Friend.IsInAskAddFriendList(info)) TextTip.Show("对方已在申请列表之中");
        else Client.Friend.RequestFriend(info, Then("申请发送成功"));
    }
}

/// <summary>A request that was decided stays, greyed, until the page is filled again.</summary>
public class FriendRequestListItem : PlayerCell<FriendRequest>
{
    public Image ImgAgree, ImgRefuse;
    public Text AgreeText, RefuseText;

    protected override PlayerInfo Player => info.Player;

    public override void RefreshData()
    {
        base.RefreshData();
        // Replaces the battle power that the base has just written, so it must come after the base
        // call.
        txtDetail.Value = $"申请时间：{CommonUtil.GetSingleTime(DateTimeExt.GetTimeSpan(info.Time))}前";
        AgreeText.Value = info.State == FriendRequestState.Accepted ? "已同意" : "同意";
        RefuseText.Value = info.State == FriendRequestState.Refuced ? "已拒绝" : "拒绝";
        // Either decision greys both buttons; the text shows which one was taken.
        foreach (var button in new[] { ImgAgree, ImgRefuse }) UIGrey.SetGreyMaterailAll(button, info.State != FriendRequestState.NewRequest);
    }

    /// <summary>
    /// For somebody on the black list, the request is accepted only after his removal from it has
    /// succeeded. If that fails, the request stays open.
    /// </summary>
    public void AgreeButton()
    {
        if (!CheckOpen()) return;
        // Nobody is a friend and on the black list.
        if (Player.IsInBlackList) Client.Friend.DeleteBlackList(Player, Completion.OnSuccess(() => info.Accept(Then())));
        else info.Accept(Then());
    }

    public void RefuseButton()
    {
        if (CheckOpen()) info.Refuse(Then());
    }

    private bool CheckOpen()
    {
        // The row outlives the decision, so a later tap gets a message and no second request.
        if (info.State == FriendRequestState.NewRequest) return true;
        TextTip.Show(info.State == FriendRequestState.Accepted ? "已同意该侠士请求" : "已拒绝该侠士请求");
        return false;
    }
}
