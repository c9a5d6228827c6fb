/*
 * Describes one deed in a mansion, read from the server's JSON or made by the client as it
 * happens, and puts it into words.
 */
namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

public enum HomeLogType { Unknown = -1, Pass, Sweep, ChestSpeed, Watering }

/// <summary>What somebody did in a mansion. Only the server writes his name down.</summary>
public record HomeLog(string PlayerID, HomeLogType Type, long Time, string NickName = "")
{
    public HomeLog(JObject json)
        : this(json["PlayerID"].OptString(), (HomeLogType)json["Type"].OptInt(-1), json["Time"].OptLong(), json["Nickname"].OptString()) { }

    /// <summary>
    /// The switch applies to Type alone. An unknown type leaves just the name, which is empty in
    /// entries the client made.
    /// </summary>
    public string GetDescription() => UIData.StrColorDarkGreen + NickName + UIData.StrColorEnd + Type switch
    {
        HomeLogType.Pass => "路过，随手摘下了一朵小花。",
        HomeLogType.Sweep => "帮你打扫了，清洁度又增加了 ~",
        HomeLogType.ChestSpeed => "帮你加速了天鉴",
        HomeLogType.Watering => "帮你浇水了，结缘树长高了一点 ~",
        _ => "",
    };
}
