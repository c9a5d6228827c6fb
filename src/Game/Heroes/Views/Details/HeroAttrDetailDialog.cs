/*
 * Opens a dialog with a hero's attributes, split into his own and the added part. Show hands over
 * the hero for SetData to paint; without one, the hero who is looked at is used, and if there is
 * none either, nothing is painted.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What a hero's attributes are by themselves, and what everything else adds.</summary>
public class HeroAttrDetailDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HeroAttrDetail,
        [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/Character/HeroAttrDetailDialog"]);

    public CommonHeroIconBase heroIcon;
    public ValueTable Content;
    private HeroInfo? hero;

    public static void Show(HeroInfo hero) => UI.Dialog.ShowWith<HeroAttrDetailDialog>(ThisInfo, dialog => dialog.hero = hero);

    public override void SetData()
    {
        hero ??= CharacterBoard.ShowHeroInfo;
        if (hero is null) return;
        // Has to come before the rows are read from BaseAttrBuff and PlusAttrBuff, or they could
        // show older figures.
        hero.CalcProperty();
        heroIcon.SetData(hero);
        Content.Show(AttrRows.WithBonus(hero));
    }
}

/// <summary>How the peoples get on with each other.</summary>
public class EthincRuleDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_EthincRule,
        [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/Character/EthincRuleDialog"]);

    public static void Show() => UI.Dialog.ShowUI<EthincRuleDialog>(ThisInfo);
}
