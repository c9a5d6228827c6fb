namespace GameClient;

using System.Globalization;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

public enum MineOperationType { None, Get, Occupy, Attack, Defend }

/// <summary>A kind of spot.</summary>
public class MineData : MapData
{
    public int MineID { get; }
    public string Name { get; }
    public SpriteData Icon { get; }

    /// <summary>The share of what is left of a pile that one robbery takes.</summary>
    public float Attack { get; }

    /// <summary>By the minute.</summary>
    public List<ItemAmount> OutPutItems { get; }

    /// <summary>Seconds that an occupation lasts, and that it is safe at first.</summary>
    public int OwnTime { get; }
    public int SafeTime { get; }

    public MineData(DbReader row)
    {
        MapID = (int)row.GetValue("ID");
        SceneName = row.OptValue("SceneName", "");
        BgMusic = row.OptValue("BgMusic", "");
        MineID = (int)row.GetValue("MineID");
        Name = row.OptValue("Name", "");
        Icon = Client.Icon.Item(row.OptValue("Icon", 0));
        OwnTime = (int)row.GetValue("OwnTime");
        SafeTime = (int)row.GetValue("SafeTime");
        Attack = float.Parse(row.OptValue("Attack", "0"), CultureInfo.InvariantCulture);
        OutPutItems = RankingReward.ReadItems(row, 3);
        foreach (var output in OutPutItems) output.Data!.GetWayInfo.DroppedInMine = true;
    }
}

/// <summary>Where a spot lies: its band of levels and its area.</summary>
public record MineMapData(int ID, int Page0, int Page1);

/// <summary>The owner of a spot. His team is known once the spot's details were asked for.</summary>
public class MineEnemy : Opponent
{
    public string ServerName => Client.Network.NowServer?.Name ?? "";

    /// <summary>He comes as a player, or as one beside what strengthens his team. His guild comes by its name, too.</summary>
    public override void InitInfo(JObject json)
    {
        if (json["Player"] is JObject player)
        {
            foreach (string key in (string[])["OfficerLevel", "StampID", "TimeBuff"])
                if (!json[key].IsNone) player[key] = json[key];
            json = player;
        }
        base.InitInfo(json);
        if (json["GuildID"].GetString() is { } guild) Guild = new GuildInfo { ID = guild, Name = json["GuildName"].OptString() };
    }

    public static MineEnemy OfMe(TeamInfo? team)
    {
        var owner = new MineEnemy { Team = team };
        owner.CopyInfo(Client.Me);
        return owner;
    }
}

public class MineLog(JToken json)
{
    public MineOperationType Type { get; } = (MineOperationType)json["Type"].AsInt();
    public bool Win { get; } = json["Win"].OptBool();
    public long Time { get; } = json["Time"].OptLong();

    public string GetDescription()
    {
        string level = UIData.InDarkGreen(CommonUtil.GetChineseNum(json["Level"].OptInt()));
        string player = UIData.InDarkGreen(json["Nickname"].OptString().Replace('<', '＜'));
        return (Type, Win) switch
        {
            (MineOperationType.Get, _) => $"成功占领{level}级资源位",
            (MineOperationType.Occupy, true) => $"成功占领{player}的{level}级资源位",
            (MineOperationType.Occupy, false) => $"占领{player}的{level}级资源位失败",
            (MineOperationType.Attack, true) => $"成功抢夺{player}的{level}级资源位{Loot("获得")}",
            (MineOperationType.Attack, false) => $"抢夺{player}的{level}级资源位失败",
            (MineOperationType.Defend, true) => $"成功防御{player}的进攻",
            (MineOperationType.Defend, false) => $"防御{player}的进攻失败{Loot("失去")}",
            _ => "",
        };
    }

    /// <summary>The first of the goods that changed hands; empty when none did.</summary>
    private string Loot(string verb) => RewardItemInfo.ListOf(json["Count"]).FirstOrDefault() is { Data: { } item } goods
        ? $"，{verb}{UIData.InDarkGreen(goods.Amount)}个{UIData.InDarkGreen(item.Name)}"
        : "";
}
