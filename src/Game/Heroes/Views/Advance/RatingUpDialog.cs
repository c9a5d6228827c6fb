/*
 * Compares two rows of the rating table after a hero's rating went up, and holds the effect that
 * plays over the hero board. RatingUpDialog gets the hero and both ratings through Show, and
 * ShowHeroAttrChange looks up the rows. HeroRatingUpEffect runs when its object is switched on and
 * switches it off again at the end, so that it can be started once more.
 */
namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;

/// <summary>What a new rating has brought.</summary>
public class RatingUpDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_RatingUp, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Misc/RatingUpDialog"]);

    public Text labRatingBefore, labRatingAfter, labMaxLifeBefore, labMaxLifeAfter, labAttackBefore, labAttackAfter, labArmorBefore, labArmorAfter;
    private HeroInfo? info;
    private int oldRating, newRating;

    public static void Show(HeroInfo hero, int oldRating, int newRating) =>
        UI.Dialog.ShowUI<RatingUpDialog>(ThisInfo, dialog =>
        {
            dialog.info = hero;
            dialog.oldRating = oldRating;
            dialog.newRating = newRating;
        });

    public override void SetData()
    {
        ShowHeroAttrChange();
        base.SetData();
    }

    public void ShowHeroAttrChange()
    {
        var rows = Client.Hero.Ratings;
        // Draws only if the hero still has the rating that is announced and the table has rows for
        // both. Otherwise the labels are left alone.
        if (info is null || info.Rating != newRating || !rows.TryGetValue(oldRating, out var before) || !rows.TryGetValue(newRating, out var after)) return;
        labRatingBefore.Value = $"+{oldRating}";
        labRatingAfter.Value = $"+{newRating}";
        // The numbers are those of the table's rows, not the hero's total attributes.
        Write(before, labMaxLifeBefore, labAttackBefore, labArmorBefore);
        Write(after, labMaxLifeAfter, labAttackAfter, labArmorAfter);
    }

    private static void Write(HeroRatingData row, Text life, Text attack, Text armor)
    {
        life.Value = row.Life.ToString("0.0", CultureInfo.InvariantCulture);
        attack.Value = row.Attack.ToString("0.0", CultureInfo.InvariantCulture);
        armor.Value = row.Armor.ToString("0.0", CultureInfo.InvariantCulture);
    }
}

/// <summary>Plays over the hero board once and then refreshes it.</summary>
public class HeroRatingUpEffect : Component
{
    [Own] public TweenCanvasGroupAlpha fading;

    protected override void OnEnabled()
    {
        // Rewinds first, since the last run left the fade at its end.
        fading.ResetToBeginning();
        fading.PlayForward();
    }

    public void OnEffectOver()
    {
        // The board may be gone by the time the effect ends; the effect is switched off all the
        // same.
        CharacterBoard.instance?.DataUpdate();
        Host.Active = false;
    }

    /// <summary>Hidden with the board, it mustn't begin anew when that comes back.</summary>
    protected override void OnDisabled()
    {
        // Still active here means that something above it was hidden. After OnEffectOver the flag
        // is already false and nothing is left to do.
        if (Host.Active) Host.Active = false;
    }
}
