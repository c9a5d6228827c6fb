namespace GameClient;

/// <summary>The player has reached a level.</summary>
public class PlayerLevelChecker : TaskChecker
{
    public override int TaskProgress => Client.Me.Level.NowLevel;
    public override EventEnum[] EventEnums => [EventEnum.Player_LevelUp];
}

public class VIPLevelChecker : TaskChecker
{
    public override int TaskProgress => Client.Me.VIPLevel;
    public override EventEnum[] EventEnums => [EventEnum.Player_VIPLevelUp];
}

/// <summary>The server's feature configuration switches something on. Written as "key|true", with the value for a missing key.</summary>
public class FuncConfigChecker : TaskChecker
{
    private string key = "";
    private bool def;

    public override void SetTaskParam(string? paramStr)
    {
        var parts = (paramStr ?? "").Split('|');
        if (parts.Length < 2 || !bool.TryParse(parts[1], out def))
            throw new FormatException($"FuncConfig wants \"key|true\" or \"key|false\", not \"{paramStr}\"");
        key = parts[0];
    }

    public override int TaskProgress => Client.FuncMgr.FuncConfig[key].OptBool(def) ? 1 : 0;
}
