/*
 * Gives the test servers routes that move gems, keep a diary, send pushes and plan later work, so
 * that tests can see whether a request takes effect as a whole or not at all. A server knows these
 * routes only if its options carry this Catalogue. Give and Later accept an Ending, which End
 * carries out after the changes are made, and Look reports what was kept.
 */
namespace Tests;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>A module that only the tests' servers have. It does what features do to the world, and on request goes wrong at the last moment.</summary>
internal sealed class Probe : Module
{
    public static readonly Catalogue Catalogue = new([.. Catalogue.Own.Modules, typeof(Probe)]);

    /// <summary>
    /// Well lets the request finish, Refused throws a Refusal with a value, Crashed throws an
    /// ordinary exception, and Misspelt reads the column "Prize" from the first row of the Item
    /// table.
    /// </summary>
    public enum Ending { Well, Refused, Crashed, Misspelt }

    public sealed class Diary
    {
        public int Gifts { get; set; }
        public List<string> Lines { get; set; } = [];
    }

    public override void Plan(Agenda agenda)
    {
        agenda.Daily(hour: 21, Evening);
        agenda.Habit(seconds: 30, _ => World.Push(World.InRoom("Inn"), "Probe.Chatter"));
    }

    public void Enter(Player me) => World.EnterRoom(me, "Inn");

    /// <summary>One gem changes hands.</summary>
    public void Give(Player me, Player other, Ending ending = Ending.Well)
    {
        new Receipt(me).Take(ItemType.Gem, 1);
        new Receipt(other).Give(ItemType.Gem, 1);
        World.Change<Diary>().Gifts++;
        me.PushAfter("Probe.After");
        World.Push([me.Id, other.Id], "Probe.Before");
        // The method is handed over with its arguments and runs 60 seconds later by the world's
        // time, apart from this request.
        World.Agenda.At(Now + 60, Write, "thanks", Ending.Well);
        // This must stay the last step: a bad ending then strikes when both bags, the diary, the
        // pushes and the agenda have been touched.
        End(ending);
    }

    public void Later(Player me, int seconds, string line, Ending ending = Ending.Well) => World.Agenda.At(Now + seconds, Write, line, ending);

    public void Beg(Player me, Player other) => World.Agenda.Ask(other.Id, inSeconds: 5, "Probe.Give", me.Id);

    public JsonArray Look(Player me)
    {
        // Before the first gift there is no diary; an empty one stands in and is not stored, so
        // looking changes nothing.
        var diary = World.Read<Diary>() ?? new();
        return [me.Amount(ItemType.Gem), diary.Gifts, string.Join(", ", diary.Lines)];
    }

    /// <summary>
    /// The body is empty because only the reading of the arguments matters: a list of numbers, a
    /// list of pairs and a text that may be left out.
    /// </summary>
    public void Take(Player me, int[] numbers, Pair[] pairs, string? text = null) { }

    private void Evening() => Write("evening", Ending.Well);

    private void Write(string line, Ending ending)
    {
        World.Change<Diary>().Lines.Add($"{Calendar.Local(Now):dd HH:mm} {line}");
        End(ending);
    }

    private void End(Ending ending)
    {
        if (ending == Ending.Refused) throw new Refusal("No.") { Values = ["why"] };
        if (ending == Ending.Crashed) throw new InvalidOperationException("Crashed.");
        if (ending == Ending.Misspelt) Tables["Item"][0].Int("Prize");
    }
}
