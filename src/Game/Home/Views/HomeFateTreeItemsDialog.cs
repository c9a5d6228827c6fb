/*
 * Lists what can be planted in one slot, level by level, and plants the choice after a question.
 * SetData copies a HomeWishRow for each level and in it a HomePackageItem for each offer; a cell's
 * press comes back to Choose with its offer and level. Choose tests the tree's level, and the
 * nested Plant pays and plants.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What can be planted, a row for each level.</summary>
public class HomeFateTreeItemsDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_HomeFateTreeItems, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Home/HomeFateTreeItemsDialog"]);

    public SceneObject goLevels;
    public HomeWishRow levelRow;
    public HomePackageItem offerCell;
    private FateTreeItemInfo? info;

    public static void Show(FateTreeItemInfo slot) => UI.Dialog.ShowWith<HomeFateTreeItemsDialog>(ThisInfo, dialog => dialog.info = slot);

    public override void SetData() => goLevels.ShowCopies(levelRow, Enumerable.Range(1, FateTreeItemData.Levels), (row, level) =>
    {
        // A plant with no amount at this level is left out of the row.
        var offers = Client.Home.FateTreeItemData.Values.Select(plant => plant.GetItemAmountByLevel(level)).Where(offer => offer.Amount > 0);
        row.txtWishLevel.Value = $"{level}级";
        row.txtWaterings.Value = $"浇{Client.Home.FateTreeData[level].GrowValue}次";
        // Cells above the tree's level are drawn locked but keep their action, so that Choose can
        // say why.
        row.content.ShowCopies(offerCell, offers, (cell, offer) => cell.SetData(offer, () => Choose(offer, level), info?.Tree.Level >= level));
    });

    private void Choose(ItemAmount offer, int level)
    {
        if (info is not { } slot || slot.Tree.Level < level)
        {
            TextTip.Show("需要结缘树更高等级");
            return;
        }
        // The seed depends on the level alone: every offer in a row costs the same.
        var seed = Client.Home.FateTreeData[level].SeedItem;
        NoticeTip.Show(new($"是否愿意花费{seed.Amount}{seed.Data?.Name}种植", Plant) { OkText = "确认" });

        // Runs only on the yes, so the seeds are counted then and not when the question is put.
        void Plant()
        {
            if (seed.IsHeld()) slot.Tree.AddFateTreeItem(slot.ID, offer.Data!.ID, level, _ => CloseIfOnTop());
            else Shortages.Tell(seed.Data, "物品不足");
        }
    }
}

public class HomeWishRow : Component
{
    public Text txtWishLevel, txtWaterings;
    public SceneObject content;
}

/// <summary>An item that can be chosen, or not yet.</summary>
public class HomePackageItem : Component
{
    public CommonItemIcon itemIcon;
    public SceneObject imgLock;
    private Action? OnClick;

    public void SetData(ItemAmount item, Action onClick, bool isUnlocked)
    {
        // Replaced on each call, so a cell that is used again doesn't act for its former offer.
        OnClick = onClick;
        imgLock.Active = !isUnlocked;
        itemIcon.SetItemIconData(item.Data, item.Amount);
        UIGrey.SetGreyMaterailAll(itemIcon.Host, !isUnlocked);
    }

    public void Choose() => OnClick?.Invoke();
}
