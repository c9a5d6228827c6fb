namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>
/// A module of the game server. Every public method that takes a <see cref="Player"/> first is a route:
/// the request "Bag"/"Sell" calls <c>Sell</c> of the class <c>Bag</c> with the request's arguments,
/// and gets back the returned values. A class may end in "Module" where its plain name is taken.
/// A module keeps nothing in fields that must last or be undone: that belongs into records.
/// </summary>
internal abstract class Module
{
    public World World { get; set; } = null!;

    protected Tables Tables => World.Tables;
    protected Row Misc => World.Tables.Misc;
    protected Random Dice => World.Dice;

    /// <summary>Unix seconds.</summary>
    protected long Now => World.Now;

    /// <summary>Brings a player's state up to date, before the snapshot is made of it.</summary>
    public virtual void OnLogin(Player me) { }

    /// <summary>Adds to the login snapshot what doesn't lie in <see cref="Player.State"/> as the client reads it.</summary>
    public virtual void AddToSnapshot(Player me, JsonObject snapshot) { }

    /// <summary>Adds what others see of a player, and his scores. Runs at every commit that touches him: keep it quick, and change nothing.</summary>
    public virtual void AddToCard(Player me, Card card) { }

    /// <summary>Gives a resident, or an account that begins at a level, what a player of that level has. He has his heroes by now.</summary>
    public virtual void Furnish(Player me) { }

    /// <summary>Once for a world, when all residents are furnished: sets up what they share.</summary>
    public virtual void Populate() { }

    /// <summary>Names what happens again and again. Runs whenever the world is opened.</summary>
    public virtual void Plan(Agenda agenda) { }

    /// <summary>How far a player is in a kind of condition that this module can judge from its own state; null for other kinds.</summary>
    public virtual long? Measure(Player me, string kind, string parameter) => null;
}

/// <summary>A module that hears of something which another one raises, within the same transaction.</summary>
internal interface IHears<in TNews>
{
    void Hear(TNews news);
}

/// <summary>A line for everybody's ticker.</summary>
internal sealed record Announcement(string Text)
{
    public static Announcement About(Player player, string deed) => new($"<color=#FFD700>{player.Name}</color> {deed}");
}

/// <summary>The route is refused until the player has this function of the table "SystemFunc".</summary>
[AttributeUsage(AttributeTargets.Method)]
internal sealed class NeedsAttribute(string function) : Attribute
{
    public string Function => function;
}
