/*
 * Measures a boss fight at several levels and opening times and appends two lines of figures per
 * case to a file in /tmp; it asserts nothing. The fight runs until 120 seconds are counted or the
 * player's state is no longer 0.
 */
namespace Tests.WorldBoss;
using Game; using GameClient;
[Collection("client")]
public class Measure
{
    [Theory]
    [InlineData(30, 10)] [InlineData(30, 1200)] [InlineData(60, 10)] [InlineData(60, 1200)] [InlineData(100, 1200)]
    public void M(int level, int open)
    {
        using var v = new BossVisit(level, open);
        v.Fight();
        // Counting starts after Fight, so the way into the room is left out.
        List<long> al = []; float t = 0; long bytes = GC.GetAllocatedBytesForCurrentThread(); var sw = System.Diagnostics.Stopwatch.StartNew();
        // Each round has a bare World.Tick, whose bytes go into the list, and a Game.Step, which
        // does not; together they count as 2/30 second.
        while (t < 120 && BossVisit.Room.MinePlayer.state == 0) { long b = GC.GetAllocatedBytesForCurrentThread(); Engine.World.Tick(1/30f); al.Add(GC.GetAllocatedBytesForCurrentThread() - b); v.Game.Step(); t += 2 / 30f; }
        // Sorted so that an index gives the median and the 80% mark: of 1800 values, those at 900
        // and 1440.
        al.Sort(); File.AppendAllText("/tmp/boss_m", $"median {al[al.Count/2]} p80 {al[al.Count*8/10]} " + string.Join(" ", BossVisit.Room.Boss!.HeroDamgeInfo.HeroDamageStatises.Select(r => $"{r.Hero.Data.Data.Name}:{r.Damage/t:0}")) + " | " + string.Join(" ", BossVisit.Room.MinePlayer.CurrentHeros.Select(h => $"{h.characterState.DistanceTo(BossVisit.Room.Boss!):0.0}/{h.characterHealth.isAlive}/{h.characterAttack.attackTarget?.Host.Name}/{h.characterAttack.enemyUnion}/{Enum.GetValues<CharacterFSM.State>().First(h.characterState.IsCurrentState)}")) + "\n");
        // Dividing by t and by 30 gives figures per frame: 120 seconds are 3600 frames.
        File.AppendAllText("/tmp/boss_m", $"L{level} open {open} lived {t:0} dps {BossVisit.Room.MinePlayer.TotalDamage() / t:0} power {Client.Me.GetTotalBattlePower()} total {v.Field.TotalDamage} bosslv {v.Field.CurrentBossLevel} rank {v.Field.Ranking} top {v.Field.Leader.FirstOrDefault()?.TotalDamage} ms/frame {sw.Elapsed.TotalMilliseconds / t / 30:0.00} B/frame {(GC.GetAllocatedBytesForCurrentThread() - bytes) / t / 30:0}\n");
    }
}
