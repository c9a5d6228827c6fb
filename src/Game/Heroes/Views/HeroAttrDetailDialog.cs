/*
 * Writes a hero's own primary attributes and extra buffs into one text, together with what is
 * added to them. A second dialog is only opened from here and has no logic of its own.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What a hero's attributes are by themselves, and what everything else adds.</summary>
public class HeroAttrDetailDialog : DialogUI
{
    private const string Line = "<Color=#31637AFF>{0}</Color> <Color=#31637AFF>{1}</Color> <Color=green>{2}</Color>";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HeroAttrDetail,
        [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/Character/HeroAttrDetailDialog"]);

    public Text Content;
    private HeroInfo? hero;

    public static void Show(HeroInfo hero) => UI.Dialog.ShowUI<HeroAttrDetailDialog>(ThisInfo, dialog => dialog.hero = hero);

    public override void SetData()
    {
        // Show hands the hero over through its callback. If none was given, the hero whom the
        // character board looks at steps in, and ??= keeps him for later calls.
        hero ??= CharacterBoard.ShowHeroInfo;
        if (hero is null) return;
        // Runs before the two buffs are read, so the text shows what this calculation leaves in
        // them.
        hero.CalcProperty();
        var (own, added) = (hero.BaseAttrBuff, hero.PlusAttrBuff);
        Content.Value = PrimaryAttr.ToString(Line, own.Attr, added.Attr) + ExtraBuff.ToString(Line, own.Buff, added.Buff);
    }
}

/// <summary>How the peoples get on with each other.</summary>
public class EthincRuleDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_EthincRule,
        [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/Character/EthincRuleDialog"]);

    public static void Show() => UI.Dialog.ShowUI<EthincRuleDialog>(ThisInfo);
}
