/*
 * Holds what is told of other players in the mall: single lines of news, and rows of a ranking.
 * Both serve the share draw and the lucky cat, and a MallType chooses their wording.
 */
namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

/// <summary>Somebody has bought shares, or won gems from the cat.</summary>
public class MallBroadcast(JObject json, MallType type)
{
    public readonly MallType type = type;
    public readonly int amount = json["Amount"].AsInt();
    public readonly long timeStamp = json["Time"].AsLong();

    /// <summary>His name in colour, and what he did.</summary>
    public readonly string nickname =
        UIData.StrColorLightGreen + json["Nickname"].OptString("游客") + UIData.StrColorEnd + (type == MallType.One ? "购买了" : "获得了");
}

/// <summary>A row of a draw's ranking.</summary>
public class MallRankInfo(MallType type) : PlayerInfo, IPlayerLeader
{
    public int Count { get; private set; }
    public PlayerInfo Player => this;
    public int RankingIndex { get; private set; }
    /// <summary>
    /// The invariant culture keeps the separators alike on all devices: 1234567 becomes 1,234,567.
    /// </summary>
    public string RankingText => (type == MallType.One ? "购买份数：" : "总共获得元宝：") + FormattableString.Invariant($"{Count:#,0}");
    public NotifyMark? TitleRobNotify => null;

    public static List<IPlayerLeader> ListOf(JToken rows, MallType type) => rows.AsArray().ToList<IPlayerLeader>(json =>
    {
        // The type goes in first, since InitInfo chooses the key of the count by it: BuyCount for
        // shares, TotalCount for the cat.
        var row = new MallRankInfo(type);
        row.InitInfo(json.AsObject());
        return row;
    });

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        RankingIndex = json["Ranking"].OptInt();
        Count = json[type == MallType.One ? "BuyCount" : "TotalCount"].OptInt();
    }
}
