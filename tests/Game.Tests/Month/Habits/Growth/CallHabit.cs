/*
 * Calls heroes in two ways on each visit. Play refreshes the altars and goes through them in
 * reverse order, then turns to the field guide, if that is open, and spends soul stones there hero
 * by hero.
 */
namespace Tests.Month;

using GameClient;

/// <summary>Summons whenever it is free or at the day's half price, and wins heroes over with their soul stones.</summary>
public sealed class CallHabit : Habit
{
    public override Stage When => Stage.Grow;
    public override string Function => "Altar";
    public override bool Repeats => true;

    public override void Play(Visit visit)
    {
        visit.Do(Client.Altar.RefreshAllAltars);
        foreach (var altar in Enumerable.Reverse(Client.Altar.GetAllAltars()))
        {
            if (altar.CanFreeCall) visit.Get<List<RewardItemInfo>>(altar.FreeCall);
            // A price in gold must also pass Squad.Affords: 90,000 needs 270,000 in hand.
            if (altar is { IsDailyFirstCall_10: true, CanCall_10: true } && (altar.Data.Currency is not RewardGold || Squad.Affords(altar.Call_10_Cost)))
                visit.Get<List<RewardItemInfo>>(altar.Call_10);
        }
        if (!Visit.IsOpen("Hero.FieldGuide")) return;
        foreach (var hero in Client.Hero.GetAllDatas(0, onlyHero: true))
        {
            var page = Client.Hero.GetHeroField(hero.ID)!;
            // A hero not yet unlocked is called as soon as the stones suffice; further copies are
            // only for members of the team.
            while (page.SoulStone!.NowAmount >= page.SoulStoneCost && (!page.IsUnlocked || Squad.Team.Exists(member => member.Data.Data == hero)))
                visit.Get<List<RewardItemInfo>>(page.Call);
        }
    }
}
