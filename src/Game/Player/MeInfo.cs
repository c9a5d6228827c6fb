namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The local player.</summary>
public class MeInfo
{
    public string PlayerID { get; set; } = "";
    public string Nickname { get; set; } = "";
    public PlayerLevel Level { get; } = new();
    public Gold Gold { get; } = new();
    public BagItemInfo Gem { get; } = new();

    public void Init(JObject json)
    {
        var player = json["Player"];
        PlayerID = player["ID"].OptString();
        Nickname = player["Nickname"].OptString();
        Level.NowLevel = player["Level"].OptInt(1);
        Gold.NowValue = json["Restore"]["Gold"]["Value"].OptLong();
        Gem.Amount = json["Bag"]["102"].OptInt();
    }

    public string GetNickName() => Nickname.Length > 0 ? Nickname : "游客@" + PlayerID;

    public void SyncPlayerLevel(Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Player", "SyncPlayerLevel", onDone: onDone, showWaiting: false);

    public void SyncTotalBattlePower(Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Player", "SyncBattlePower", args: [0], onDone: onDone, showWaiting: false);
}

public class PlayerLevel
{
    public int NowLevel { get; set; } = 1;
    public long NowLevelExp { get; set; }
    public long NowLevelMaxExp { get; set; }
    public long RestoreValue { get; set; }
}

public class Gold
{
    public long NowValue { get; set; }
    public long RestoreValue { get; set; }
}
