/*
 * Shows the money tree's prices and remaining shakes, and plays the results of shakes one by one.
 * A shake request ends in the MoneyTree_Shake event, whose handler puts the new logs into a queue;
 * OnFrame takes one out per interval and plays its tip, sway, particles and sound. The displayed
 * sum is the server's total less what still waits in the queue, so it grows with each tip. Orders
 * come from ShakeOne here or from the dialog for several shakes, which sets ShakeCount beforehand.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The money tree. Shakes are shown one after another, however many were asked for at once, and the day's sum counts up with them.</summary>
public class MoneyTreeDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/MoneyTree/MoneyTreeDialog";

    /// <summary>Seconds from one shake to the next. An order with free ones in it is shown faster.</summary>
    private const float PaidTime = 0.6f, FreeTime = 0.5f;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_MoneyTree, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Text txtAccumulatedGold, txtCostGem, txtGetGold, txtShakeCount, ShakeOneText;
    public Image imgShakeOne;

    /// <summary>Strikes the price out.</summary>
    public SceneObject goFree;
    public SceneObject tips;
    public GoldTipItem widGold;
    public Tween sway;
    public UIEffect_Particle_Load dropMoneyParticle;

    /// <summary>
    /// Results already credited to the player but not yet played. Whoever adds or removes an entry
    /// must refresh the accumulated gold, which is computed from this queue.
    /// </summary>
    private readonly Queue<MoneyTreeLog> toShow = new();
    private readonly List<GoldTipItem> listGold = [];
    [State] private float pause, shakeTime;

    /// <summary>The shakes of the last order.</summary>
    [State] public int ShakeCount = 1;

    private static ModMoneyTree Tree => Client.MoneyTree;

    public static void Show()
    {
        if (!Tree.GetFunc().CheckUnlocked() || UI.Dialog.CurrentDialog == UIType.Dialog_MoneyTree) return;
        UI.Dialog.ShowUI<MoneyTreeDialog>(ThisInfo);
        Tree.QueryMoneyTreeInfo(null);
    }

    protected override void OnEnabled()
    {
        this.ListenWhileShown(OnShakeSuccess, EventEnum.MoneyTree_Shake);
        this.ListenWhileShown(SetData, EventEnum.System_OverDay, EventEnum.Player_VIPLevelUp, EventEnum.Player_LevelUp);
    }

    /// <summary>
    /// Runs on opening, after a shake, at the day's change and on level changes, because prices,
    /// yields and limits depend on these.
    /// </summary>
    public override void SetData()
    {
        goFree.Active = Tree.RemainFreeShakeCount > 0;
        txtCostGem.Value = goFree.Active ? "100" : $"{Tree.CostGemOfShake}";
        ShakeOneText.Value = goFree.Active ? "免费" : "使用一次";
        UIGrey.SetGreyMaterail(imgShakeOne, !goFree.Active && Tree.RemainShakeCount < 1);
        txtGetGold.Value = $"{Tree.BaseCoinCount}";
        txtShakeCount.Value = $"{Tree.RemainShakeCount}/{Tree.ShakeCountSum}";
        ChangeAccumulatedGold();
    }

    public void ShakeOne()
    {
        ShakeCount = 1;
        // Free shakes skip the gem check. The task event goes out only after a successful reply.
        if (Tree.RemainFreeShakeCount > 0) Tree.ShakeMoneyTreeFree(1, OnShaken);
        else if (UI.Interface.CheckGems(Tree.CostGemOfShake)) Tree.ShakeMoneyTreePay(1, OnShaken);

        static void OnShaken(bool success)
        {
            if (success) Client.EventMgr.SendEvent(EventEnum.Task_UseMoneyTree);
        }
    }

    public void ShakeContinue()
    {
        if (Tree.RemainShakeCount < 1) TextTip.Show("今日次数已用完");
        else MoneyTreeContinueDialog.Show();
    }

    public void ShowRuleDialog() => CommonRuleDialog.Show(Tree.GetFunc()!);

    protected override void OnFrame()
    {
        // While idle this sinks below zero, so the first result of a new order plays without
        // delay.
        pause -= Clock.RealDelta;
        if (pause > 0 || !toShow.TryDequeue(out var shake)) return;
        pause = shakeTime;
        // Tips that have finished are reused; a new copy is made only when all are still playing,
        // so the list grows to the largest number seen at once.
        var tip = listGold.Find(old => !old.IsPlaying);
        if (tip is null)
        {
            tip = Templates.CopyInto(widGold.Host, tips).Get<GoldTipItem>()!;
            listGold.Add(tip);
        }
        tip.ShowGold(shake.Gold, shake.CritRate);
        OpenClose.Restart(sway);
        dropMoneyParticle.Set(true);
        AudioController.Instance?.PlayUISfx("Audio_Coins");
        ChangeAccumulatedGold();
    }

    private void OnShakeSuccess(EventEnum type, object?[] args)
    {
        // The slower pace applies only when the paid count equals the whole order. For 5 shakes of
        // which 2 are free, the paid event reports 3, so both parts run at 0.5 seconds.
        shakeTime = args is [int count, MoneyTreeLogType.Pay] && count == ShakeCount ? PaidTime : FreeTime;
        // The logs were replaced before the event was sent, so they belong to this reply. They
        // must be queued before SetData, or the sum would briefly show gold whose tips have not
        // played.
        foreach (var shake in args is [_, MoneyTreeLogType.Free] ? Tree.Info.CurrentFreeLogs : Tree.Info.CurrentPayLogs) toShow.Enqueue(shake);
        SetData();
    }

    /// <summary>
    /// With a total of 1000 and 100 x 2 and 50 x 1 still queued, 750 is shown. The floor at 0
    /// covers a total that restarted with the day while results were waiting.
    /// </summary>
    private void ChangeAccumulatedGold() =>
        txtAccumulatedGold.Value = $"{Math.Max(0, Tree.Info.AccumulatedGold - toShow.Sum(shake => shake.Gold * shake.CritRate))}";
}

/// <summary>What one shake has brought; it rises and fades.</summary>
[UiElement]
public class GoldTipItem : Component
{
    public Text labGold, labCrit;
    public TweenPosition twePos;
    [Own] public TweenCanvasGroupAlpha tweAlpha;

    public bool IsPlaying => tweAlpha.IsEnabled;

    public void ShowGold(int count, int critCount)
    {
        labGold.Value = $"获得金钱：{count}";
        labCrit.Value = critCount > 1 ? $"暴击x{critCount}" : "";
        OpenClose.Restart(twePos, tweAlpha);
    }
}

/// <summary>Beside the player's gold: the way to more.</summary>
public class TopGoldButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => MoneyTreeDialog.Show();
}
