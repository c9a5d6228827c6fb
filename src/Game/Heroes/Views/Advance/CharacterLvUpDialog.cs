/*
 * Shows one hero's level and experience and feeds him the chosen potion on a tap. Choosing and
 * using potions is left to the base class, whose Feed calls back after success to refresh this
 * dialog and the character screens.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Raises the hero who is looked at, a level at a time.</summary>
public class CharacterLvUpDialog : ExpPotionDialog
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_CharacterLvUp, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/CharacterLvUpDialog"]);

    public CommonExpBar barExp;
    public Text txtLevel, txtExp;
    private HeroInfo? heroInfo;

    public static void Show(HeroInfo hero) => UI.Dialog.ShowUI<CharacterLvUpDialog>(ThisInfo, dialog => dialog.heroInfo = hero);

    public override void SetData()
    {
        // A hero passed to Show takes precedence over the one on the character board.
        heroInfo ??= CharacterBoard.ShowHeroInfo;
        SetPotions();
        RefreshData();
    }

    public void RefreshData()
    {
        if (heroInfo is not { Level: var level }) return;
        txtLevel.Value = level.Level.ToString();
        txtExp.Value = ExpText(level);
        ShowExp(barExp, level);
    }

    public void BtnUpgrade()
    {
        if (heroInfo is not { } hero) return;
        // An equal level still passes: with the player at 20, a hero at 20 can drink, one at 21
        // can't.
        if (hero.Level.Level > Client.Me.Level.Level) TextTip.Show("侠士等级超过英雄等级时方可再次升级");
        else Feed(hero, () =>
        {
            RefreshData();
            hero.CheckCanEquip();
            CharacterBoard.instance?.DataUpdate();
            CharacterPage.instance?.SetData(CharacterBoard.ShowHeroInfo);
        });
    }
}
