using System.Diagnostics;
using System.Runtime.InteropServices;
using KeraLua;
using State = KeraLua.Lua;

/// <summary>Ends scripts that don't end by themselves.</summary>
internal sealed partial class LuaRuntime
{
    private const int Instructions = 10_000;
    private const string TimeIsUp = "The script took too long and was ended";

    private static readonly LuaHookFunction WatchFunction = Look;

    // Lua's own way to raise an error, given to it as what runs after an instruction: so the error starts in native code
    // and no frame of this program lies in its way.
    private static readonly LuaHookFunction RaiseFunction = Marshal.GetDelegateForFunctionPointer<LuaHookFunction>(
        NativeLibrary.GetExport(NativeLibrary.Load("lua54", typeof(State).Assembly, null), "luaL_error"));

    private long deadline;
    private bool isOverdue;

    /// <summary>In seconds, for one call from the game with everything that it leads to.</summary>
    public static double TimeLimit { get; set; } = 2;

    /// <summary>Coroutines take it over from whoever makes them.</summary>
    private void Watch() => main.SetHook(WatchFunction, LuaHookMask.Count, Instructions);

    private void BeginTime()
    {
        if (depth == 0) deadline = Stopwatch.GetTimestamp() + (long)(TimeLimit * Stopwatch.Frequency);
    }

    private void EndTime()
    {
        if (depth > 0 || !isOverdue) return;
        isOverdue = false;
        Watch();
    }

    private static void Look(IntPtr state, IntPtr where)
    {
        var thread = State.FromIntPtr(state);
        var runtime = ((MainState)thread.MainThread).Runtime;
        if (Stopwatch.GetTimestamp() < runtime.deadline) return;
        runtime.isOverdue = true;
        // From now on every instruction fails, so that no script can catch the error and go on.
        thread.SetHook(RaiseFunction, LuaHookMask.Count, 1);
    }
}
