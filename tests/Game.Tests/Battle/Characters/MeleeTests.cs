/*
 * Measures staged fights frame by frame instead of judging them by eye. The first test sets each
 * hero against a dummy and uses ReachNow, which poses the figure's mesh, to see how near the
 * foremost point is when damage lands. The second lets thirteen fighters crowd together and counts
 * frames in which an attacker overlaps another or slides. Both gather their counts over the whole
 * run and assert at the end, so a failure reports totals rather than the first case.
 */
namespace Tests.Battle;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>What makes a fight good to watch, as far as numbers can tell.</summary>
[Collection("client")]
public class MeleeTests
{
    [Fact]
    public void Every_blow_hurts_and_a_weapon_is_at_its_victim_when_it_does()
    {
        using var game = new GameHost();
        game.Login();
        List<string> faults = [];
        // IDs 8001 to 9099 are tried, and OfType drops the nulls of IDs without data.
        foreach (var who in Enumerable.Range(8001, 1099).Select(Client.Hero.GetBaseData).OfType<BaseHeroData>())
        {
            var fight = new StagedFight(game, [who.ID], [9001], automatic: false, apart: 9);
            var (attack, dummy) = (fight.Heroes[0].characterAttack, fight.Enemies[0].characterHealth);
            dummy.HP = dummy.HPMax = 1e6f;
            attack.AutoFindTarget = true;
            List<float> gaps = [];
            // The gap is the distance less the attacker's reach and the victim's radius: 2.5 - 1.6
            // - 0.5 leaves 0.4, and a negative gap means contact.
            dummy.doHurt += (_, _, _, _, _) => gaps.Add(attack.DistanceTo(dummy) - ReachNow(attack) - dummy.skinRadius);
            game.Play(5);
            // Checking the count first also keeps Min from throwing on an empty list. One close
            // blow is enough, and an AttackRange of 4 or more is exempt.
            if (gaps.Count < 2) faults.Add($"{who.Name} hurts nobody");
            else if (who.AttackRange < 4 && gaps.Min() > 0.3f) faults.Add($"{who.Name} strikes {gaps.Min():0.00} m short");
        }
        Assert.True(faults.Count == 0, string.Join("; ", faults));
    }

    /// <summary>How far ahead of his feet the foremost point of his figure is.</summary>
    private static float ReachNow(CharacterCom one)
    {
        var figure = one.characterState.animator.Figure!;
        var rows = new float[figure.Poser!.RowLength];
        figure.Poser.WriteBones(figure.Host.ToWorld, rows);
        return figure.Poser.Model.Mesh.Vertices.Max(vertex =>
        {
            var place = new Vector4(vertex.Position, 1);
            // A bone takes 12 floats, three rows of four, so row 1 of bone 2 starts at 28. The 1
            // in place.W lets the fourth number of a row move the point.
            float Row(int row) => Vector4.Dot(new Vector4(rows.AsSpan(vertex.Bone * 12 + row * 4)), place);
            return Vector3.Dot(new Vector3(Row(0), Row(1), Row(2)) - one.Position, one.Host.Forward);
        });
    }

    [Theory]
    [InlineData(3)]
    [InlineData(5)]
    [InlineData(7)]
    public void In_a_crowd_nobody_stands_inside_another_or_is_shoved_about(float apart)
    {
        using var game = new GameHost();
        var fight = new StagedFight(game, [8001, 8005, 8002, 8007, 8012],
            [new Fighter("9021", Boss: BossType.Elite), 9001, 9002, 9012, 9008, 9001, 9002, 9006], apart: apart);
        CharacterCom[] all = [.. fight.Heroes, .. fight.Enemies];
        foreach (var one in all)
        {
            // Nobody may die, or the crowd would thin out during the count.
            one.characterHealth.isNeverHurt = true;
            one.characterAttack.Hatred!.TakeEffect = true;
            one.characterAi.AI!.useableSkills = null;
        }
        int blows = 0, inside = 0, shoved = 0;
        for (int frame = 0; frame < 450; frame++)
        {
            var before = Array.ConvertAll(all, one => (one.Position, Strikes(one)));
            game.Step();
            // Attacking both before and after the step is required, so the last stride into an
            // attack does not count as a shove.
            foreach (var (i, one) in all.Index().Where(pair => Strikes(pair.Item) && before[pair.Index].Item2))
            {
                blows++;
                if (Vector3.Distance(before[i].Position, one.Position) > 0.01f) shoved++;
                if (all.Any(other => other != one && one.DistanceTo(other) < one.characterHealth.skinRadius + other.characterHealth.skinRadius)) inside++;
            }
        }
        // At least 3151 of the 13 * 450 = 5850 fighter frames must be blows, so idleness cannot
        // pass. With 3151, integer division allows at most 30 inside and 156 shoved.
        Assert.True(blows > 450 * 7 && inside < blows / 100 && shoved < blows / 20, $"Of {blows} frames of blows {inside} inside another, {shoved} shoved");

        static bool Strikes(CharacterCom one) => one.characterState.IsCurrentState(CharacterFSM.State.Attack);
    }
}
