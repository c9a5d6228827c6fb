namespace GameClient;

using System.Globalization;
using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Http;
using NorPlugin.Security;

/// <summary>
/// Keeps the hot fixes: scripts that the backend hands out by number. They are kept on the device, and all of them run
/// whenever the backend has said which ones are still right.
/// </summary>
[ClosedToScripts]
public class ModLua : ClientModule
{
    private const int LuaVersion = 7;
    private const string MainFile = "LuaScript/Main.lua", ReleaseFunction = "ReleaseHotfix";

    private readonly Dictionary<int, LuaInfo> luaDict = [];

    /// <summary>The main script has run in this Lua state.</summary>
    [State] private bool hotfixed;

    public LuaInfo? this[int id] => luaDict.GetValueOrDefault(id);

    /// <summary>The same for every account and server.</summary>
    private static string CacheDir => Path.Combine(Storage.DataFolder, "Lua");
    private static string IndexFile => Path.Combine(CacheDir, "Index");

    /// <summary>Starts the scripts and returns; the hot fixes follow with the backend's answer.</summary>
    public void DoHotFix()
    {
        if (!hotfixed)
        {
            if (LuaApp.Ins.Init().Global is not { } global) return;
            global["LuaVersion"] = LuaVersion;
            LuaApp.Ins.DoFile(MainFile);
            hotfixed = true;
        }
        InitCacheLua();
        QueryLua();
    }

    public void InitCacheLua()
    {
        if (!File.Exists(IndexFile)) return;
        try
        {
            foreach (var script in JObject.Parse(DESFileUtil.DefaultRead(IndexFile)) ?? throw new InvalidDataException("It holds no JSON object"))
                AddLua(NumberOf(script), script.OptString());
        }
        catch (Exception e)
        {
            Log.Exception(e);
            Log.Error("Load local lua index failed! Clear all local cache.");
            CacheFile.Try(() => Directory.Delete(CacheDir, recursive: true));
        }
    }

    private static int NumberOf(JToken script) => int.Parse(script.Name!, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture);

    public void QueryLua()
    {
        var held = new JObject();
        foreach (var (id, info) in luaDict) held[id] = info.MD5;
        var config = Client.Config;
        var form = new WebForm();
        form.AddField("access", config.Channel);
        form.AddField("osID", config.Platform);
        form.AddField("vID", config.VersionCode);
        form.AddField("data", held.ToString());
        Note($"DoHotfixGate URL={config.HotfixURL} osID={config.Platform} access={config.Channel} vID={config.VersionCode} data={held}");
        HttpManager.SimplePost(config.HotfixURL, form, (error, www) =>
        {
            if (!string.IsNullOrEmpty(error)) return;
            Note("DoHotfixGate Result=" + www.Text);
            UpdateLuaList(JObject.OptParse(www.Text));
            foreach (var info in luaDict.Values.ToArray()) info.ExecLua();
        });
    }

    /// <summary>A text adds or replaces a script, anything else removes it; those that aren't named stay.</summary>
    public void UpdateLuaList(JObject list)
    {
        var isChanged = false;
        foreach (var script in list) isChanged |= script.GetString() is { } text ? AddLua(NumberOf(script), text) : RemoveLua(NumberOf(script));
        if (isChanged) SaveIndex();
    }

    public bool AddLua(int id, string text)
    {
        if (luaDict.ContainsKey(id)) RemoveLua(id);
        luaDict.Add(id, new LuaInfo(id, text));
        return true;
    }

    /// <summary>What the script has done stays; only its component goes.</summary>
    public bool RemoveLua(int id)
    {
        if (!luaDict.Remove(id, out var info))
        {
            Log.Error($"RemoveLua id={id} not exists!");
            return false;
        }
        if (info.GetLuaComponent() is { } component && component.Exists()) component.Destroy();
        return true;
    }

    public void SaveIndex()
    {
        var json = new JObject();
        foreach (var (id, info) in luaDict) json[id] = info.Lua;
        CacheFile.Try(() => DESFileUtil.DefaultWrite(IndexFile, json.ToString()));
    }

    public override void ResetData()
    {
        try
        {
            (LuaApp.Ins.Global?[ReleaseFunction] as LuaFunction)?.Call();
        }
        catch (LuaException e)
        {
            Log.Exception(e);
        }
        hotfixed = false;
        LuaApp.Ins.Destroy();
        DoHotFix();
    }

    protected override void OnFrame() => LuaApp.Ins.Tick();
    protected override void OnDestroyed() => LuaApp.Ins.Destroy();
}
