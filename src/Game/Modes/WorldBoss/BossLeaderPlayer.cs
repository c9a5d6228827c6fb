namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

/// <summary>One of those who have dealt the most in a field.</summary>
public class BossLeaderPlayer : PlayerInfo, IPlayerLeader
{
    public int Ranking { get; private set; }
    public long TotalDamage { get; set; }

    public PlayerInfo Player => this;
    public int RankingIndex => Ranking;
    public virtual string RankingText => $"总伤害：{TotalDamage}";
    public NotifyMark? TitleRobNotify => null;

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Ranking = json["Ranking"].AsInt();
        TotalDamage = json["TotalDamage"].AsLong();
    }
}

/// <summary>A row of the whole ranking.</summary>
public class WorldBossLeaderInfo : BossLeaderPlayer
{
    public override string RankingText => "总伤害：" + CommonUtil.Grouped(TotalDamage);
}
