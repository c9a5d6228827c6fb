/*
 * Settles an upgrade whose time has come and sets the old level and effect beside the new. Finish
 * keeps the old row, asks the building to finish, and from the answer runs onAnswer and then, on
 * success only, Show.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A building before and after its upgrade.</summary>
public class HomeBuildFinishUpgradeDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_HomeBuildFinishUpgrade, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Home/HomeBuildFinishUpgradeDialog"]);

    public Text txtBeforLvl, txtNowLvl, txtBeforDes, txtNowDes;
    public Image imgBuilding;

    /// <summary>Finishes an upgrade that is due and shows the result, above whatever <paramref name="onAnswer"/> opens.</summary>
    public static void Finish(BaseBuildingInfo building, Action? onAnswer)
    {
        // Must be read before the request: BaseData follows the level, so in the answer it would
        // already be the new row.
        var before = building.BaseData;
        building.FinishUpgrade(success =>
        {
            // Runs after a failure too, so a building entered from HomeBoard opens either way.
            onAnswer?.Invoke();
            if (success) Show(building, before);
        });
    }

    public static void Show(BaseBuildingInfo building, HomeBuildingLvlData before) => UI.Dialog.ShowWith<HomeBuildFinishUpgradeDialog>(ThisInfo, dialog =>
    {
        var now = building.BaseData;
        dialog.imgBuilding.Sprite = HomeBuildUpgradeDialog.Picture(building);
        dialog.txtBeforLvl.Value = $"建筑等级：Lvl{before.Level}";
        dialog.txtNowLvl.Value = $"建筑等级：Lvl{now.Level}";
        dialog.txtBeforDes.Value = $"提升效果：{before.Describe}";
        dialog.txtNowDes.Value = $"提升效果：{now.Describe}";
    });
}
