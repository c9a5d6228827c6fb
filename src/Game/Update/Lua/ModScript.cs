namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

/// <summary>
/// What the scripts have of the client: values that the server keeps for them, events, and a word on whether a scripted
/// sequence runs. A script hands over its class: a table whose field "Class" is its name.
/// </summary>
public class ModScript : ClientModule
{
    private const string ClassField = "Class", DefaultClass = "Global", EventFunction = "OnEvent";

    private readonly Dictionary<string, Action<EventEnum, object?[]>> EventListener = [];

    [State] private JObject ScriptValue = new();

    /// <summary>A guided sequence is on; the interface offers nothing of its own meanwhile.</summary>
    public bool IsScriptRunning => LuaApp.Ins.GetCoroutinesCount() > 0;

    public override void InitInfo(JObject json) => ScriptValue = json["ScriptValue"].OptObject();

    public override void InitEnd()
    {
        LuaApp.Ins.Init();
        LuaAssembly.Load("LuaScript");
    }

    public override void ResetInfo() => ScriptValue = new JObject();

    /// <summary>Scripts are loaded once a login, so only a logout ends what they wait for.</summary>
    public override void ResetData()
    {
        EventListener.Clear();
        this.CancelDelay();
    }

    /// <summary>Calls a script back after seconds of game time, in the next frame at the earliest, unless the player has left.</summary>
    public void After(float seconds, Action then) => this.Delay(then, seconds);

    private static string ClassOf(LuaTable script) => script[ClassField] as string ?? DefaultClass;

    /// <summary>Calls <c>OnEvent(script, eventType, args)</c> whenever the event is sent. All events of a class go to the table that came first.</summary>
    public void RegisterTrigger(EventEnum eventType, LuaTable script)
    {
        var name = ClassOf(script);
        if (!EventListener.TryGetValue(name, out var listener)) EventListener[name] = listener = (type, args) => OnEvent(script, type, args);
        Client.EventMgr.AddListener(eventType, listener);
    }

    private static void OnEvent(LuaTable script, EventEnum type, object?[] args)
    {
        if (script[EventFunction] is LuaFunction function) function.Call(script, type, args);
        else Log.Error($"{script} OnEvent not found!");
    }

    public void RemoveTrigger(EventEnum eventType, LuaTable script)
    {
        if (EventListener.Remove(ClassOf(script), out var listener)) Client.EventMgr.RemoveListener(eventType, listener);
    }

    public object? GetValue(LuaTable script, string key) => ScriptValue[ClassOf(script)].OptObject()[key].OptValue();

    public void SetValue(LuaTable script, string key, object? value)
    {
        var name = ClassOf(script);
        if (ScriptValue[name] is not JObject values) ScriptValue[name] = values = new JObject();
        // Scripts know one kind of whole number, the snapshot has the smallest that holds it.
        var token = value is long number and >= int.MinValue and <= int.MaxValue ? (int)number : JToken.Create(value);
        if (values[key] == token) return;
        values[key] = token;
        var saveKey = $"{name}.{key}";
        // Scripts remember things while the player is at something else, which a mask would interrupt.
        Client.DataPack.Request("System", "SetScriptValue", [saveKey, token],
            _ => Client.EventMgr.SendEvent(EventEnum.Script_SetValue, saveKey, value), showWaiting: false);
    }
}
