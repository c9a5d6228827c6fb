/*
 * Lets the player pick an item of his bag and an amount, and give them to one friend. Show stores
 * the friend that SetData and SendButton read, so the dialog is opened through it. The choice
 * lives in the dialog's itemInfo: a clicked row passes its item to SetItemInfo, and a row being
 * drawn compares its item with itemInfo to show its mark.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Gives a friend some of an item of the bag.</summary>
public class SendGiftDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_SendGift, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Friend/SendGiftDialog"]);

    public LoopListContent scrollItems;
    public Text txtNickname, txtUseAmount;
    public CommonItemIcon itemIcon;
    [State] private int sendAmount = 1;
    private FriendInfo? friendInfo;

    public static SendGiftDialog? instance => Newest.Of<SendGiftDialog>();
    [State] public BagItemInfo? itemInfo { get; private set; }

    public static void Show(FriendInfo friend) => UI.Dialog.ShowWith<SendGiftDialog>(ThisInfo, dialog => dialog.friendInfo = friend);

    /// <summary>
    /// Also runs after a gift succeeds, which reads the bag anew and moves the choice to the first
    /// item, or to null when nothing can be given.
    /// </summary>
    public override void SetData()
    {
        txtNickname.Value = "赠送给好友：" + friendInfo?.GetNickName();
        var items = Client.Bag.GetCanGiveItems();
        scrollItems.setData([.. items]);
        SetItemInfo(items.FirstOrDefault());
    }

    protected override void OnEnabled() => this.ListenWhileShown(() =>
    {
        // The event may concern another friend, so this friend's own state decides.
        if (friendInfo is { IsMyFriend: false }) CloseIfOnTop();
    }, EventEnum.Friend_OnDelete);

    public void SetItemInfo(BagItemInfo? item)
    {
        itemInfo = item;
        sendAmount = 1;
        txtUseAmount.Value = "1";
        itemIcon.SetShown(item is not null);
        itemIcon.SetItemIconData(item?.Data);
        scrollItems.RefreshItemData();
    }

    public void ChangeUseAmount(int amount, bool isMax)
    {
        int most = itemInfo?.Amount ?? 0;
        // The upper limit is applied last: with 5 in the bag, 1 plus 10 gives 5 and 1 minus 10
        // gives 1, but with no item chosen the result is 0.
        sendAmount = isMax ? most : Math.Min(Math.Max(1, sendAmount + amount), most);
        txtUseAmount.Value = $"{sendAmount}";
    }

    public void SendButton()
    {
        if (itemInfo?.Data is not { } item || friendInfo is not { } friend)
        {
            TextTip.Show("当前无可赠送的物品");
            return;
        }
        friend.GiveItem(item, sendAmount, Completion.OnSuccess(() =>
        {
            TextTip.Show($"向好友 {UIData.StrColorLightBlue}{friend.GetNickName()}{UIData.StrColorEnd} "
                + $"赠送物品 {UIData.StrColorGreen}{item.Name}{UIData.StrColorEnd} 成功");
            // The reply can come after the dialog has been closed.
            if (this.Exists()) SetData();
        }));
    }
}

public class SendGiftItem : BaseLoopListItem<BagItemInfo>, IPointerClick
{
    public CommonItemIcon itemIcon;
    public SceneObject goChosen;

    protected override void Draw(BagItemInfo item)
    {
        Host.Name = $"{item.Data!.ID}";
        itemIcon.SetItemIconData(item.Data, item.Data.NowAmount);
        goChosen.Active = SendGiftDialog.instance?.itemInfo == item;
    }
    public void OnPointerClick(PointerEvent e) => SendGiftDialog.instance?.SetItemInfo(info);
}
