namespace GameUI;

using Engine;

/// <summary>A plus, minus or maximum button of a dialog that asks for an amount. Held down, it goes on stepping.</summary>
[UiElement]
public abstract class AmountButton : Component, IPointerDown, IPointerUp, IPointerClick
{
    private const float HoldTime = 0.5f;

    /// <summary>Below 0 for a minus button.</summary>
    public int changeAmount;

    /// <summary>Takes as many as there can be.</summary>
    public bool isMax;

    /// <summary>Steps a second while it is held.</summary>
    public float changeSpeed = 10;

    /// <summary>Tells the dialog, which keeps the amount within its limits.</summary>
    protected abstract void Step();

    public void OnPointerClick(PointerEvent e) => Step();

    public void OnPointerDown(PointerEvent e)
    {
        if (!isMax) this.Repeat(Step, HoldTime, 1 / changeSpeed);
    }

    public void OnPointerUp(PointerEvent e) => this.CancelDelay(nameof(Step));
    protected override void OnDisabled() => this.CancelDelay(nameof(Step));
}

/// <summary>The dialogs that <see cref="AddBuyItemAmountButton"/> steps.</summary>
public enum AddBuyItemType { TalentLock, LuckyOne, PackageItem, SendGift, Devotion }

public class AddBuyItemAmountButton : AmountButton
{
    public AddBuyItemType itemType;

    public void ChangeBuyAmount() => Step();

    protected override void Step()
    {
        switch (itemType)
        {
            case AddBuyItemType.TalentLock: BuyTalentLockDialog.instance?.ChangeBuyAmount(changeAmount, isMax); break;
            case AddBuyItemType.LuckyOne: MallOneRechargeDialog.instance?.ChangeBuyAmount(changeAmount, isMax); break;
            case AddBuyItemType.PackageItem: UsePackageItemDialog.instance?.ChangeUseAmount(changeAmount, isMax); break;
            case AddBuyItemType.SendGift: SendGiftDialog.instance?.ChangeUseAmount(changeAmount, isMax); break;
            case AddBuyItemType.Devotion: UseDevotionDialog.instance?.ChangeUseAmount(changeAmount, isMax); break;
        }
    }
}

/// <summary>Steps the amount to sell or, in that dialog, how often the money tree is shaken.</summary>
public class SellAmountButton : AmountButton
{
    public void ChangeSellAmount() => Step();

    protected override void Step()
    {
        if (UI.Dialog.CurrentDialog == UIType.Dialog_MoneyTreeContinue) MoneyTreeContinueDialog.instance?.ChangeShakeCount(changeAmount, isMax);
        else SellDialog.instance?.ChangeSellAmount(changeAmount, isMax);
    }
}
