namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

/// <summary>A row of the board of the strongest artifacts.</summary>
public class ArtifactBattlePowerLeaderInfo : PlayerInfo, IPlayerLeader, IComparable<IPlayerLeader>
{
    public int Ranking { get; private set; }

    /// <summary>As the server tells it.</summary>
    public float BattlePower { get; private set; }

    public PlayerInfo Player => this;
    public int RankingIndex => Ranking;
    public string RankingText => "战斗力：" + CommonUtil.Grouped(BattlePower);
    public NotifyMark? TitleRobNotify => null;

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Ranking = json["Ranking"].AsInt();
        BattlePower = json["Artifact"].OptObject()["BattlePower"].OptInt();
    }

    /// <summary>The stronger artifact first, by our own sum; who has none comes last.</summary>
    public int CompareTo(IPlayerLeader? other) => (other?.Player.Artifact?.GetBattlePoint() ?? -1) - (Artifact?.GetBattlePoint() ?? -1);
}
