/*
 * Carries a fight for a spot from its lock to its outcome. Start locks the spot, notes the fight
 * with the player and puts Lapse on the agenda. Occupy takes a free spot and Win robs or takes an
 * owned one; both go through End, which compares the note with the spot as it is now. Concede
 * books a fight as lost when it lapses, when another is started or when the player looks at the
 * valley. Apart from the players' fights, BeRaided lets residents rob by the hour.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Taking and robbing. A fight locks its spot for everybody else.</summary>
internal sealed partial class Mine
{
    /// <param name="Owner">Null for a free spot, which needs no fight but is taken in the same two steps.</param>
    private sealed record MineFight(int Spot, bool IsOccupying, string? Owner, long Began);

    [Needs("Mine")]
    public JsonArray Start(Player me, int id, bool isOccupying)
    {
        // A fight still running is given up first, so that its lock is gone and its defeat is
        // logged before the new one is noted.
        Concede(me);
        var spot = SpotOf(id);
        Check.That(IsInBand(me.Level, id), "当前等级无法进入该区域");
        Check.That(spot.Owner != me.Id && (isOccupying || spot.Owner is not null), ChangedHands);
        Check.That(!IsLockedFor(me, spot), "资源位正在被攻打");
        Check.That(!IsSafe(id, spot), "资源位处于保护时间");
        Check.That(!isOccupying || me.Part<MineStanding>().Spot == 0, "请先丢弃现有的资源位！");
        spot.LockedBy = me.Id;
        spot.LockTime = Now;
        me.BeginFight(new MineFight(id, isOccupying, spot.Owner, Now));
        // IsLockedFor still holds at exactly the time limit. One later the lock has run out, and
        // Lapse can book the loss. The start time goes along to tell this fight from later ones.
        World.Agenda.At(Now + Misc.Int("Game.TimeLimit") + 1, Lapse, me.Id, Now);
        var counter = isOccupying ? "MineOccupyTimes" : "MineAttackTimes";
        return [me.CountToday(counter, me.VipRow.Int(counter))];
    }

    /// <summary>The fight is his and for this spot, and nobody has come between.</summary>
    private MineSpot End(Player me, int id, bool isOccupying)
    {
        var (spot, fight) = (SpotOf(id), me.EndFight<MineFight>());
        // The owner noted at Start must still be the owner now, so a spot that was abandoned or
        // taken meanwhile is refused, as is one that somebody else has locked since.
        Check.That((fight.Spot, fight.IsOccupying, fight.Owner, spot.LockedBy) == (id, isOccupying, spot.Owner, me.Id), ChangedHands);
        spot.LockedBy = null;
        return spot;
    }

    /// <summary>No loss is ever reported: a fight that isn't won while its lock holds is lost.</summary>
    private void Lapse(string player, long began)
    {
        // He may have begun another fight since. If one began at 1000 and the next at 1100, the
        // call for 1000 finds 1100 and leaves it alone.
        if (World.Find(player) is { } me && me.RunningFight<MineFight>()?.Began == began) Concede(me);
    }

    private void Concede(Player me)
    {
        if (me.RunningFight<MineFight>() is not { } fight) return;
        me.DropFight<MineFight>();
        // His lock may have run out and another player may have locked the spot since; that lock
        // must stay.
        if (SpotOf(fight.Spot) is var spot && spot.LockedBy == me.Id) spot.LockedBy = null;
        if (fight.Owner is null) return;
        var owner = World.Find(fight.Owner)!;
        AddLog(me, fight.IsOccupying ? Operation.Occupy : Operation.Attack, fight.Spot, owner, isWon: false, []);
        AddLog(owner, Operation.Defend, fight.Spot, me, isWon: true, []);
    }

    public void Occupy(Player me, int id)
    {
        Check.That(End(me, id, isOccupying: true).Owner is null, ChangedHands);
        HandTo(me, id);
        AddLog(me, Operation.Get, id, null, isWon: true, []);
    }

    public JsonArray Win(Player me, int id, int operation)
    {
        Check.Range(operation, (int)Operation.Occupy, (int)Operation.Attack);
        var isOccupying = operation == (int)Operation.Occupy;
        var spot = End(me, id, isOccupying);
        var owner = World.Find(spot.Owner ?? throw new Refusal(ChangedHands))!;
        Strength.CheckWin(me, MightOf(owner));
        if (!isOccupying) return [new Receipt(me).Give(Rob(me, owner, id)).Amounts()];
        // Worked out before HandTo puts a new spot in place, since the pile depends on the old
        // times and robberies.
        var left = Left(id, spot);
        if (!owner.IsResident) owner.SendMail("矿场失守", $"侠士的资源位已被{World.Card(me.Id)!.Name}占领，尚未收取的产出随信奉还。", [.. left]);
        owner.Part<MineStanding>().Spot = 0;
        HandTo(me, id);
        AddLog(me, Operation.Occupy, id, owner, isWon: true, []);
        AddLog(owner, Operation.Defend, id, me, isWon: false, []);
        return [new JsonArray()];
    }

    private void HandTo(Player me, int id)
    {
        Check.That(me.Part<MineStanding>().Spot == 0, "请先丢弃现有的资源位！");
        me.Part<MineStanding>().Spot = id;
        // A new MineSpot also drops the last holder's protection, robberies and collection time.
        World.Put(id.ToString(), new MineSpot { Owner = me.Id, StartTime = Now, EndTime = Now + KindOf(id).Int("OwnTime") });
    }

    private List<Pair> Rob(Player robber, Player owner, int id)
    {
        var spot = SpotOf(id);
        // Taken from what is left before RobCount goes up, since Left counts a robbery as soon as
        // it is booked. Shares are rounded down, and those of 0 are dropped.
        List<Pair> loot = [.. Left(id, spot).Select(goods => goods with { Amount = (int)(Share(id) * goods.Amount) }).Where(goods => goods.Amount > 0)];
        spot.RobCount++;
        AddLog(robber, Operation.Attack, id, owner, isWon: true, loot);
        AddLog(owner, Operation.Defend, id, robber, isWon: false, loot);
        return loot;
    }

    public override void Plan(Agenda agenda) => agenda.Habit(Calendar.Hour, BeRaided);

    /// <summary>A resident of the band goes for the player's pile, and gets his share if his team is the stronger.</summary>
    private void BeRaided(Player me)
    {
        var id = me.Part<MineStanding>().Spot;
        if (id == 0 || SpotOf(id) is var spot && (IsSafe(id, spot) || IsLockedFor(me, spot))) return;
        if (World.ResidentCards.Where(card => IsInBand(card.Level, id)).ToList() is not [_, ..] near) return;
        var raider = World.Look(Dice.Pick(near).Id)!;
        if (MightOf(raider) > MightOf(me)) Rob(raider, me, id);
        else AddLog(me, Operation.Defend, id, raider, isWon: true, []);
    }

    private int MightOf(Player player) => Strength.OfTeam(player.AsOpponent("Mine"), Tables);
}
