using Engine;

/// <summary>The one host of all scripts. Its state is made by whoever needs it first and closed at logout.</summary>
[ClosedToScripts]
public sealed partial class LuaApp
{
    private static LuaApp? ins;

    public static LuaApp Ins => ins ??= new LuaApp();

    /// <summary>A state has been made, or closed.</summary>
    public static event Action? OnCreate, OnDestroy;

    internal LuaRuntime? lua { get; private set; }

    public bool Inited => lua is not null;

    /// <summary>What scripts see by name; null while there is no state.</summary>
    public LuaTable? Global => lua?.Global;

    /// <summary>On a device that the Lua library wasn't made for there is no state, and the game goes on without scripts.</summary>
    public LuaApp Init()
    {
        if (lua is not null) return this;
        try
        {
            lua = new LuaRuntime { FindModule = ReadLuaFileContent };
        }
        catch (Exception e) when (e is DllNotFoundException or TypeInitializationException)
        {
            Log.Warning($"This device runs no scripts: {e.GetBaseException().Message}");
            return this;
        }
        AddFunctions(lua);
        LuaAssembly.LoadMain();
        OnCreate?.Invoke();
        return this;
    }

    public LuaApp Destroy()
    {
        LuaComponent.DestroyAll();
        HotFix.Clear();
        if (lua is null) return this;
        lua.Dispose();
        lua = null;
        OnDestroy?.Invoke();
        return this;
    }

    public LuaApp Reset()
    {
        if (Inited) Destroy();
        return Init();
    }

    /// <summary>Once a frame.</summary>
    public void Tick() => lua?.Sweep();

    public object? DoFile(string file) => DoFile(file, out var ret) ? ret : null;

    /// <summary>Runs a script file; whether that went well, and its first result.</summary>
    public bool DoFile(string file, out object? ret)
    {
        if (ReadLuaFileContent(file) is { } text) return DoString(text, file, out ret);
        Log.Error($"Lua dofile: {file} can not be loaded!");
        ret = null;
        return false;
    }

    public object? DoString(string content, string name) => DoString(content, name, out var ret) ? ret : null;

    /// <summary>Runs a text as it is. One that comes from outside goes to <see cref="DoSigned"/>.</summary>
    public bool DoString(string content, string name, out object? ret)
    {
        ret = null;
        try
        {
            ret = LuaRuntime.First((lua ?? throw new InvalidOperationException("There is no Lua state")).Run(content, name));
            return true;
        }
        catch (Exception e)
        {
            Log.Exception(e, name);
            return false;
        }
    }

    /// <summary>Runs a script of the backend or the server, if its maker has signed it.</summary>
    public bool DoSigned(string content, string name, out object? ret)
    {
        ret = null;
        return ScriptSignature.Check(content, name) && DoString(content, name, out ret);
    }

    /// <summary>The text of a script file, or null. A downloaded one must be signed.</summary>
    public static string? ReadLuaFileContent(string path)
    {
        path = path.StartsWith('/') ? path[1..] : path;
        path = path.EndsWith(".lua", StringComparison.Ordinal) ? path[..^4] : path;
        return UResources.Load<TextAsset>(path) is { } file && (file.IsShipped || ScriptSignature.Check(file.Text, path)) ? file.Text : null;
    }

    /// <summary>How many scripted sequences are running.</summary>
    public int GetCoroutinesCount()
    {
        try
        {
            return Global?["AppMain"] is LuaTable main && main["GetCoroutinesCount"] is LuaFunction count && count.Call(main) is long running
                ? (int)running
                : 0;
        }
        catch (LuaException e)
        {
            Log.Exception(e);
            return 0;
        }
    }
}
