/*
 * Lets a Lua table act as a task condition. The constructor looks up the table's functions once
 * and keeps them, so a function put into the table later is not seen. Each override then calls its
 * stored function or falls back, mostly to the base class. A script's function replaces the base
 * behaviour and does not add to it.
 */
namespace GameClient;

using System.Collections;
using System.Globalization;

/// <summary>
/// A kind that a script supplies and registers with <see cref="TaskChecker.RegisterChecker"/>. Each function gets the table as its
/// first argument; where the table lacks one, the kind behaves as any other.
/// </summary>
public class LuaTaskChecker(LuaTable script) : TaskChecker
{
    private readonly LuaFunction? getEventEnums = script["get_EventEnums"] as LuaFunction;
    private readonly LuaFunction? getTaskProgress = script["get_TaskProgress"] as LuaFunction;
    private readonly LuaFunction? getProgressStr = script["get_ProgressStr"] as LuaFunction;
    private readonly LuaFunction? setTaskParam = script["SetTaskParam"] as LuaFunction;
    private readonly LuaFunction? isShow = script["IsShow"] as LuaFunction;
    private readonly LuaFunction? onEvent = script["OnEvent"] as LuaFunction;
    private readonly LuaFunction? onEnable = script["OnEnable"] as LuaFunction;
    private readonly LuaFunction? onDisable = script["OnDisable"] as LuaFunction;

    /// <summary>
    /// Runs the script on each read. Numbers may come as a Lua table or a .NET list; any other
    /// result, nil included, means no events.
    /// </summary>
    public override EventEnum[] EventEnums => getEventEnums?.Call(script) switch
    {
        LuaTable table => [.. table.Entries.Select(entry => (EventEnum)ToInt(entry.Value))],
        IList list => [.. list.Cast<object>().Select(type => (EventEnum)ToInt(type))],
        _ => [],
    };

    /// <summary>
    /// The one function a script must have; its absence shows only when progress is first read, not
    /// at construction.
    /// </summary>
    public override int TaskProgress => ToInt((getTaskProgress ?? throw new NotImplementedException("The script has no get_TaskProgress.")).Call(script));
    public override string ProgressStr => getProgressStr is null ? base.ProgressStr : getProgressStr.Call(script)?.ToString() ?? "";
    public override void SetTaskParam(string? paramStr) => setTaskParam?.Call(script, paramStr);
    /// <summary>
    /// Follows Lua's truth rule: nil and false hide the task, while 0 or an empty string shows it.
    /// </summary>
    public override bool IsShow(TaskInfo taskInfo) => isShow is null ? base.IsShow(taskInfo) : isShow.Call(script, taskInfo) is not (null or false);

    public override void OnEvent(EventEnum type, object?[] args)
    {
        if (onEvent is null) base.OnEvent(type, args);
        else onEvent.Call(script, type, args);
    }

    public override void OnEnable()
    {
        if (onEnable is null) base.OnEnable();
        else onEnable.Call(script);
    }

    public override void OnDisable()
    {
        if (onDisable is null) base.OnDisable();
        else onDisable.Call(script);
    }

    /// <summary>
    /// Null becomes 0, fractions round half to even (2.5 gives 2), and values beyond int throw.
    /// </summary>
    private static int ToInt(object? value) => Convert.ToInt32(value, CultureInfo.InvariantCulture);
}
