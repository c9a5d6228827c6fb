using System.Text.Json.Serialization;
using Engine;
using NorPlugin.Security;

/// <summary>Scripts that belong together, shipped encrypted. They run once in a Lua state, after those that they need.</summary>
public sealed class LuaAssembly : DataAsset
{
    private const string MainName = "LuaMain", Current = "CurrentAssembly";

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
        if (UResources.Load<LuaAssembly>(name) is { } assembly) return assembly.Loaded || assembly.Exec() ? assembly : null;
        Log.Error($"LuaAssembly [{name}] not found !");
        return null;
    }

    public bool Exec()
    {
        if (LuaApp.Ins.Init().Global is not { } global) return false;
        if (Loaded) return true;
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
        Loaded = true;
        LuaApp.OnDestroy += ClearAllLoad;
        Log.Info($"{this} Loaded !");
        return true;
    }

    /// <summary>Runs a script of the assembly. One that was downloaded must be signed.</summary>
    public bool DoFile(TextAsset text)
    {
        var script = DESUtil.DefaultDecrypt(text.Text);
        return text.IsShipped ? LuaApp.Ins.DoString(script, text.Name + ".lua", out _) : LuaApp.Ins.DoSigned(script, text.Name + ".lua", out _);
    }

    public void Unload()
    {
        if (!LuaApp.Ins.Inited || !CanUnload) return;
        LuaApp.Ins.Global![Namespace] = null;
        Loaded = false;
        Log.Info($"{this} Unloaded !");
    }

    /// <summary>The state that its scripts ran in is gone.</summary>
    public void ClearAllLoad()
    {
        Loaded = false;
        LuaApp.OnDestroy -= ClearAllLoad;
    }
}
