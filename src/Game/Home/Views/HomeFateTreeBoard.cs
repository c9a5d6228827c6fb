/*
 * Draws the slots of a mansion's tree and lets the player plant in them and water them. The board
 * gives each HomeFateTreeItem its slot and RefreshInfo as the way to redraw; a cell calls it after
 * a watering or when the cooldown ends. Planting goes on in HomeFateTreeItemsDialog, and watering
 * asks first.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The tree of a mansion, with a charm for each slot.</summary>
public class HomeFateTreeBoard : HomeBuildingScreen
{
    public static readonly BaseUIInfo ThisInfo = Describe(UIType.Menu_HomeFateTree, "HomeFateTreeBoard");

    public HomeFateTreeItem[] Items;

    protected override SystemFunc? Func => Client.Home.GetFateTreeFunc();

    public static void Show(FateTreeInfo info) => Open<HomeFateTreeBoard>(ThisInfo, info.Home);

    protected override BaseBuildingInfo BuildingOf(HomeInfo home) => home.FateTreeInfo;

    protected override void Draw(HomeInfo home)
    {
        base.Draw(home);
        // Pairs cells and slots by position and stops at the shorter row, so a surplus slot isn't
        // drawn and a surplus cell stays as it was.
        foreach (var (cell, slot) in Items.Zip(home.FateTreeInfo.items)) cell.SetData(slot, RefreshInfo);
    }
}

public class HomeFateTreeItem : Component
{
    public SceneObject imgAdd, goLock, goGrowing, goPlate, goNotify;
    public Image imgWater, imgProcess;
    public CommonItemIcon imgItem;
    public Text txtTime, txtCDTime;
    private FateTreeItemInfo? info;
    private Action redraw;

    /// <param name="onChange">Draws all slots anew, since they share the day's waterings.</param>
    public void SetData(FateTreeItemInfo slot, Action onChange)
    {
        info = slot;
        redraw = onChange;
        imgAdd.Active = !slot.HaveItem;
        goLock.Active = !slot.IsUnlock;
        goNotify.Active = slot.IsNotify;
        goGrowing.Active = goPlate.Active = slot.HaveItem;
        // An empty slot ends here; the parts below keep their last values.
        if (slot.Item is not { } item) return;
        imgItem.SetItemIconData(item.Data, item.Amount);
        // A grown item is full without dividing. The cast keeps the fraction: 3 of 4 waterings
        // gives 0.75.
        imgProcess.FillAmount = slot.IsGrown ? 1 : (float)slot.WaterValue / slot.NeedWaterNum;
        UIGrey.SetGreyMaterailAll(imgWater, !slot.isCanWater);
        txtTime.Value = $"{slot.WaterValue}/{slot.NeedWaterNum}";
        // The cooldown is one for all slots, so its end redraws them all.
        txtCDTime.CountDown(() => FateTreeInfo.LeftCDTime, left => string.Join(':', DateTimeExt.toDayHourMinSce(left)) + "后恢复", onChange);
    }

    public void BtnAdd()
    {
        if (info is null) return;
        // Ownership comes first, so a visitor isn't told about levels that don't concern him.
        if (!info.Tree.IsMy) TextTip.Show("非自己仙府不可操作");
        else if (!info.IsUnlock) TextTip.Show("需要结缘树更高等级");
        else if (info.HaveItem) TextTip.Show("已有物品");
        else HomeFateTreeItemsDialog.Show(info);
    }

    public void BtnWater()
    {
        // The slot is held in a local, so a later yes waters the one that was asked about, even if
        // the cell has been given another since.
        if (info is not { Tree: var tree } slot) return;
        if (!slot.isCanWater)
        {
            // Growth is tested before the tree's state, since a grown item needs no water whatever
            // that state is.
            TextTip.Show(slot.IsGrown ? "当前物品已成长完成，无需浇水" : FateTreeInfo.GetTipByState(tree.NowWaterState));
            if (!slot.IsGrown && tree.NowWaterState == FateTreeInfo.WaterState.NeedItem) ItemInfoTipDialog.Show(FateTreeInfo.WaterMyCost!.Data);
        }
        else if (!tree.IsMy) NoticeTip.Show(new("是否帮助好友浇水", () => tree.WaterFriendItem(slot, HomeSilkbagDialog.After(redraw))));
        else
        {
            // No cost or an amount of 0 counts as free; an amount of 2 asks whether to spend 2.
            string question = FateTreeInfo.WaterMyCost is { Amount: > 0 } cost ? $"是否花费{cost.Amount}个{cost.Data?.Name}对结缘树浇水" : "是否对结缘树浇水(本次免费)";
            NoticeTip.Show(new(question, () => tree.WaterItem(slot, _ => redraw())));
        }
    }
}
