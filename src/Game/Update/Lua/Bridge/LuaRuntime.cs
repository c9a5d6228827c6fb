using System.Collections.Concurrent;
using System.Text;
using Engine;
using KeraLua;
using State = KeraLua.Lua;

/// <summary>
/// One Lua state and the way in and out of it. No error is ever raised from here: Lua would jump over the frames of this
/// program, which the runtime doesn't survive. Host functions answer what the Lua side has to raise, see <see cref="Prelude"/>.
/// </summary>
internal sealed partial class LuaRuntime : IDisposable
{
    private const int DeepestCall = 100;

    // The native side keeps pointers to them for as long as any state lives.
    private static readonly KeraLua.LuaFunction HostFunction = Host, CollectFunction = Collect;

    private sealed class MainState(LuaRuntime runtime) : State(LuaMemory.Function, runtime.memory.Handle)
    {
        public LuaRuntime Runtime => runtime;
    }

    private readonly LuaMemory memory = new();
    private readonly MainState main;
    private readonly ConcurrentQueue<int> dropped = new();
    private readonly int traceback;
    private int depth;
    private bool isClosing;

    public LuaRuntime()
    {
        main = new MainState(this) { Encoding = Encoding.UTF8 };
        main.OpenLibs();
        members = new LuaMembers(this);
        objects = new LuaObjects(main, CollectFunction);
        functions = [members.Index, members.Assign, members.Call, LuaMembers.Same, LuaMembers.Describe, PrintLine, Module];

        if (main.LoadString(Prelude, "=prelude") != LuaStatus.OK) throw new LuaException(TextOf(main, -1));
        main.PushCFunction(HostFunction);
        objects.PushMetaTable(main);
        main.PushString(LuaPatterns.Script);
        if (main.PCall(3, 4, 0) != LuaStatus.OK) throw new LuaException(TextOf(main, -1));
        traceback = main.Ref(LuaRegistry.Index);
        bind = (LuaFunction)Take(main, -1)!;
        set = (LuaFunction)Take(main, -2)!;
        get = (LuaFunction)Take(main, -3)!;
        main.SetTop(0);

        main.PushGlobalTable();
        Global = (LuaTable)Take(main, -1)!;
        main.SetTop(0);
        Watch();
    }

    public LuaTable Global { get; }
    public bool IsOpen => !isClosing;

    /// <summary>Whether no script of this state runs.</summary>
    public bool IsIdle => depth == 0;

    /// <summary>Gives a module's text to <c>require</c>, or null.</summary>
    public Func<string, string?>? FindModule { get; set; }

    /// <summary>Runs a text, never compiled code, and answers its results.</summary>
    public object?[] Run(string text, string name)
    {
        var top = main.GetTop();
        if (main.LoadBuffer(Encoding.UTF8.GetBytes(text), "=" + name, "t") == LuaStatus.OK) return Finish(top, 0);
        var problem = TextOf(main, -1);
        main.SetTop(top);
        throw new LuaException(problem);
    }

    public object?[] Call(LuaFunction function, ReadOnlySpan<object?> arguments)
    {
        if (isClosing) return [];
        var top = main.GetTop();
        if (depth > DeepestCall || !main.CheckStack(arguments.Length + 20)) throw new LuaException("The game and its scripts call each other without end");
        Push(main, function);
        foreach (var argument in arguments) Push(main, argument);
        return Finish(top, arguments.Length);
    }

    /// <summary>Calls what lies on the stack. Everything that runs Lua code comes through here.</summary>
    private object?[] Finish(int top, int arguments)
    {
        main.RawGetInteger(LuaRegistry.Index, traceback);
        main.Insert(top + 1);
        BeginTime();
        depth++;
        try
        {
            memory.IsLimited = true;
            var status = main.PCall(arguments, -1, top + 1);
            memory.IsLimited = false;
            if (status != LuaStatus.OK) throw Failure(top);
            var results = new object?[main.GetTop() - top - 1];
            for (int i = 0; i < results.Length; i++) results[i] = Take(main, top + 2 + i);
            return results;
        }
        finally
        {
            main.SetTop(top);
            depth--;
            EndTime();
            // A script may have ended the session that it runs in.
            if (isClosing && depth == 0) Dispose();
        }
    }

    private LuaException Failure(int top)
    {
        var failure = new LuaException(isOverdue ? TimeIsUp : TextOf(main, -1), isOverdue);
        main.SetTop(top);
        // Lua doesn't look for garbage when it has no room for a long text, so the next script would fail as well.
        if (memory.IsTight) main.GarbageCollector(LuaGC.Collect, 0);
        return failure;
    }

    private static string TextOf(State state, int index) =>
        state.Type(index) is LuaType.String or LuaType.Number ? state.ToString(index, false) : $"an error that is a {state.TypeName(index)}";

    /// <summary>Waits until no script of this state runs any more.</summary>
    public void Dispose()
    {
        isClosing = true;
        if (depth > 0) return;
        main.Close();
        memory.Release();
    }

    /// <summary>Lets go of what the game has forgotten.</summary>
    public void Sweep()
    {
        while (!isClosing && dropped.TryDequeue(out var reference)) main.Unref(LuaRegistry.Index, reference);
    }

    /// <summary>May come from any thread.</summary>
    internal void Drop(int reference) => dropped.Enqueue(reference);
}

/// <summary>What went wrong in a script.</summary>
public sealed class LuaException(string message, bool isOverdue = false) : Exception(message)
{
    /// <summary>Whether it was ended because it took too long.</summary>
    public bool IsOverdue => isOverdue;
}
