/*
 * Lets the player choose a kind and number of trumpets and buys them. Show stores the wish,
 * SetData hands it to the TrumpetChoice, and each change there comes back through OnChange to
 * SetPrice. BtnConfirmBuy checks number, money and bag room in that order before TrumpetManager
 * sends the request.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Gold trumpets cost gems, silvery ones gold.</summary>
public class BuyTrumpetDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_BuyTrumpetDialog, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Chat/BuyTrumpetDialog"]);

    public TrumpetChoice choice;
    public Text txtPrice;
    public SceneObject imgCoin, imgGem;

    private (int Amount, TrumpetMsgType Type) wish = (1, TrumpetMsgType.Gold_Trumepet);

    private bool IsGold => choice.Type == TrumpetMsgType.Gold_Trumepet;
    /// <summary>
    /// Widened to long before the multiplication, so a large unit price cannot overflow.
    /// </summary>
    private long Price => (long)choice.Count * Client.System.GetMiscValue<int>(IsGold ? "Trumpet.BuyGoldCostGem" : "Trumpet.BuySilveryCostGold");
    private long Money => IsGold ? Client.Me.Gem.Amount : Client.Me.Gold.NowValue;

    public static void Show(int amount, TrumpetMsgType type) => UI.Dialog.ShowWith<BuyTrumpetDialog>(ThisInfo, dialog => dialog.wish = (amount, type));

    public override void SetData()
    {
        // Set before the choice is filled, because Set itself triggers the first price.
        choice.OnChange = SetPrice;
        choice.Set(wish.Type, wish.Amount);
    }

    public void BtnConfirmBuy()
    {
        // Copied now, since the choice may change before the answer comes and the event must
        // report what was bought.
        var (type, amount) = (choice.Type, choice.Count);
        if (amount < 1) TextTip.Show("请选择购买数量");
        else if (Money < Price) TextTip.Show(IsGold ? "元宝数量不足！" : "金币数量不足！");
        else if (!Client.Bag.IsBagRoomEnough(new ItemAmount(TrumpetManager.ItemOf(type), amount))) TextTip.Show("背包空间不足！");
        else
            Client.Chat.Trumpet.BuyTrumpet(type, amount, Completion.OnSuccess(() =>
            {
                CloseIfOnTop();
                TextTip.Show("购买成功");
                Client.EventMgr.SendEvent(EventEnum.Trumpet_Buy, type, amount);
            }));
    }

    private void SetPrice()
    {
        txtPrice.ShowCost(Price, Money, $"{Price}");
        imgGem.Active = IsGold;
        imgCoin.Active = !IsGold;
    }
}
