namespace GameUI;

using Engine;
using GameClient;

/// <summary>Everything that an altar can give, in three sections.</summary>
public class AltarRewardListDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_AltarRewardList, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Altar/AltarRewardListDialog"]) { IsNotCloseClear = true };

    public Text txtTitle;
    public ScrollView scroll;
    public RewardListItem tile;

    /// <summary>The grids of heroes, soul stones and other items. Each stands in a section with its heading.</summary>
    public SceneObject[] content;

    [State] private AltarInfo? info;

    public static void Show(AltarInfo info) => UI.Dialog.ShowWith<AltarRewardListDialog>(ThisInfo, dialog => dialog.info = info);

    public override void SetData()
    {
        if (info is null) return;
        txtTitle.Value = info.Data.Name + "可获得物品";
        foreach (var (grid, items) in content.Zip(info.GetDisplayItemList()))
        {
            grid.Parent.SetShown(items.Count > 0);
            grid.ShowCopies(tile, items, (part, item) => part.OnSetItemData(0, new RewardItemInfo(item, 0)));
        }
        scroll.Position = new(0, 1);
    }
}
