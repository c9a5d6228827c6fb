/*
 * Plays one boss fight for each listed level with automatic skills and prints the outcome, the
 * time and the life left. Each level begins a campaign of its own, so no result depends on the one
 * before.
 */
namespace Benchmarks;

using Engine;
using Game;
using GameClient;
using Tests.Campaign;

/// <summary>For whoever tunes the campaign: how a middling player of a level fares against the first boss whom he hasn't beaten.</summary>
internal sealed class BossBenchmark : IBenchmark
{
    private static readonly int[] Levels = [1, 2, 3, 5, 8, 11, 12, 16, 20, 24, 29, 32, 36, 41, 44, 48, 55, 60, 67, 72, 78, 84, 91, 96, 100];

    public void Run()
    {
        foreach (int level in Levels)
        {
            using var game = CampaignPlay.Begin(level, onNewLevel: true);
            var (wins, losses) = (game.Heard(EventEnum.Game_Campaign_Win), game.Heard(EventEnum.Game_Campaign_Fail));
            var (power, advised) = (Client.Campaign.Team.TotalBattlePoint, Client.Campaign.Item(1000 + level)!.Data.BattlePoint);
            game.Tap("挑战大妖");
            var boss = game.MeetBoss().characterHealth;
            GameManager.ins.AutoUseSkill = true;
            // The list is made once at the start, so the fallen still count in the team's full
            // life.
            var team = Hero.HeroList.Where(hero => hero.Exists()).Select(hero => hero!.characterHealth).ToList();
            var (start, lowest) = (Clock.GameTime, 1f);
            // A fight still undecided after 300 seconds of game time ends here and is printed as
            // lost.
            for (; wins.Count + losses.Count == 0 && Clock.GameTime < start + 300; game.Step())
                lowest = MathF.Min(lowest, team.Sum(health => health.HP) / team.Sum(health => health.HPMax));
            Console.WriteLine($"boss: level {level,3}, power {power,6} of {advised,6} advised: {(wins.Count > 0 ? "won " : "lost")} after "
                + $"{Clock.GameTime - start,3:0} s; the team was down to {lowest,4:0%} of its life, the boss to {boss.HP / boss.HPMax:0%}");
        }
    }
}
