/*
 * Holds the rows of the leaderboards, each a player with his place and the value that his board
 * ranks by. InitInfo reads a row from JSON: every override calls its base first, which fills in
 * the player, the place and the title mark, and then reads the value of its own board. RankingText
 * is put together at each read, so it follows those values. A board with titles overrides
 * TitleKind, and the others leave it null and get no mark.
 */
namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

/// <summary>A player on a board.</summary>
public abstract class LeaderInfo : PlayerInfo, IPlayerLeader
{
    public int Ranking { get; set; }

    public PlayerInfo Player => this;
    public int RankingIndex => Ranking;
    public abstract string RankingText { get; }

    /// <summary>On boards with titles: lit for the player while his place has one that he lacks.</summary>
    public NotifyMark? TitleRobNotify { get; private set; }

    protected virtual TitleRobType? TitleKind => null;

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Ranking = json["Ranking"].OptInt();
        if (TitleKind is not { } board) return;
        TitleRobNotify = new NotifyMark();
        // Needs Ranking, so it comes after that has been read. A place without a title gives null,
        // which doesn't match the pattern and leaves the mark unlit, as does a title that the
        // player already has.
        TitleRobNotify.ChangeNotify(IsMe && ModLeaderboard.TitleOf(board, Ranking) is { NowAmount: < 1 });
    }
}

public class PlayerLeaderInfo : LeaderInfo
{
    public long Exp { get; private set; }
    public override string RankingText => "侠士经验：" + CommonUtil.Grouped(Exp);
    protected override TitleRobType? TitleKind => TitleRobType.Level;

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Exp = json["Exp"].OptLong();
    }
}

public class TotalBattlePowerLeaderInfo : LeaderInfo
{
    public override string RankingText => "总战斗力：" + CommonUtil.Grouped(TotalBattlePower);
    protected override TitleRobType? TitleKind => TitleRobType.Power;
}

/// <summary>A player in a ranking of damage, with the team that dealt it.</summary>
public class TeamCampaignLeaderInfo : LeaderInfo
{
    public long Damage { get; set; }
    public TeamInfo? Team { get; set; }
    public override string RankingText => "造成伤害：" + CommonUtil.Grouped(Damage);

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Damage = json["Damage"].OptLong();
        // The team is optional: without an array under that key Team stays as it was, null for a
        // new row.
        if (json["Team"].GetArray() is { } heroes)
        {
            Team = new TeamInfo();
            Team.LoadHero(heroes);
        }
    }
}

public class ImmortalRankInfo : LeaderInfo
{
    public int Honour { get; private set; }
    public override string RankingText => "侠义值：" + CommonUtil.Grouped(Honour);

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        Honour = json["Honour"].OptInt();
    }
}

/// <summary>
/// Takes the honour from its base, which reads it, and puts the name of the player's office before
/// it, or "无" when he has none.
/// </summary>
public class OfficerRankInfo : ImmortalRankInfo
{
    public override string RankingText => $"{Officer?.Name ?? "无"}-侠义：{CommonUtil.Grouped(Honour)}";
}

public class JudgeComboInfo : LeaderInfo
{
    public int ComboCount { get; private set; }
    public override string RankingText => "正确连判：" + ComboCount;

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        ComboCount = json["JudgeCombo"].AsInt();
    }
}
