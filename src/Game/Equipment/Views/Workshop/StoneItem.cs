/*
 * Shows one gem hole of a piece of equipment and turns taps into actions on it. SetData stores the
 * hole and derives from its state which icons are visible; Refresh works the state out again and
 * redraws, and ResetData empties the view. The actions share one path: a dialog asks, and on OK a
 * method of the hole runs with OnChanged as its callback. That callback reloads the page only
 * while this view still holds the same hole.
 */
namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;

/// <summary>One hole of the piece on the page for gems. A tap does what it is ready for.</summary>
[UiElement]
public class StoneItem : Component, IPointerClick
{
    public CommonItemIcon icon;
    public CommonRedPoint? redPoint;
    public SceneObject goAdd, goLock;

    /// <summary>Offers to make the gem better.</summary>
    public SceneObject goUpdate;
    [State] private StoneInfo? stoneInfo;

    public StoneInfo? StoneInfo => stoneInfo;

    public void SetData(StoneInfo? stone)
    {
        // A null is logged and changes nothing, so the hole shown before stays. To empty the view,
        // call ResetData.
        if (stone is null)
        {
            Log.Error("StoneInfo is null.");
            return;
        }
        stoneInfo = stone;
        if (redPoint.Exists()) redPoint.SetData(stone.NotifyMark);
        goLock.Active = stone.State == StoneState.Lock;
        goAdd.Active = stone.State == StoneState.Open && HasGems;
        // Hidden again on each redraw, so after a refresh the next tap on a hole in state
        // CanUpdate brings up the offer first and doesn't remove the gem.
        goUpdate.Active = false;
        icon.Host.Active = stone.HasGem;
        if (stone.HasGem) icon.SetItemIconData(stone.StoneData);
    }

    public void Refresh()
    {
        // Nothing to redraw before the first SetData or after ResetData.
        if (stoneInfo is null) return;
        // The player has more or fewer gems than before.
        stoneInfo.CheckState();
        SetData(stoneInfo);
    }

    public void ResetData()
    {
        goAdd.Active = goLock.Active = goUpdate.Active = icon.Host.Active = false;
        if (redPoint.Exists()) redPoint.SetData(null);
        // From here a tap only shows the tip to choose a piece, and the callback of an action
        // still under way no longer matches, so it won't reload the page.
        stoneInfo = null;
    }

    /// <summary>
    /// Looks into the bag at each read, so a tap goes by the gems owned at that moment, not by
    /// those owned when goAdd was last set.
    /// </summary>
    private static bool HasGems => Client.Bag.FindItemByType(ItemType.EquipGemItem) is not null;

    public void OnPointerClick(PointerEvent e)
    {
        // Order matters: the guarded Open case must stand before the plain one, which then means
        // "open, but no gem owned". In CanUpdate the first tap shows goUpdate; once that is active
        // the guard fails and the tap falls through to UnInlay.
        switch (stoneInfo?.State)
        {
            case null: TextTip.Show("请先选择装备"); break;
            case StoneState.Lock: Trepan(); break;
            case StoneState.Open when HasGems: Inlay(); break;
            case StoneState.Open: TextTip.Show("没有宝石可以镶嵌"); break;
            case StoneState.CanUpdate when !goUpdate.Active: goUpdate.Active = true; break;
            // A second tap takes out a gem that could be made better.
            default: UnInlay(); break;
        }
    }

    /// <summary>Opens the hole with a drill that the player chooses. Each is made for pieces of some levels.</summary>
    public void Trepan()
    {
        // The local keeps the hole for the callbacks below, which run later, when stoneInfo may
        // already be another hole or null.
        if (stoneInfo is not { } stone) return;
        CommonChooseDialog.Show(BuildPage.Owned(ItemType.EquipTrepaItem), drill =>
        {
            // Both ends count: a drill for 10 to 20 opens pieces of level 10 and 20, but not of 9
            // or 21.
            if (LevelsOf(drill) is not { } levels) Log.Error($"{drill.ID} is no drill for any level");
            else if (stone.Info.HeroLevel < levels.Lowest || stone.Info.HeroLevel > levels.Highest)
                TextTip.Show($"{Green(drill.Name)} 只能开启 {Orange(levels.Lowest)} - {Orange(levels.Highest)} 等级的装备！");
            else Ask($"是否消耗 <Color=red> {drill.Name} </Color><Color=red>*1 </Color>开启该孔位 ？", () => stone.Trepan(drill.ID, OnChanged(stone)));
        }, "选择开孔物品", "（小提示：不同道具可为不同等级范围的装备开孔）");

        static string Green(string text) => UIData.StrColorGreen + text + UIData.StrColorEnd;
        static string Orange(int level) => UIData.StrColorOrange + level + UIData.StrColorEnd;
    }

    /// <summary>The lowest and the highest level of the pieces that a drill is made for.</summary>
    private static (int Lowest, int Highest)? LevelsOf(ItemData drill) =>
        Client.System.GetMiscValue<string>("Gem.Trepan" + drill.ItemParam.ToString(CultureInfo.InvariantCulture))?.Split('|') is [var first, var last]
        && int.TryParse(first, CultureInfo.InvariantCulture, out var lowest) && int.TryParse(last, CultureInfo.InvariantCulture, out var highest)
            ? (lowest, highest)
            : null;

    public void Inlay() => SelectItemDialog.Show(ItemType.EquipGemItem, FastInlay);

    public void FastInlay(ItemData gem)
    {
        if (stoneInfo is not { } stone || Client.Equip.GetGemData(gem.ID) is not { } row) return;
        Ask($"是否消耗 <Color=red> {row.InlayStamina} 活力 </Color>镶嵌 <Color=red> {gem.Name} </Color> ？", () =>
        {
            // Stamina is compared on OK, not when the question opens, since it can change in
            // between.
            if (HasStamina(Client.Me.Stamina.NowValue, row.InlayStamina)) stone.Inlay(gem.ID, OnChanged(stone));
        });
    }

    public void UnInlay()
    {
        // Does nothing for a hole without a gem.
        if (stoneInfo is { StoneData: { } gem } stone) Ask($"是否拆卸 <Color=#00680FFF> {gem.Name} </Color> ？", () => stone.UnInLay(OnChanged(stone)));
    }

    public void UpdateGem()
    {
        // Needs a gem in the hole and both of its rows, one for the cost and one for the next gem;
        // if any is missing, no question appears.
        if (stoneInfo is not { StoneData: { } gem } stone || Client.Equip.GetGemData(gem.ID) is not { } row
            || Client.Equip.GetGemCompoundData(gem.ID) is not { } step) return;
        Ask($"是否消耗 <Color=red> {row.UnInlayStamina} 活力、</Color> <Color=red> {gem.Name}*3 </Color>  升级至 <Color=red> {step.GetNextItem?.Name} </Color> ？", () =>
        {
            if (HasStamina(Client.Me.Stamina.NowValue, row.UnInlayStamina)) stone.GemUpdate(gem.ID, OnChanged(stone));
        });
    }

    private static void Ask(string question, Action onOk) => NoticeTip.Show(new(question, onOk));

    /// <summary>
    /// Having exactly the cost is enough. Otherwise it tells the player and opens the purchase
    /// dialog itself, so callers only have to stop.
    /// </summary>
    private static bool HasStamina(long owned, int cost)
    {
        if (owned >= cost) return true;
        TextTip.Show("活力不足，快去购买或等待恢复吧！");
        BuyStaminaDialog.Show();
        return false;
    }

    /// <summary>The answer may find another piece on the page, or no page.</summary>
    private Action<bool> OnChanged(StoneInfo stone) => _ =>
    {
        if (this.Exists() && stoneInfo == stone && GemStonePage.Instance.Exists()) GemStonePage.Instance.RefreshData();
    };
}
