using System.Security.Cryptography;
using System.Text.Json.Serialization;
using Engine;
using NorPlugin.Security;

/// <summary>Scripts that belong together, shipped encrypted. They run once in a Lua state, after those that they need.</summary>
public sealed class LuaAssembly : DataAsset
{
    private const string MainName = "LuaMain", Current = "CurrentAssembly";

    /// <summary>As they were loaded last. A downloaded asset would be another object each time.</summary>
    private static Dictionary<string, LuaAssembly>? known;

    private bool isRunning;

    /// <summary>The global that the scripts fill; with one, the assembly can be unloaded.</summary>
    public string Namespace = "";

    public List<string> DependList = [], FilePaths = [];

    /// <summary>In running order; a missing one is null until the assembly runs.</summary>
    [JsonIgnore] public List<TextAsset?> Files = [];

    [JsonIgnore] public bool Loaded { get; private set; }
    public bool IsMain => Name == MainName;
    public bool CanUnload => Loaded && Namespace.Length > 0;

    protected override void OnLoaded() => Files = FilePaths.ConvertAll(UResources.Load<TextAsset>);

    public static LuaAssembly? LoadMain() => Load(MainName);

    /// <summary>The assembly once all its files have run, or null.</summary>
    public static LuaAssembly? Load(string name)
    {
        known ??= [];
        if (!known.TryGetValue(name, out var assembly) || !(assembly.Loaded || assembly.isRunning))
        {
            if (UResources.Load<LuaAssembly>(name) is not { } found)
            {
                Log.Error($"LuaAssembly [{name}] not found !");
                return null;
            }
            known[name] = assembly = found;
        }
        return assembly.Loaded || assembly.Exec() ? assembly : null;
    }

    public bool Exec()
    {
        if (LuaApp.Ins.Init().Global is not { } global) return false;
        if (Loaded) return true;
        if (isRunning)
        {
            Log.Error($"{this} needs itself");
            return false;
        }
        isRunning = true;
        try
        {
            Loaded = Run(global);
        }
        finally
        {
            isRunning = false;
        }
        if (!Loaded) return false;
        LuaApp.OnDestroy += ClearAllLoad;
        Log.Info($"{this} Loaded !");
        return true;
    }

    private bool Run(LuaTable global)
    {
        Files.RemoveAll(file => file is null);
        if (!DependList.TrueForAll(name => Load(name) is not null)) return false;
        var before = global[Current];
        global[Current] = Name;
        foreach (var file in Files)
        {
            if (DoFile(file!)) continue;
            Log.Error($"{this} [{file!.Name}] Load Error !");
            return false;
        }
        global[Current] = before;
        return true;
    }

    /// <summary>Runs a script of the assembly. One that was downloaded must be signed.</summary>
    public bool DoFile(TextAsset text)
    {
        string script;
        try
        {
            script = DESUtil.DefaultDecrypt(text.Text);
        }
        catch (Exception e) when (e is FormatException or CryptographicException)
        {
            Log.Exception(e, text.Name);
            return false;
        }
        return text.IsShipped ? LuaApp.Ins.DoString(script, text.Name + ".lua", out _) : LuaApp.Ins.DoSigned(script, text.Name + ".lua", out _);
    }

    public void Unload()
    {
        if (!LuaApp.Ins.Inited || !CanUnload) return;
        LuaApp.Ins.Global![Namespace] = null;
        ClearAllLoad();
        Log.Info($"{this} Unloaded !");
    }

    /// <summary>The state that its scripts ran in is gone.</summary>
    public void ClearAllLoad()
    {
        Loaded = false;
        LuaApp.OnDestroy -= ClearAllLoad;
    }
}
