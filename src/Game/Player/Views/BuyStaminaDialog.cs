/*
 * Show offers potions if the player holds at least one, and otherwise opens the purchase dialog.
 * The dialog fills its texts from the player's Stamina when it gets its data and again when it
 * resumes. Buy turns the state of Stamina into a message or a request to the server.
 */
namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;

/// <summary>Ways to more stamina: the player's potions or, without any, a purchase.</summary>
public class BuyStaminaDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Equip/BuyStaminaDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_BuyStamina, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Text txtCurrentStamina, txtBoughtTimes, txtCost, txtReward;

    private static Stamina info => Client.Me.Stamina;

    public static void Show()
    {
        var potions = Client.Item.GetItems(ItemType.StaminaPotion).ConvertAll(potion => new ItemAmount(potion, potion.NowAmount));
        // The amounts are summed because a listed potion may have an amount of 0: entries of 0 and
        // 0 lead to the purchase, 0 and 2 to the potions.
        if (potions.Sum(potion => potion.Amount) < 1) UI.Dialog.ShowUI<BuyStaminaDialog>(ThisInfo);
        else CommonChooseDialog.Show(potions, Drink, "使用道具增加活力", "（小提示：活力值也会随着时间自动恢复）", isCloseOK: false);
    }

    /// <summary>Through the stack, which gives up what has spoilt: as long as it lies in the bag, no stamina can be bought.</summary>
    private static void Drink(ItemData potion)
    {
        var onDone = Completion.OnSuccess(() => TextTip.Show("使用成功！"));
        if (potion.MyInfo is { } stack) stack.Use(1, [], onDone);
        else potion.OnUse(1, [], onDone);
    }

    public override void SetData()
    {
        base.SetData();
        UpdateInfo();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        UpdateInfo();
    }

    public void UpdateInfo()
    {
        // The stamina text gets a function to read the value, but the texts below get finished
        // strings, which stay as they are until this runs again.
        txtCurrentStamina.Follow(() => info.NowValue, value => $"{value}");
        txtBoughtTimes.Value = $"{info.TodayBuyTimes} / {info.BuyLimit}";
        txtCost.Value = info.BuyGemCost.ToString(CultureInfo.InvariantCulture);
        txtReward.Value = info.BuyStaAmount.ToString(CultureInfo.InvariantCulture);
    }

    public void Buy()
    {
        // GetBuyState reports only the first obstacle, in the order of these cases: without
        // purchases or gems left, the player reads only about the purchases.
        switch (info.GetBuyState())
        {
            case StaminaBuyState.ReachLimit:
                TextTip.Show("您的活力已到达上限了哦，先消耗掉一些吧！");
                break;
            case StaminaBuyState.NoRemainTimes:
                TextTip.Show("购买次数已达上限，不可续购");
                break;
            case StaminaBuyState.NoGem:
                UI.Interface.ShowNoGemTip("元宝不足，是否充值？");
                break;
            default:
                // BuyStamina checks the state again and may report false without a request; the
                // dialog then stays open.
                info.BuyStamina(success =>
                {
                    if (!success) return;
                    TextTip.Show("购买成功！");
                    CloseIfOnTop();
                });
                break;
        }
    }
}
