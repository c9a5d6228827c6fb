namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;
using OnBoard = Action<bool, List<IPlayerLeader>?>;

/// <summary>Fetches the boards, which only the server keeps, and claims the titles that go with their first places.</summary>
public class ModLeaderboard : ClientModule
{
    /// <summary>The mark of the player's row on each board with titles, as last fetched.</summary>
    private readonly Dictionary<NotifyMark, NotifyMark?> ownMarks = [];

    public NotifyMark NotifyMark { get; } = new();
    public NotifyMark UserLevelNotify { get; } = new();
    public NotifyMark BattlePowerNotify { get; } = new();
    public NotifyMark CampaignNotify { get; } = new();

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("LeaderBoard");

    public override void InitData(DbAccess db)
    {
        NotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
        foreach (var mark in new[] { UserLevelNotify, BattlePowerNotify, CampaignNotify }) mark.SetParentNotify(NotifyMark);
    }

    public override void ResetData()
    {
        foreach (var mark in ownMarks.Values.Concat([UserLevelNotify, BattlePowerNotify, CampaignNotify, NotifyMark])) mark?.Reset();
        ownMarks.Clear();
    }

    /// <summary>The player's place among some rows; 0 when he is not on the board.</summary>
    public static int OwnPlace(List<IPlayerLeader> rows) => rows.Find(row => row.Player.IsMe)?.RankingIndex ?? 0;

    /// <summary>The item of the title that goes with a place, where there is one.</summary>
    public static ItemData? TitleOf(TitleRobType board, int place) =>
        int.TryParse(Client.System.GetMiscValue(TitlesOf(board) + place), out int title) ? Client.Item.Item(title) : null;

    private static string TitlesOf(TitleRobType board) => board switch
    {
        TitleRobType.Arena => "Player.ArenaTitleRob_",
        TitleRobType.Level => "Player.LevelTitleRob_",
        TitleRobType.Power => "Player.PowerTitleRob_",
        _ => "Player.AdventureTitleRob_",
    };

    public void GetCampaignLeaderBoard(OnBoard? onDone) => Fetch<CampaignLeaderInfo>("Campaign", "GetLeaderBoard", 1, onDone, CampaignNotify);
    public void GetPlayerLevelLeaderBoard(OnBoard? onDone = null) => Fetch<PlayerLeaderInfo>("Player", "GetLeaderBoard", 1, onDone, UserLevelNotify);
    public void GetMazeLeaderBoard(OnBoard? onDone) => Fetch<MazeLeaderInfo>("Maze", "GetLeaderBoard", 1, onDone);
    public void GetImmortalRank(OnBoard? onDone) => Fetch<ImmortalRankInfo>("Immortal", "GetHonourBoard", 0, onDone);
    public void GetOfficerRank(OnBoard? onDone) => Fetch<OfficerRankInfo>("Officer", "GetOfficerBoard", 0, onDone);
    public void GetJudgeComboRank(OnBoard? onDone) => Fetch<JudgeComboInfo>("Officer", "GetJudgeComboRank", 0, onDone);

    public void GetTotalBattlePowerBoard(OnBoard? onDone = null) =>
        Fetch<TotalBattlePowerLeaderInfo>("Player", "GetBattlePowerBoard", 1, onDone, BattlePowerNotify, [Client.Me.GetTotalBattlePower()]);

    /// <summary>In the order of what the client makes of each artifact.</summary>
    public void GetArtifactBattlePowerRank(OnBoard? onDone) => Fetch<ArtifactBattlePowerLeaderInfo>("Artifact", "GetBattlePowerBoard", 1,
        (success, rows) => onDone?.Invoke(success, rows?.OrderByDescending(row => row.Player.Artifact?.GetBattlePoint()).ToList()));

    /// <summary>The ranking of the open field, or else of the last. The answer brings that field up to date.</summary>
    public void GetWorldBossLeaderBoard(OnBoard? onDone) => Client.DataPack.RequestValue("WorldBoss", "GetLeaderBoard", null, reply =>
    {
        if (Client.WorldBoss.Item(reply[0].AsInt()) is { } field)
        {
            field.TotalDamage = reply[2].AsLong();
            field.MyDamage = reply[3].AsLong();
            field.Ranking = reply[4].AsInt();
        }
        return reply[5].AsArray().Select(PlayerInfo.Read<WorldBossLeaderInfo>).ToList<IPlayerLeader>();
    }, onDone);

    /// <param name="field">Where in the reply the rows stand.</param>
    /// <param name="titles">The board's red dot, where it has titles.</param>
    private void Fetch<TRow>(string module, string action, int field, OnBoard? onDone, NotifyMark? titles = null, JArray? args = null)
        where TRow : PlayerInfo, IPlayerLeader, new() => Client.DataPack.RequestValue(module, action, args, reply =>
    {
        List<IPlayerLeader> rows = [.. reply[field].OptArray().Select(PlayerInfo.Read<TRow>)];
        if (titles is null) return rows;
        ownMarks.GetValueOrDefault(titles)?.Reset();
        var mark = rows.Find(row => row.Player.IsMe)?.TitleRobNotify;
        mark?.SetParentNotify(titles);
        ownMarks[titles] = mark;
        return rows;
    }, onDone);

    /// <param name="index">The player's place on that board.</param>
    public void TitleRob(TitleRobType type, int index, Action<bool>? onDone) => Client.DataPack.Request("Player", "TitleRob", [(int)type, index], reply =>
    {
        Client.Bag.ApplyItemAmount(reply[0].GetArray());
        Client.EventMgr.SendEvent(EventEnum.Player_TitleRob, type, index);
    }, onDone);
}
