using GameClient;
using NorPlugin.Security;

/// <summary>One hot fix.</summary>
public sealed class LuaInfo(int id, string text)
{
    public int ID { get; } = id;
    public string Lua { get; } = text;
    public string MD5 { get; } = MD5Util.GetMD5(text);

    /// <summary>What the script answered when it last ran, if that was a table.</summary>
    public LuaTable? LuaScript { get; private set; }

    /// <summary>Only the maker's scripts run, also those that were kept on the device.</summary>
    public void ExecLua()
    {
        var name = $"Lua:{ID}";
        if (Lua.Length == 0 || !ScriptSignature.Check(Lua, name)) return;
        LuaApp.Ins.DoString(Lua, name, out var answer);
        LuaScript = answer as LuaTable;
    }

    /// <summary>The component that goes with the script.</summary>
    public LuaComponent? GetLuaComponent()
    {
        try
        {
            return LuaScript?["Com"] as LuaComponent;
        }
        catch (LuaException e)
        {
            // Its table may ask a function of its own; the script must be replaceable all the same.
            Engine.Log.Exception(e, $"Lua:{ID}");
            return null;
        }
    }
}
