/*
 * Sets a hero's level and experience from before his training beside those after it, each pair
 * taken from a LevelModel that the caller hands over.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A hero before and after his training.</summary>
public class HomeFinishPracticDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_HomeFinishPractic, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Home/HomeFinishPracticDialog"]);

    public CommonHeroIconBase heroIcon;
    public Text txtBfLvl, txtNwLvl, txtBfExp, txtNwExp;

    /// <summary>
    /// The hero fills only the icon. Since the old values can't be read back from him here, the
    /// caller must keep them before the training is credited.
    /// </summary>
    public static void Show(HeroInfo hero, LevelModel before, LevelModel now) => UI.Dialog.ShowWith<HomeFinishPracticDialog>(ThisInfo, dialog =>
    {
        dialog.heroIcon.SetData(hero);
        dialog.txtBfLvl.Value = $"等级：{before.Level}";
        dialog.txtNwLvl.Value = $"等级：{now.Level}";
        dialog.txtBfExp.Value = $"经验：{before.NowLevelExp}";
        dialog.txtNwExp.Value = $"经验：{now.NowLevelExp}";
    });
}
