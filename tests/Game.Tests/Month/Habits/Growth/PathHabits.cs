/*
 * Spends what is left over from collecting heroes on the slower ways to strengthen the team:
 * talents, meridians, mantras and artifacts. Each habit stands alone and is tied to the function
 * it names. The first three hand their choices to Squad.Evenly, which evaluates the condition
 * afresh after each step and stops when nothing passes. The artifact habit has a loop of its own
 * that ends when its best artifact can neither breach nor be fed.
 */
namespace Tests.Month;

using GameClient;

/// <summary>Grinds the soul stones of heroes whom he doesn't need, and raises the team's talents with the dust.</summary>
public sealed class TalentHabit : Habit
{
    public override Stage When => Stage.Grow;
    public override string Function => "Hero.UpgradeTalent";

    public override void Play(Visit visit)
    {
        var wanted = Squad.Team.Concat(Squad.Bench).Select(hero => hero.Data.Data).ToList();
        var dust = Client.Me.CommonSoulStuff;
        // A pile is ground whole or not at all. It must belong to a hero he already has and
        // doesn't use, and its dust must fit: with 900 in hand and a maximum of 1000, 20 stones at
        // 5 each still go, 21 don't.
        foreach (var stones in Client.Bag.GetItems(ItemType.SoulStone))
            if (stones.Data is SoulStone { Hero: { } hero } && Client.Me.HasHeroInClass(hero.ID) && !wanted.Contains(hero)
                && dust.Amount + stones.Amount * GameUI.SoulStonePowderDialog.DustOf(stones.Data) <= dust.Data!.MaxAmount)
                visit.Do(done => Squad.Team[0].GetSophia([new ItemAmount(stones)], done));
        Squad.Evenly(Squad.Team.SelectMany(hero => hero.Talents), talent => talent.CanUpgrade, talent => talent.Level, talent => visit.Do(talent.Upgrade));
    }
}

/// <summary>
/// Raises the team's meridians, starting with the one that has used the fewest soul stones. Heroes
/// without a meridian are passed over.
/// </summary>
public sealed class MeridianHabit : Habit
{
    public override Stage When => Stage.Grow;
    public override string Function => "Hero.UpgradeMeridian";

    public override void Play(Visit visit)
    {
        // UpgradeState decides which price counts: gold for the next rank when it is set,
        // otherwise enough stones to fill the whole next level, so that no level is left half
        // filled for want of stones.
        static bool CanGoOn(MeridianInfo meridian) => !meridian.IsMaxMeridianRank && (meridian.UpgradeState
            ? Squad.Affords(meridian.BreakGold) : MeridianInfo.Stone!.NowAmount >= meridian.UpgradeNeedStone - meridian.StoneInNextLevel);
        Squad.Evenly(Squad.Team.Select(hero => hero.Meridian).OfType<MeridianInfo>(), CanGoOn, meridian => meridian.SoulStoneUsed, meridian =>
        {
            if (meridian.UpgradeState)
            {
                visit.Do(meridian.UpMeridianRank);
                return;
            }
            // Stones are laid in one by one before PutStone is called: with 30 needed and 12
            // already in, the loop runs 18 times.
            for (int stones = meridian.UpgradeNeedStone - meridian.StoneInNextLevel; stones > 0; stones--) meridian.SimulatePutStone(null);
            Client.EventMgr.SendEvent(EventEnum.Task_MeridianUp);
            visit.Do(meridian.PutStone);
        });
    }
}

/// <summary>Potions that the heroes' levels leave over go into mantras, once a day.</summary>
public sealed class MantraHabit : Habit
{
    private const int GemsKept = 100;

    public override Stage When => Stage.Grow;
    public override string Function => "Hero.Mantra";

    public override void Play(Visit visit)
    {
        // Waits for the day's last visit and for a team wholly at maximum level, because HeroHabit
        // draws on the same potions.
        if (!visit.IsLastOfDay || Squad.Team.Exists(hero => !hero.Level.IsMaxLevel)) return;
        var mantras = Squad.Team.SelectMany(hero => hero.Mantras.Values).ToList();
        // Only the lowest mantras are tried, as many as the team has members. The buffs below are
        // considered for all mantras, and without common stones.
        foreach (var mantra in mantras.OrderBy(mantra => mantra.Level.Level).Take(Squad.Team.Count))
            if (PickForNextLevel(mantra) is { } picks) visit.Do(done => picks.Intensify((success, _) => done(success)));
        Squad.Evenly(mantras.SelectMany(mantra => mantra.Buffs.Values), buff => buff.GetUpgradeState(useCommonStone: false) == MantraBuffUpgradeState.OK,
            buff => buff.BuffInfo.Level, buff => visit.Do(done => buff.Upgrade(useCommonStone: false, done)));
    }

    /// <summary>
    /// Fills the intensifier one potion at a time, those with the smallest ItemParam first, and
    /// moves to the next pile when Add no longer answers OK. The result is null if the material is
    /// still short, the state isn't OK or too few gems would remain: a cost of 150 needs 250 in
    /// hand.
    /// </summary>
    private static MantraIntensifier? PickForNextLevel(MantraInfo mantra)
    {
        var picks = mantra.GetIntensifier();
        foreach (var potions in Client.Bag.GetItems(ItemType.ExpPotion).OrderBy(potions => potions.Data!.ItemParam))
        {
            var material = new MantraIntensifierMat(picks, potions);
            while (picks.IsMatNotEnough && material.Add() == MantraIntensifyState.OK) { }
        }
        return !picks.IsMatNotEnough && picks.GetIntensifyState() == MantraIntensifyState.OK
            && Client.Me.Gem.Amount >= picks.TotalGem + GemsKept ? picks : null;
    }
}

/// <summary>Carries the best artifact, and feeds it all others.</summary>
public sealed class ArtifactHabit : Habit
{
    public override Stage When => Stage.Grow;
    public override string Function => "Artifact";

    public override void Play(Visit visit)
    {
        // Material and artifacts with a time limit can't become the best one. The meal further
        // down takes any other that hasn't expired.
        var swords = Client.Artifact.GetInfoSortByLevel(0).Where(sword => sword.Data is { IsMat: false, TimeType: TimeType.Always });
        if (swords.MaxBy(sword => sword.GetBattlePoint()) is not { } best) return;
        if (!best.IsMain) visit.Do(best.SetMain);
        while (true)
        {
            // Built anew on each pass, since the last breach or meal has changed the artifact and
            // the stock. A possible breach goes before feeding.
            var meal = best.GetIntensifier();
            foreach (var other in Client.Artifact.GetInfoSortByMat(isPositive: false).Where(other => other != best && !other.IsExpired)) meal.AddMat(other);
            if (best.CanBreach) visit.Do(done => best.Breach([], (success, _) => done(success)));
            else if (meal.GetIntensifyState() == ArtifactIntensifyState.OK) visit.Do(done => meal.Intensify(state => done(state == ArtifactIntensifyState.OK)));
            else return;
        }
    }

    /// <summary>Without the borrowed ones, whose last day may end during the new login.</summary>
    public override IEnumerable<string> Beliefs() =>
        Client.Artifact.GetInfoSortByLevel(0).Where(sword => sword.Data.TimeType == TimeType.Always)
            .Select(sword => $"{sword.Data.ID}/{sword.Index} has {sword.Level.Exp}, main: {sword.IsMain}");
}
