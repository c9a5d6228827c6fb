namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A row of the board of those who have come furthest.</summary>
public class CampaignLeaderInfo : PlayerInfo, IPlayerLeader
{
    public int Ranking { get; private set; }
    public int ClearLevel { get; private set; }
    public NotifyMark RobNotify { get; } = new();

    public PlayerInfo Player => this;
    public int RankingIndex => Ranking;
    public NotifyMark TitleRobNotify => RobNotify;
    public string RankingText => Client.Campaign.Item(ClearLevel)?.Data is { } level ? $"最高通关：{level.Chapter?.Name}-{level.MapName}" : "最高通关：无";

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Ranking = json["Ranking"].OptInt();
        ClearLevel = json["Campaign.ClearLevel"].OptInt();
        CheckNotify();
    }

    /// <summary>Lit for the player while his place has a title that he lacks.</summary>
    public void CheckNotify() => RobNotify.ChangeNotify(
        IsMe && int.TryParse(Client.System.GetMiscValue($"Player.AdventureTitleRob_{Ranking}"), out var title)
        && Client.Item.Item(title) is { NowAmount: < 1 });
}
