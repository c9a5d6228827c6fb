/*
 * Gives accounts a ready mansion and keeps those of residents worth a visit. Furnish founds the
 * mansion and sets its building levels by the player's progress, then Tend fills in dirt, a chest
 * and a plant; VisitFriend calls Tend again before a resident is visited. BeVisited runs as a
 * habit of the agenda and sends one resident friend, whose helps follow through the agenda.
 */
namespace LocalServer.Modules;

using LocalServer.Game;

/// <summary>A resident's mansion always has work for a visitor, and residents look in on their friends once a day.</summary>
internal sealed partial class Home
{
    private const int LevelsPerStorey = 4, SlowChest = 3;

    public override void Plan(Agenda agenda) => agenda.Habit(seconds: 420, BeVisited);

    /// <summary>An account that has only just reached the mansion founds its own.</summary>
    public override void Furnish(Player me)
    {
        // Residents need only have the mansion open; other accounts must be four levels past that
        // point.
        if (!me.IsOpen("Home") || (!me.IsResident && me.LevelsSince("Home") < LevelsPerStorey)) return;
        Found(me, $"{me.Name}的仙府");
        // Nine levels since the opening give 1 + 9 / 4 = 3, capped at the level in the last row of
        // the building's table.
        foreach (var building in Buildings)
            Building(me, building)[LevelKey(building)] = Math.Min(1 + me.LevelsSince("Home") / LevelsPerStorey, Tables[building][^1].Int("Level"));
        Building(me, House)["Notice"] = "有朋自远方来，不亦乐乎。";
        Tend(me);
    }

    private void Tend(Player owner)
    {
        // From 50 to 99 the value stays. At 100 Sweep would refuse the visitor, so some dirt is
        // put back.
        if (Cleanliness(owner) is < Spotless / 2 or >= Spotless) SetCleanliness(owner, Dice.Next(60, 86));
        // A finished chest is replaced, since AccelerateFriend refuses one with no time left.
        if (!Chests(owner).ContainsKey("0") || Waiting(owner, 0).Left == 0) SetChest(owner, 0, SlowChest);
        // The tree may be higher than the highest plant level, hence the cap.
        if (Plants(owner).Count == 0) Plant(owner, 0, Dice.Pick(Tables["FateItemData"]), Math.Min(LevelOf(owner, Tree), PlantLevels));
    }

    private void BeVisited(Player me)
    {
        if (!HasHome(me)) return;
        // VisitorNum holds today's visitors, so a friend who has already come is passed over.
        var awaited = World.Get<Friend>().Of(me).Where(Residents.IsResident).Except(Today(me).Array("VisitorNum").Select(id => id.AsText()));
        if (awaited.FirstOrDefault(id => HasHome(World.Look(id!)!)) is not { } guest) return;
        VisitFriend(World.Find(guest)!, me);
        // The helps go through the same entries as a player's, so their checks apply when they
        // run; a chest that is finished by then is refused.
        World.Agenda.Ask(guest, 10, "Home.ClearFriend", me.Id);
        if (Chests(me).Count > 0) World.Agenda.Ask(guest, 20, "Home.AccelerateFriend", me.Id, int.Parse(Chests(me).First().Key));
        if (Plants(me).Count > 0) World.Agenda.Ask(guest, 30, "Home.WaterFriendItem", me.Id, int.Parse(Plants(me).First().Key));
    }
}
