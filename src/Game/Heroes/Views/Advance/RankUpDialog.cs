/*
 * Compares a hero's life, attack and armor before and after a new rank. The hero comes through
 * Show, but the two ranks are read from the static fields of CharacterBoard, so a caller must fill
 * those first.
 */
namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;

/// <summary>What a new rank has brought.</summary>
public class RankUpDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HeroRankUp, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/RankUpDialog"]);

    public CommonHeroIconBase heroIconBefore, heroIconAfter;
    public Text labMaxLifeBefore, labMaxLifeAfter, labAttackBefore, labAttackAfter, labArmorBefore, labArmorAfter;
    private HeroInfo? info;

    public static void Show(HeroInfo hero) => UI.Dialog.ShowUI<RankUpDialog>(ThisInfo, dialog => dialog.info = hero);

    public override void SetData()
    {
        base.SetData();
        // Without the hero or either rank it stops before the sound, and the labels keep what they
        // had.
        if (info is null || CharacterBoard.ShowHeroOldRank is not { } before || CharacterBoard.ShowHeroNewRank is not { } after) return;
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Rating_Up);
        heroIconBefore.SetData(info);
        heroIconAfter.SetData(info);
        // Both icons got the same hero, so only the stars set here tell them apart.
        heroIconBefore.SetStars(before.Rank);
        heroIconAfter.SetStars(after.Rank);
        Write(before.BaseAttr, labMaxLifeBefore, labAttackBefore, labArmorBefore);
        Write(after.BaseAttr, labMaxLifeAfter, labAttackAfter, labArmorAfter);
    }

    private static void Write(PrimaryAttr attr, Text life, Text attack, Text armor)
    {
        // Life and attack are rounded to whole numbers, armor keeps one decimal: 1234.6 reads
        // 1235, 12.34 reads 12.3. The invariant culture keeps the point whatever the device's
        // language.
        life.Value = attr.Life.ToString("0.", CultureInfo.InvariantCulture);
        attack.Value = attr.Attack.ToString("0.", CultureInfo.InvariantCulture);
        armor.Value = attr.Armor.ToString("0.0", CultureInfo.InvariantCulture);
    }
}
