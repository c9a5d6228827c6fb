/// <summary>A value that lives in a Lua state. Once the state is closed it reads as empty and does nothing.</summary>
public class LuaReference
{
    private readonly LuaRuntime runtime;

    internal LuaReference(LuaRuntime runtime, int reference)
    {
        this.runtime = runtime;
        Reference = reference;
    }

    internal LuaRuntime Runtime => runtime;
    internal int Reference { get; }

    ~LuaReference() => runtime.Drop(Reference);
}

/// <summary>A table of a script. Whole numbers come out as <see cref="long"/>, others as <see cref="double"/>.</summary>
public sealed class LuaTable : LuaReference
{
    internal LuaTable(LuaRuntime runtime, int reference) : base(runtime, reference) { }

    /// <summary>By text or whole number; null where there is nothing.</summary>
    /// <exception cref="LuaException">When the table asks a function of the script and that fails.</exception>
    public object? this[object key]
    {
        get => Runtime.Get(this, key);
        set => Runtime.Set(this, key, value);
    }

    /// <summary>All entries, in no particular order.</summary>
    public IReadOnlyList<KeyValuePair<object, object?>> Entries => Runtime.Entries(this);

    public override string ToString() => $"table {Reference}";
}

public sealed class LuaFunction : LuaReference
{
    internal LuaFunction(LuaRuntime runtime, int reference) : base(runtime, reference) { }

    /// <summary>The first result, or null.</summary>
    /// <exception cref="LuaException">With the message of the script's error.</exception>
    public object? Call(params ReadOnlySpan<object?> arguments) => LuaRuntime.First(Runtime.Call(this, arguments));
}
