/*
 * Lets the player choose a number of talent locks and pay in gems. ChangeBuyAmount keeps the
 * number in range and redraws the price, UseButton checks gems and room, and DoBuyTalentLock sends
 * the purchase through the hero being looked at.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Sells talent locks for gems.</summary>
public class BuyTalentLockDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_BuyTalentLock, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/BuyTalentLockDialog"]);

    public static BuyTalentLockDialog? instance => Newest.Of<BuyTalentLockDialog>();

    public CommonItemIcon itemIcon;
    public Text txtHasAmount, txtBuyAmount, txtTotalPrice;
    [State] private int chipAmount = 1;

    private static BagItemInfo Locks => Client.Me.TalentLock;
    private int Price => chipAmount * Client.Talent.TalentLockPrice;

    public static void Show() => UI.Dialog.ShowUI<BuyTalentLockDialog>(ThisInfo);

    public override void SetData()
    {
        chipAmount = 1;
        itemIcon.SetItemIconData(Locks.Data);
        txtHasAmount.Value = $"拥有 {UIData.StrColorDkGreen}{Locks.Amount}{UIData.StrColorEnd} 件";
        // A change of 0 leaves the amount at 1 and only writes the texts.
        ChangeBuyAmount(0, false);
    }

    public void ChangeBuyAmount(int amount, bool isMax)
    {
        var max = Locks.Data!.MaxAmount;
        // With a limit of 10, 8 + 5 becomes 10 and 2 - 5 becomes 1. The limit ignores the locks
        // already held, which is why UseButton compares the sum.
        chipAmount = isMax ? max : Math.Clamp(chipAmount + amount, 1, max);
        txtBuyAmount.Value = $"{chipAmount}";
        txtTotalPrice.ShowCost(Price, Client.Me.Gem.Amount, $"{Price}");
    }

    public void UseButton()
    {
        if (!UI.Interface.CheckGems(Price)) return;
        if (Locks.Amount + chipAmount <= Locks.Data!.MaxAmount) DoBuyTalentLock();
        else NoticeTip.Warn(new("超出携带上限的天赋锁将丢失，是否继续？", DoBuyTalentLock));
    }

    /// <summary>Any hero can ask: the locks are the player's.</summary>
    public void DoBuyTalentLock() => CharacterBoard.ShowHeroInfo?.BuyTalentLock(chipAmount, _ => CloseIfOnTop());
}
