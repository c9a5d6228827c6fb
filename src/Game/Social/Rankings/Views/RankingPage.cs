/*
 * Describes what the ranking board can show and brings the different sources into one form. Of
 * maps a type to a page, and the page's Fetch asks the server and passes on a RankingRows with the
 * list, the player's own place and value, and the first three. Player boards share OfPlayers,
 * while arena and guilds have fetchers of their own because their rows and own places come from
 * elsewhere.
 */
namespace GameUI;

using GameClient;

/// <summary>
/// Values without a number count on from the one before, so Campaign is 3 and Artifact is 10.
/// Trials, Conquest and None have no page.
/// </summary>
public enum UIRankingType
{
    Arena, Guild = 2, Campaign, Trials, UserLevel, TotalBattlePower, Conquest, Immortal = 9, Artifact, Officer, MazeTower, None = 100,
}

/// <summary>What a board has brought.</summary>
/// <param name="Place">The player's own; 0 when he is not on it.</param>
/// <param name="Value">What he has himself of what the board ranks by.</param>
/// <param name="Best">The first three, for the plinths.</param>
public sealed record RankingRows(List<object> Rows, int Place, string Value, List<Champion> Best);

/// <summary>
/// Value is written as caption, full-width colon and amount, which the plinth splits into two
/// lines. Without a Face the plinth hides its picture.
/// </summary>
public sealed record Champion(string Name, SpriteData? Face, string Value);

/// <summary>A page of the ranking board: its cell, how it is fetched, the function it waits for, and the title to be won on it.</summary>
public sealed record RankingPage(ListItemName Cell, Action<Action<RankingRows>> Fetch, SystemFunc? Func = null, TitleRobType? Title = null)
{
    /// <summary>
    /// Builds a new page with each call but sends nothing until Fetch is invoked, so a row may call
    /// it just to read the Title. For player boards the own value is taken here, not when the
    /// answer comes.
    /// </summary>
    public static RankingPage? Of(UIRankingType type)
    {
        var (boards, me) = (Client.Leaderboard, Client.Me);
        return type switch
        {
            UIRankingType.Arena => new(ListItemName.ArenaRankingItem, FetchArena, Client.Arena.GetFunc(), TitleRobType.Arena),
            UIRankingType.TotalBattlePower =>
                OfPlayers(boards.GetTotalBattlePowerBoard, "总战斗力：" + CommonUtil.Grouped(me.GetTotalBattlePower())) with { Title = TitleRobType.Power },
            UIRankingType.UserLevel =>
                OfPlayers(boards.GetPlayerLevelLeaderBoard, "侠士经验：" + CommonUtil.Grouped(me.Level.NowValue)) with { Title = TitleRobType.Level },
            UIRankingType.Campaign =>
                OfPlayers(boards.GetCampaignLeaderBoard, CampaignLeaderInfo.Describe(Client.Campaign.ClearLevel) ?? "未通关任何关卡")
                    with { Title = TitleRobType.Campaign },
            UIRankingType.Immortal => OfPlayers(boards.GetImmortalRank, "") with { Func = Client.ImmortalTask.GetFunc() },
            UIRankingType.Artifact =>
                OfPlayers(boards.GetArtifactBattlePowerRank, "") with { Cell = ListItemName.ArtifactRankingItem, Func = Client.Artifact.GetFunc() },
            UIRankingType.Officer => OfPlayers(boards.GetOfficerRank, "官职：" + (Client.Officer.NowOfficer?.Name ?? "无")),
            UIRankingType.MazeTower =>
                OfPlayers(boards.GetMazeLeaderBoard, $"到达{Client.Maze.PassMazeID}层") with { Func = Client.Maze.GetFunc() },
            UIRankingType.Guild => new(ListItemName.GuildRankingItem, FetchGuilds, Client.Guild.GetFunc()),
            _ => null,
        };
    }

    /// <summary>
    /// Takes the best three from the head of the list, so the rows must arrive best first. The own
    /// place is searched among them and is 0 when the player is missing.
    /// </summary>
    private static RankingPage OfPlayers(Action<Action<bool, List<IPlayerLeader>?>> fetch, string ownValue) =>
        new(ListItemName.PlayerRankingItem, show => fetch(Completion.OnSuccess<List<IPlayerLeader>>(rows => show(new(
            [.. rows], ModLeaderboard.OwnPlace(rows), ownValue,
            [.. rows.Take(3).Select(row => new Champion(row.Player.GetNickName(), row.Player.Avatar.Content, row.RankingText))])))));

    private static void FetchArena(Action<RankingRows> show)
    {
        var arena = Client.Arena;
        // An open arena is refreshed first, because the own place is read from arena.Ranking. The
        // outcome is ignored, so the rows are requested either way.
        if (arena.GetFunc() is { Unlocked: true }) arena.RefreshInfo(_ => FetchRows());
        else FetchRows();

        // The place isn't searched among the rows, so a player ranked below the last row still
        // sees his.
        void FetchRows() => arena.GetLeaderBoard(Completion.OnSuccess<List<GameClient.ArenaEnemy>>(rows => show(new(
            [.. rows], arena.Ranking, "防守战斗力：" + arena.GetDefenceBattlePower(),
            [.. rows.Take(3).Select(row => new Champion(row.GetNickName(), row.Avatar.Content, row.RankingText))]))));
    }

    private static void FetchGuilds(Action<RankingRows> show) => Client.Guild.GetLeaderBoard(Completion.OnSuccess<List<GuildInfo>>(guilds =>
    {
        // Without a guild the place is 0 and the value says that he has yet to join one.
        var own = Client.Me.Guild;
        show(new([.. guilds], own?.Ranking ?? 0, own is null ? "暂未加入" + Client.Guild.GetFunc()?.DisplayName : Built(own),
            [.. guilds.Take(3).Select(guild => new Champion(guild.Name, guild.Crest, Built(guild)))]));

        static string Built(GuildInfo guild) => "建设值：" + guild.Level.Exp;
    }));
}
