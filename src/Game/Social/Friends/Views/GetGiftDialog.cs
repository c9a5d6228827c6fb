/*
 * Lists one friend's gifts and lets the player take or delete them. The dialog reads the list from
 * ModFriend when it opens and on events; the rows ask for a refill through instance after a gift
 * is taken or deleted. GetGift chooses by the gift's status between claiming it and telling what
 * is missing.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The gifts of one friend, to be taken or thrown away.</summary>
public class GetGiftDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GetGift, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Friend/GetGiftDialog"]);

    public LoopListContent scrollContent;
    /// <summary>
    /// Keeps the ID and not the record, so each refill asks ModFriend whether he is still a friend.
    /// </summary>
    private string friendId = "";

    public static GetGiftDialog? instance => Newest.Of<GetGiftDialog>();

    public static void Show(FriendInfo friend) => UI.Dialog.ShowWith<GetGiftDialog>(ThisInfo, dialog => dialog.friendId = friend.PlayerID);

    protected override void OnEnabled() => this.ListenWhileShown(UpdateGiftLogInfo, EventEnum.Friend_OnReceiveGift, EventEnum.Friend_OnDelete);
    public override void SetData() => UpdateGiftLogInfo();

    public override void ResumeUI()
    {
        base.ResumeUI();
        // Redraws the rows, as the player's money may have changed in the meantime.
        scrollContent.RefreshItemData();
    }

    /// <summary>
    /// After the friend is gone the lookup gives null and the list becomes empty.
    /// </summary>
    public void UpdateGiftLogInfo() => scrollContent.setData([.. Client.Friend.Item(friendId)?.GetGiftList() ?? []]);
}

public class GetGiftItem : BaseLoopListItem<FriendGiftInfo>
{
    public CommonItemIcon itemIcon;
    public Text txtName, txtCost;
    public Image imgCostIcon;

    protected override void Draw(FriendGiftInfo gift)
    {
        itemIcon.SetItemIconData(gift.ItemInfo?.Data, gift.ItemInfo?.Amount);
        txtName.Value = gift.ItemInfo?.Data?.Name ?? "";
        // Without a currency the whole cost block is hidden and its fields are left untouched.
        imgCostIcon.Host.Parent!.Active = gift.Cost?.Data is not null;
        if (gift.Cost is not { Data: { } currency } cost) return;
        imgCostIcon.Show(currency.Icon.Content);
        txtCost.ShowCost(cost.Amount, currency.NowAmount);
    }

    public void GetGift()
    {
        switch (info.GetStatus())
        {
            case FriendGiftGetStatus.AlreadyGot: TextTip.Show("已经领取过了"); break;
            case FriendGiftGetStatus.NoGold: UI.Interface.CheckGold(info.Cost!.Amount); break;
            case FriendGiftGetStatus.NoGem: UI.Interface.CheckGems(info.Cost!.Amount); break;
            case FriendGiftGetStatus.NoCurrency: Shortages.Tell(info.Cost!.Data, "领取所需货币不足"); break;
            // Without an item, or without room for it, no case applies and no request is sent.
            case FriendGiftGetStatus.CanGet when info.ItemInfo is { } goods && UI.Interface.CheckRoom([goods]):
                info.GetItem(Completion.OnSuccess(() =>
                {
                    GetGiftDialog.instance?.UpdateGiftLogInfo();
                    GetItemDialog.Show("获得礼物", [new RewardItemInfo(goods)]);
                }));
                break;
        }
    }

    public void DeleteGift()
    {
        // Taken now, because the row may show another gift by the time the player confirms.
        var gift = info;
        NoticeTip.Warn(new("该礼物将消失，是否确定？", () => gift.DeleteGift(_ => GetGiftDialog.instance?.UpdateGiftLogInfo())));
    }
}
