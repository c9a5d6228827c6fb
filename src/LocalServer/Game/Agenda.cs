namespace LocalServer.Game;

using System.Reflection;
using System.Text.Json;
using System.Text.Json.Nodes;
using LocalServer.Records;

/// <summary>
/// What is to happen later. Appointments are records: they are made and undone with their transaction and outlast the program. Those that are due
/// are kept in their order, each once, in a transaction of its own in which <see cref="World.Now"/> is the time it was due.
/// </summary>
internal sealed class Agenda
{
    private const string Kind = "Appointment";

    /// <param name="What">A module's method, or with a <paramref name="Caller"/> the route that he calls.</param>
    private sealed record Appointment(long Time, string What, JsonArray Arguments, string? Caller = null);

    private sealed class Counter
    {
        public long Last { get; set; }
    }

    private sealed record Routine(int Seconds, Action<Player> Act, Dictionary<string, long> Next);

    private readonly World world;
    private readonly Dictionary<string, long> times = [];
    private readonly Dictionary<string, Func<long, long>> repeating = [];
    private readonly List<Routine> habits = [];

    public Agenda(World world, Store store)
    {
        this.world = world;
        Note(store.ReadAll(Kind).Select(stored => new Change(Kind, stored.Id, stored.Json)));
    }

    /// <param name="what">A named method of a module, no lambda. It can't be called off: let it see whether it is still wanted.</param>
    public void At(long time, Action what) => Add(time, what);
    public void At<T>(long time, Action<T> what, T argument) => Add(time, what, argument);
    public void At<T1, T2>(long time, Action<T1, T2> what, T1 first, T2 second) => Add(time, what, first, second);

    /// <summary>Lets a resident call a route in a while, as his client would. Does nothing for a real player, or in a world without habits.</summary>
    public void Ask(string resident, int inSeconds, string route, params JsonNode?[] arguments)
    {
        if (!world.Catalogue.Routes.ContainsKey(route)) throw new ArgumentException($"There is no route {route}.");
        if (world.HasHabits && Residents.IsResident(resident))
            Add(new Appointment(world.Now + inSeconds, route, [.. arguments.Select(a => a?.DeepClone())], resident));
    }

    /// <summary>For <see cref="Module.Plan"/>: every day at an hour of the game's clock, also for the days on which nobody played.</summary>
    public void Daily(int hour, Action what) => Repeat(after => Calendar.Next(after, hour), what);

    /// <summary>For <see cref="Module.Plan"/>: again and again.</summary>
    /// <param name="next">The first time after a given one.</param>
    public void Repeat(Func<long, long> next, Action what)
    {
        var name = NameOf(what);
        repeating[name] = next;
        if (!times.ContainsKey(name)) world.Records.Put(Kind, name, new Appointment(next(world.Now), name, []));
    }

    /// <summary>For <see cref="Module.Plan"/>: what residents do around each connected player, about every so many seconds. It is never made up for.</summary>
    public void Habit(int seconds, Action<Player> what) => habits.Add(new Routine(seconds, what, []));

    /// <summary>Takes in what a commit has changed.</summary>
    public void Note(IEnumerable<Change> changes)
    {
        foreach (var (_, id, json) in changes.Where(change => change.Kind == Kind))
            if (json is null) times.Remove(id);
            else times[id] = JsonSerializer.Deserialize<Appointment>(json, Transaction.Format)!.Time;
    }

    public void KeepAppointments(long now)
    {
        while (FirstDue(now) is var (id, time))
        {
            var isKept = world.Try(id, time, () => CarryOut(Strike(id)));
            // One that is refused or fails is over as well, or nothing after it would ever happen.
            if (!isKept && !world.Try(id, time, () => Strike(id))) return;
        }
    }

    public void KeepHabits(long now)
    {
        foreach (var habit in habits)
            foreach (var player in world.Online)
            {
                var isKnown = habit.Next.TryGetValue(player, out var due);
                if (isKnown && due > now) continue;
                world.DrawFor("Habit " + habit.Act.Method.DeclaringType!.FullName);
                habit.Next[player] = now + Math.Max(1, world.Dice.Next(habit.Seconds / 2, habit.Seconds * 3 / 2 + 1));
                if (isKnown) world.Try(habit.Act.Method.Name, now, () => habit.Act(world.Find(player)!));
            }
    }

    private (string Id, long Time)? FirstDue(long now)
    {
        (string Id, long Time)? first = null;
        foreach (var (id, time) in times)
            if (time <= now && (first is not var (firstId, firstTime) || time < firstTime || time == firstTime && string.CompareOrdinal(id, firstId) < 0))
                first = (id, time);
        return first;
    }

    private Appointment Strike(string id)
    {
        var appointment = world.Records.Find<Appointment>(Kind, id, forChange: true)!;
        var next = repeating.GetValueOrDefault(id)?.Invoke(appointment.Time);
        world.Records.Put(Kind, id, next is { } time ? appointment with { Time = Math.Max(time, appointment.Time + 1) } : null);
        return appointment;
    }

    private void CarryOut(Appointment appointment)
    {
        world.DrawFor("Agenda " + appointment.What);
        if (appointment.Caller is { } caller)
        {
            world.Catalogue.Routes[appointment.What].Call(world.Find(caller)!, appointment.Arguments);
            return;
        }
        var name = appointment.What.Split('.');
        var module = world.Catalogue.Modules.First(type => type.Name == name[0]);
        var method = module.GetMethod(name[1], BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            ?? throw new MissingMethodException(appointment.What);
        object?[] values = [.. method.GetParameters().Select((p, i) => appointment.Arguments[i].Deserialize(p.ParameterType, Transaction.Format))];
        method.Invoke(world.Get(module), BindingFlags.DoNotWrapExceptions, null, values, null);
    }

    private void Add(long time, Delegate what, params object?[] arguments) =>
        Add(new Appointment(Math.Max(time, world.Now), NameOf(what), [.. arguments.Select(a => JsonSerializer.SerializeToNode(a, Transaction.Format))]));

    // Ids sort as they were made, which decides between appointments of the same second.
    private void Add(Appointment appointment) => world.Records.Put(Kind, $"{++world.Change<Counter>().Last:D12}", appointment);

    private static string NameOf(Delegate what) => what.Target is Module module && !what.Method.Name.Contains('<')
        ? $"{module.GetType().Name}.{what.Method.Name}"
        : throw new ArgumentException("An appointment is stored by name, so it needs a named method of a module that isn't static.");
}
