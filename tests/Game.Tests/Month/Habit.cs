namespace Tests.Month;

/// <summary>Something that the player of the month does at his visits. Each class that derives from this is one of his habits; there is no list.</summary>
public abstract class Habit
{
    /// <summary>The parts of a visit, in their order.</summary>
    public enum Stage { Collect, Spend, Grow, Campaign, Compete, Claim }

    public abstract Stage When { get; }

    /// <summary>The function of SystemFunc.csv that must be open.</summary>
    public virtual string? Function => null;

    /// <summary>He comes back to it within a visit as long as he gets on in the campaign. Other habits have one turn, as soon as they are open.</summary>
    public virtual bool Repeats => false;

    /// <summary>Begins on the main screen with the idle fight behind it, and may end anywhere.</summary>
    public abstract void Play(Visit visit);

    /// <summary>What a new login must find as the client believes it now. Bag, heroes, equipment and means are compared anyway.</summary>
    public virtual IEnumerable<string> Beliefs() => [];

    public string Name => GetType().Name.Replace(nameof(Habit), "", StringComparison.Ordinal);

    public static List<Habit> All() =>
    [
        .. typeof(Habit).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Habit)) && !type.IsAbstract)
            .Select(type => (Habit)Activator.CreateInstance(type)!).OrderBy(habit => habit.When).ThenBy(habit => habit.Name, StringComparer.Ordinal),
    ];
}
