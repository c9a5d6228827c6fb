/*
 * Spends gold and skill points on the team's skills, then looks after histories and special
 * skills. New skills are unlocked first so that they take part in the levelling. That runs in
 * rounds: Squad.Evenly raises the lowest skill until none can go on, and DrinkForPoints decides
 * whether a potion buys another round.
 */
namespace Tests.Month;

using GameClient;

/// <summary>Teaches the team its skills, with their histories and the special skill.</summary>
public sealed class SkillHabit : Habit
{
    public override Stage When => Stage.Grow;
    public override string Function => "Hero.UpgradeSkill";
    public override bool Repeats => true;

    public override void Play(Visit visit)
    {
        var skills = Squad.Team.SelectMany(hero => hero.Skills).ToList();
        foreach (var skill in skills.Where(skill => skill.CanUnlock)) visit.Do(skill.UnlockSkill);
        do
        {
            // A rating goes before a level. A level may cost a tenth of his gold at most: 500
            // needs 5,000 in hand.
            Squad.Evenly(skills, skill => skill.CanUpRating || skill.CanUpgrade && Squad.Affords(skill.UpgradeGoldCost, share: 10), skill => skill.BaseLevel,
                skill => visit.Do(skill.CanUpRating ? skill.UpRatingSkill : done => skill.Upgrade(skill.Index, skill.Data!.ID, done)));
        }
        while (DrinkForPoints(visit));

        foreach (var history in Squad.Team.SelectMany(hero => hero.Historys).OfType<HistoryInfo>())
            if (history is { Equiped: false, HasFragments: true }) visit.Do(history.ActiveHistory);
        if (!Visit.IsOpen("Hero.SpecialSkill")) return;
        Squad.Evenly(Squad.Team, hero => hero.HeroSpecialSkill is { CanUpgrade: true, NeedItem: null }, hero => hero.HeroSpecialSkill!.Grade,
            hero => visit.Do(hero.UpgradeSpecialSkill));
    }

    /// <summary>
    /// Drinks one potion only when no points are left. Points still in hand mean that something
    /// else holds the skills back, so false ends the rounds.
    /// </summary>
    private static bool DrinkForPoints(Visit visit)
    {
        if (Client.Hero.SkillPoint.NowValue > 0 || Client.Bag.GetItems(ItemType.SkillPotion) is not [var potions, ..]) return false;
        visit.Do(done => potions.Use(1, [], done));
        return true;
    }
}
