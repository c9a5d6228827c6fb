namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;

/// <summary>
/// A condition that watches the game through its events and tells its owner when a goal is reached. A kind gives its
/// progress and the events that can change it.
/// </summary>
public abstract class TaskChecker
{
    // Kinds that scripts add; they win over the built-in ones until logout.
    private static Dictionary<string, Func<TaskChecker?>>? checkerMap;

    private bool enabled;
    private int goal;

    public event Action? OnTaskComplete, OnTaskFail;

    public ITaskStat TaskStat { get; private set; } = new NullTaskStat();
    public bool Completed { get; private set; }

    /// <summary>Switching on checks at once, so a goal that is met already completes.</summary>
    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value) return;
            enabled = value;
            if (value)
            {
                OnEnable();
                Check();
            }
            else OnDisable();
        }
    }

    /// <summary>Takes the kind's parameter as configured, perhaps empty.</summary>
    public virtual void SetTaskParam(string? paramStr) { }

    public virtual void OnInitTaskInfo(TaskInfo info, JObject json) { }
    public abstract int TaskProgress { get; }
    public virtual int TaskGoal { get => goal; set => goal = value; }
    public virtual string ProgressStr => $"{Math.Min(TaskProgress, TaskGoal)}/{TaskGoal}";

    /// <summary>The function that the kind is about: its tasks are listed only while that is open.</summary>
    public virtual string? FuncName => null;

    public virtual bool IsShow(TaskInfo taskInfo) =>
        taskInfo.State is TaskState.Doing or TaskState.Completed && (FuncName is null || Client.FuncMgr.GetFunc(FuncName) is { Unlocked: true });

    /// <summary>The events that can change the progress.</summary>
    public virtual EventEnum[] EventEnums => [];

    public virtual void SetAsCompleted()
    {
        Completed = true;
        Enabled = false;
        OnTaskComplete?.Invoke();
    }

    public virtual bool Check()
    {
        if (TaskProgress < TaskGoal)
        {
            if (Completed)
            {
                Completed = false;
                OnTaskFail?.Invoke();
            }
        }
        else if (!Completed) SetAsCompleted();
        return Completed;
    }

    public virtual void OnEvent(EventEnum type, object?[] args) => Check();

    public virtual void OnEnable()
    {
        foreach (var type in EventEnums) Client.EventMgr.AddListener(type, OnEvent);
    }

    public virtual void OnDisable()
    {
        foreach (var type in EventEnums) Client.EventMgr.RemoveListener(type, OnEvent);
    }

    public void SetStat(string key, long value) => TaskStat.SetStat(key, value);
    public long? GetStat(string key) => TaskStat.GetStat(key);

    /// <summary>A counter as int or long, 0 when there is none. What doesn't fit an int reads as the largest.</summary>
    public T GetStat<T>(string key) where T : struct, System.Numerics.IBinaryInteger<T> => T.CreateSaturating(GetStat(key) ?? 0);

    /// <summary>A parameter that is a number. Anything else is a mistake in the table, and raises.</summary>
    protected static int Number(string? paramStr) => int.Parse(paramStr ?? "", CultureInfo.InvariantCulture);

    /// <summary>A parameter of several numbers.</summary>
    protected static int[] Numbers(string? paramStr, int count, char separator = '|')
    {
        var parts = (paramStr ?? "").Split(separator);
        if (parts.Length < count) throw new FormatException($"Expected {count} numbers with '{separator}' between them, not \"{paramStr}\"");
        return Array.ConvertAll(parts[..count], Number);
    }

    /// <summary>Makes a condition by the name of its kind; one that is never met stands in for an unknown kind.</summary>
    public static TaskChecker CreateChecker(string? taskCheckerName, string? paramStr, int goal, ITaskStat? taskstat)
    {
        var checker = checkerMap is not null && checkerMap.TryGetValue(taskCheckerName ?? "", out var make) ? make() : BuiltIn(taskCheckerName);
        if (checker is null)
        {
            Log.Warning($"TaskChecker {taskCheckerName} not found!");
            checker = new NullTaskChecker();
        }
        return checker.SetUp(paramStr, goal, taskstat);
    }

    public static T CreateChecker<T>(string? paramStr, int goal, ITaskStat? taskstat) where T : TaskChecker, new() =>
        (T)new T().SetUp(paramStr, goal, taskstat);

    public static TaskChecker CreateDefaultChecker() => new DefaultTaskChecker();

    private static TaskChecker? BuiltIn(string? name)
    {
        if (string.IsNullOrEmpty(name) || !name.All(c => char.IsAsciiLetterOrDigit(c) || c == '_')) return null;
        var type = typeof(TaskChecker).Assembly.GetType($"GameClient.{name}Checker");
        if (type is not { IsAbstract: false } || !type.IsSubclassOf(typeof(TaskChecker))) return null;
        return (TaskChecker?)type.GetConstructor([])?.Invoke(null);
    }

    private TaskChecker SetUp(string? paramStr, int goal, ITaskStat? taskstat)
    {
        SetTaskParam(paramStr);
        TaskGoal = goal;
        TaskStat = taskstat ?? new NullTaskStat();
        return this;
    }

    public static void RegisterChecker(string name, Func<TaskChecker?> factory) => (checkerMap ??= [])[name] = factory;

    /// <summary>Registers a class under its name without "Checker".</summary>
    public static void RegisterCheckerClass<T>() where T : TaskChecker, new() =>
        RegisterChecker(typeof(T).Name.Replace("Checker", ""), static () => new T());

    public static void ClearRegistedChecker() => checkerMap?.Clear();
}

/// <summary>A kind whose tasks stay out of the lists, and have no red dot.</summary>
public interface INotShowInTaskList;

/// <summary>A kind whose tasks stay out of the lists, since they are shown in another way, but have their red dot.</summary>
public interface INotShowInTaskListButShowRedPoint;
