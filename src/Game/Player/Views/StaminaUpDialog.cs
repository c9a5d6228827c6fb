/*
 * Shows the stamina potions on a fixed set of buttons and uses them one by one. SetData pairs
 * buttons with potions, and goes over to BuyStaminaDialog if none is left. Each step of a button's
 * SpeedingHold calls UseItem, which locks the button until OnUsed has the answer. OnUsed then
 * updates the stamina through StaminaUpDialog.instance and the amount on the button itself.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>All kinds of stamina potion, to be taken by taps or by holding on.</summary>
public class StaminaUpDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Equip/StaminaUpDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_StaminaUp, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public static StaminaUpDialog? instance => Newest.Of<StaminaUpDialog>();

    public StaminaPotionButton[] useStaminaPotion;
    public Text txtStamina;
    public TweenScale scaStamina;

    /// <summary>
    /// -1 means that nothing has been shown yet, which keeps the first fill from playing the tween.
    /// </summary>
    [State] private long _staminaNowValue = -1, _staminaMaxValue;

    public static void Show() => UI.Dialog.ShowUI<StaminaUpDialog>(ThisInfo);

    protected override void OnDisabled() => Client.DataPack.AddAllWait();

    public override void SetData()
    {
        base.SetData();
        var potions = Client.Item.GetItems(ItemType.StaminaPotion);
        // Zip ends with the shorter side: with 4 buttons and 3 potions, the fourth button is left
        // as it is.
        foreach (var (button, potion) in useStaminaPotion.Zip(potions)) button.SetData(potion);
        UpdateStamina(Client.Me.Stamina.NowValue, Client.Me.Stamina.MaxValue);
        // Holds for an empty list as well. The switch waits for AfterChange because this dialog is
        // still being opened.
        if (!potions.Exists(potion => potion.NowAmount > 0)) UI.Dialog.AfterChange(BuyInstead);
    }

    private static void BuyInstead()
    {
        UI.Dialog.CloseUI();
        BuyStaminaDialog.Show();
    }

    /// <summary>
    /// Equal numbers change nothing. A value above the maximum is coloured, as in 120/100, while
    /// 100/100 is plain. A new maximum alone redraws the text without the tween.
    /// </summary>
    public void UpdateStamina(long value, long max)
    {
        if (value == _staminaNowValue && max == _staminaMaxValue) return;
        txtStamina.Value = value > max ? $"{UIData.StrColorGreen}{value}{UIData.StrColorEnd}/{max}" : $"{value}/{max}";
        if (_staminaNowValue != -1 && value != _staminaNowValue)
        {
            scaStamina.ResetToBeginning();
            scaStamina.PlayForward();
        }
        _staminaNowValue = value;
        _staminaMaxValue = max;
    }
}

/// <summary>A kind of potion. A tap takes one; held down, it takes one after the other, faster and faster.</summary>
public class StaminaPotionButton : Component
{
    public Image sprIcon, sprFrame;
    public Text labAmount, labAddStamina;
    [Own] public SpeedingHold hold;

    [State] private bool isUsing;

    [State] public ItemData? Data { get; private set; }

    protected override void OnCreated() => hold.OnStep = UseItem;

    public void SetData(ItemData item)
    {
        Data = item;
        sprIcon.Sprite = AtlasManager.GetSprite(item.Icon.Content);
        labAddStamina.Value = $"+{item.ItemParam}";
        SetAmount();
    }

    public void SetAmount()
    {
        // Needs Data, so SetData has to come first. At 0 the icon is grey, the frame is number 0
        // and the amount is hidden.
        int amount = Data!.NowAmount;
        UIGrey.SetGreyMaterail(sprIcon, amount == 0);
        sprFrame.Sprite = AtlasManager.GetSprite(UIData.RuneStoneFrameName + (amount == 0 ? 0 : Data.Grade));
        labAmount.Host.Active = amount > 0;
        labAmount.Value = amount.ToString();
    }

    public void UseItem()
    {
        // The last one can't be taken twice while its answer is on the way.
        if (isUsing || Data is null) return;
        // No entry at all and an amount of 0 both count as used up.
        if (Data.MyInfo is not { Amount: > 0 } potions) Refuse($"{Data.Name}已用完");
        else if (Client.Me.Stamina.IsReachLimit) Refuse("您的活力已到达上限了哦，先消耗掉一些吧");
        else
        {
            // Set before the call, so that an answer arriving at once can clear it again.
            isUsing = true;
            potions.Use(1, [], OnUsed);
        }
    }

    private void Refuse(string reason)
    {
        // Without this a button held down would bring the same tip at each step.
        hold.Stop();
        TextTip.Show(reason);
    }

    private void OnUsed(bool success)
    {
        // Cleared on failure too, or the button would take no more taps.
        isUsing = false;
        if (!success)
        {
            hold.Stop();
            return;
        }
        if (StaminaUpDialog.instance.Exists()) StaminaUpDialog.instance.UpdateStamina(Client.Me.Stamina.NowValue, Client.Me.Stamina.MaxValue);
        if (this.Exists()) SetAmount();
    }
}
