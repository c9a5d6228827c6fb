namespace LocalServer.Game;

using System.Data.Common;
using System.Text.Json;
using System.Text.Json.Nodes;
using LocalServer.Backend;
using LocalServer.Records;

/// <summary>One game server of the list: its players and everything they share. Transactions run one at a time.</summary>
internal sealed partial class World : IDisposable
{
    private const int Failed = 2001;

    private readonly Store store;
    private readonly string file;
    private readonly ServerOptions options;
    private readonly Accounts accounts;
    private readonly Dictionary<Type, Module> modules = [];

    /// <summary>What is to be done when the transaction is committed: before the answer leaves, and after it.</summary>
    private readonly List<Action> beforeAnswer = [], afterAnswer = [];
    private readonly Dictionary<string, Random> diceByPurpose = [];
    private readonly int seed;
    private Transaction? transaction;
    private Population population;

    public World(int number, string file, Tables tables, ServerOptions options, Accounts accounts)
    {
        Number = number;
        this.file = file;
        Tables = tables;
        this.options = options;
        this.accounts = accounts;
        seed = options.Seed ?? Random.Shared.Next();
        DrawFor("");
        Modules = [.. Catalogue.Modules.Select(type => modules[type] = (Module)Activator.CreateInstance(type)!)];
        foreach (var module in Modules)
            module.World = this;
        store = new Store(file);
        try
        {
            Agenda = new Agenda(this, store);
            NoteCards(store.ReadAll(CardKind).Select(card => new Change(CardKind, card.Id, card.Json)));
        }
        catch (Exception e) when (e is DbException or JsonException)
        {
            store.Dispose();
            throw StateFault.Of(file, e);
        }
    }

    /// <summary>The server's number in the list.</summary>
    public int Number { get; }

    public Tables Tables { get; }
    public Random Dice { get; private set; } = null!;
    public Agenda Agenda { get; }
    public IReadOnlyList<Module> Modules { get; }
    public Catalogue Catalogue => options.Catalogue;

    /// <summary>Whether residents do anything by themselves.</summary>
    public bool HasHabits => population == Population.Lively;

    /// <summary>Unix seconds. Time stands still during a transaction.</summary>
    public long Now { get; private set; }

    /// <summary>When the world began; seasons and rounds count from here.</summary>
    public long Founded => Read<Founding>()?.Time ?? Now;

    public DateOnly Date => DateOnly.FromDateTime(Calendar.Local(Now));

    /// <summary>The number of the game day, which begins at an hour of its own.</summary>
    public int Today => Calendar.DayOf(Now, Tables.Misc.Int("DaytimeLine"));

    /// <summary>When the date began.</summary>
    public long Midnight => Calendar.Midnight(Now);

    public Transaction Records => transaction ?? throw new InvalidOperationException("Records can be reached only during a transaction.");

    private long Clock => options.Clock.GetUtcNow().ToUnixTimeSeconds();

    public string[] ForbiddenWords => options.ForbiddenWords.Split([',', '\n'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    public bool IsMuted(string player) => accounts.ById(player) is { MuteReason.Length: > 0 };

    /// <summary>Another module, for its internal methods.</summary>
    public T Get<T>() where T : Module => (T)modules[typeof(T)];
    public Module Get(Type module) => modules[module];

    /// <summary>Tells every module that <see cref="IHears{TNews}"/> it.</summary>
    public void Raise<TNews>(TNews news)
    {
        foreach (var listener in Modules.OfType<IHears<TNews>>())
            listener.Hear(news);
    }

    public void Log(string line) => options.Log?.Invoke(line);

    /// <summary>A record for changing, made when it isn't there. A world's only record of its type needs no id.</summary>
    public T Change<T>(string id = "") where T : class, new() => Records.Find<T>(Transaction.KindOf(typeof(T)), id, forChange: true) ?? Put(id, new T());

    /// <summary>A record for reading: what is done to it isn't kept, unless it is also taken for changing.</summary>
    public T? Read<T>(string id = "") where T : class => Records.Find<T>(Transaction.KindOf(typeof(T)), id, forChange: false);

    public List<T> ReadAll<T>() where T : class => Records.All<T>(Transaction.KindOf(typeof(T)));

    public T Put<T>(string id, T record) where T : class
    {
        Records.Put(Transaction.KindOf(typeof(T)), id, record);
        return record;
    }

    public void Remove<T>(string id = "") where T : class => Records.Put(Transaction.KindOf(typeof(T)), id, null);

    /// <summary>
    /// Takes up the dice of a route, an appointment, a habit or a step of setting up. Each has its own, so that with one seed a feature draws
    /// the same whatever the others have drawn.
    /// </summary>
    public void DrawFor(string purpose)
    {
        if (!diceByPurpose.TryGetValue(purpose, out var dice))
            diceByPurpose[purpose] = dice = new Random(purpose.Aggregate(seed, (hash, letter) => unchecked(hash * 31 + letter)));
        Dice = dice;
    }

    /// <summary>1, 2, 3 and so on, for each name.</summary>
    public int NextNumber(string name) => ++Change<Sequence>(name).Last;

    /// <summary>Makes the world ready for players. What is there from an earlier time stays.</summary>
    public void Open(Population wanted)
    {
        population = wanted;
        SetUp("Founding", () => { });
        if (population != Population.None)
        {
            SetUp(nameof(Residents), () => Residents.MoveIn(this));
            foreach (var module in Modules)
                SetUp(module.GetType().Name, module.Populate);
        }
        foreach (var module in Modules)
            Try(module.GetType().Name + ".Plan", Clock, () => module.Plan(Agenda));
    }

    /// <summary>Carries a request out and returns its result array. Either all its changes and pushes are kept or none.</summary>
    public JsonArray Call(string player, string name, JsonArray arguments)
    {
        CatchUp();
        JsonArray values = [];
        var refusal = Run(name, Clock, () =>
        {
            if (!Catalogue.Routes.TryGetValue(name, out var route))
            {
                options.Error?.Invoke($"No route serves {Printable(name)}");
                throw new Refusal("功能暂未开放");
            }
            DrawFor(name);
            values = route.Call(Enter(player), arguments);
            if (values.Parent is not null) values = values.Copy();
        });
        return refusal?.ToResult() ?? [0, values];
    }

    /// <summary>The answer to the last request has left; what was to follow it follows.</summary>
    public void FinishAnswer() => DoAll(afterAnswer);

    /// <summary>A transaction that no request causes. False when it was refused or failed.</summary>
    public bool Try(string name, long time, Action work)
    {
        var refusal = Run(name, time, work);
        FinishAnswer();
        return refusal is null;
    }

    public bool Try(string name, Action work) => Try(name, Clock, work);

    /// <summary>A second has passed.</summary>
    public void Tick()
    {
        if (online.Count == 0) return;
        CatchUp();
        if (HasHabits) Agenda.KeepHabits(Clock);
    }

    public void CatchUp() => Agenda.KeepAppointments(Clock);

    public void Dispose() => store.Dispose();

    private Refusal? Run(string name, long time, Action work)
    {
        transaction = new Transaction(store);
        Now = time;
        FramesOfAnswer = [];
        try
        {
            work();
            WriteCards();
            var changes = transaction.Commit();
            NoteCards(changes);
            Agenda.Note(changes);
            DoAll(beforeAnswer);
            return null;
        }
        catch (Exception e)
        {
            beforeAnswer.Clear();
            afterAnswer.Clear();
            if (e is Refusal refusal) return refusal;
            options.Error?.Invoke($"{name} failed: {e}");
            if (e is DbException) return new Refusal(StateFault.Of(file, e).Message, Reaction.Notify, Failed);
            return new Refusal("服务器发生错误，请稍后再试！", code: Failed);
        }
        finally
        {
            transaction = null;
            players.Clear();
        }
    }

    /// <summary>A step that a world takes once. One that fails is tried again at the next start.</summary>
    private void SetUp(string step, Action work)
    {
        var refusal = Run($"Setting up {step}", Clock, () =>
        {
            if ((Read<Founding>() ?? Put("", new Founding(Now, []))).Steps.Contains(step)) return;
            DrawFor(step);
            work();
            var founding = Read<Founding>()!;
            Put("", founding with { Steps = [.. founding.Steps, step] });
        });
        if (refusal is { Code: not Failed }) options.Error?.Invoke($"Setting up {step} was refused: {refusal}");
        FinishAnswer();
    }

    private static void DoAll(List<Action> actions)
    {
        foreach (var action in actions)
            action();
        actions.Clear();
    }

    private static string Printable(string name) => new([.. name.Take(60).Where(c => !char.IsControl(c))]);

    private sealed record Founding(long Time, string[] Steps);

    private sealed class Sequence
    {
        public int Last { get; set; }
    }
}
