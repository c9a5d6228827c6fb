/*
 * Shows the skill points and leads to more of them. SkillPointLine compares the points with what
 * it last wrote on each frame and redraws only after a change. Offer and BuySkillPointDialog both
 * end in the static Buy, which checks the state before it asks for points and reports a success
 * through its callback.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>How many skill points there are, when the next one comes, and the way to buy some.</summary>
[UiElement]
public class SkillPointLine : Component
{
    public Text txtSkillPoint;
    public SceneObject goBuySkillPoint;
    /// <summary>
    /// The count starts at -1 so that even a player with 0 points differs from it and gets a first
    /// drawing.
    /// </summary>
    [State] private (int Now, int Max, int Wait) shown = (-1, 0, 0);

    protected override void OnFrame()
    {
        var points = Client.Hero.SkillPoint;
        // The wait counts only while no point is left. At 3 points it stays 0, so the running
        // countdown causes no redraw; at 0 points each change of it does.
        var now = (points.NowValue, points.MaxValue, points.NowValue < 1 ? points.RestoreNextTime : 0);
        if (now == shown) return;
        shown = now;
        var text = $"技能点：{shown.Now}/{shown.Max}";
        txtSkillPoint.Value = shown.Now < 1 ? $"（{CommonUtil.GetSimpleFormatTime(shown.Wait)}后恢复） {text}" : text;
        goBuySkillPoint.Active = points.IsShowBuyBtn;
    }

    public void ShowSkillPointBuy() => BuySkillPointDialog.Show();

    /// <summary>To whoever has no point left: a potion if there is one, else some points for gems.</summary>
    public static void Offer()
    {
        var points = Client.Hero.SkillPoint;
        // The order matters: a potion is offered even while buying is still locked, and a locked
        // purchase only explains itself.
        if (Client.Bag.FindItemByType(ItemType.SkillPotion) is { Amount: > 0, Data: { } potion } stack)
            NoticeTip.Show(new($"是否使用{potion.Name}，增加{potion.ItemParam}点技能点？", () => stack.Use(1, [], null)));
        else if (points.GetBuyFunc() is { Unlocked: false } func) TextTip.Show(func.Description);
        else
            NoticeTip.Show(new(
                $"您没有足够的技能点。\n购买{points.BuySpAmount}点技能点需要花费 {points.BuyGemCost} 元宝\n是否购买？（今日已购买{points.TodayBuyTimes}次）", () => Buy(null)));
    }

    /// <summary>Buys points, or says why not.</summary>
    internal static void Buy(Action? onBought)
    {
        var points = Client.Hero.SkillPoint;
        // Both refusals end with a message and don't call onBought.
        switch (points.GetBuyState())
        {
            case SkillPointBuyState.WillOverflow: TextTip.Show("剩余技能点过多，请多消耗一些技能点"); break;
            case SkillPointBuyState.NoGem: UI.Interface.ShowNoGemTip("元宝不足，是否充值？"); break;
            default:
                points.BuySkillPoint(success =>
                {
                    if (success) onBought?.Invoke();
                });
                break;
        }
    }
}

/// <summary>Sells skill points.</summary>
public class BuySkillPointDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Character/BuySkillPointDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_BuySkillPoint, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Text txtCurrentSkillPoint, txtBoughtTimes, txtCost, txtReward;

    public static void Show() => UI.Dialog.ShowUI<BuySkillPointDialog>(ThisInfo);

    public override void SetData()
    {
        var points = Client.Hero.SkillPoint;
        txtReward.Value = $"{points.BuySpAmount}";
        txtCost.Value = $"{points.BuyGemCost}";
        txtBoughtTimes.Value = $"{points.TodayBuyTimes}";
        txtCurrentSkillPoint.Value = $"{points.NowValue}";
    }

    /// <summary>
    /// Closing is handed over as the callback, so the dialog stays open after a refusal or a failed
    /// purchase.
    /// </summary>
    public void Buy() => SkillPointLine.Buy(CloseIfOnTop);
}
