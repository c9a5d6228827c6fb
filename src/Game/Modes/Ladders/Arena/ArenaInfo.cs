/*
 * Carries one arena fight from its start to its report. ModArena sets EnemyPlayer and BattleTeam,
 * then StartGame asks the server, notes the old places and enters the fight. GameWin or GameFail
 * sends the damage of both sides, and a win moves the player through ModArena.MoveTo. The old
 * places stay until the next start, so that later screens can show the change.
 */
namespace GameClient;

using Game;
using GameUI;
using NorPlugin.Data.Json;

/// <summary>The map of the arena's fights. It keeps what the screens after a fight compare with.</summary>
public class ArenaInfo() : DuelMapInfo(new MapData())
{
    public TeamInfo BattleTeam { get; } = new();
    public ArenaEnemy? EnemyPlayer { get; set; }
    public int OldRanking { get; private set; }
    public int OldHistroyRanking { get; private set; }
    public int GemGet { get; private set; }

    public override Opponent? Opponent => EnemyPlayer;

    public override void StartGame(Action<bool>? onDone = null)
    {
        var arena = Client.Arena;
        // Without a leader, an opponent or a ground nothing is sent, and the caller hears false.
        if (BattleTeam.Leader is null || EnemyPlayer is null || arena.GetRandomArena() is not { } ground)
        {
            onDone?.Invoke(false);
            return;
        }
        Client.EventMgr.SendEvent(EventEnum.Game_Arena_Start);
        Client.DataPack.Request("Arena", "Start", [EnemyPlayer.PlayerID], _ =>
        {
            // Done in the reply, so the fight isn't counted before the server has answered.
            arena.CountFight();
            // Both places are noted before the fight, because MoveTo overwrites them in ModArena
            // after a win.
            OldRanking = arena.Ranking;
            OldHistroyRanking = arena.HistroyRanking;
            // Clears the gems of the fight before, as a defeat never sets them.
            GemGet = 0;
            Data = ground;
            InitEnemy();
            Enter(GameMode.Arena, BattleTeam, arena.TimeLimit);
            Client.EventMgr.SendEvent(EventEnum.Task_ChallengeArena);
        }, onDone);
    }

    public override void GameWin(Action<bool>? onDone) => Client.DataPack.Request("Arena", "Win", Report(), reply =>
    {
        Client.Arena.MoveTo(reply[0].AsInt());
        GemGet = reply[2].AsInt();
        Client.Me.Gem.SetAmount(reply[3].AsInt(), null);
        Client.EventMgr.SendEvent(EventEnum.Game_Arena_End, true);
    }, onDone);

    public override void GameFail(Action<bool>? onDone) =>
        Client.DataPack.Request("Arena", "Fail", Report(), _ => Client.EventMgr.SendEvent(EventEnum.Game_Arena_End, false), onDone);

    /// <summary>
    /// EnemyPlayer can't be null after a successful StartGame. The server gets the player's own
    /// side first, then the enemy's.
    /// </summary>
    private JArray Report() => [EnemyPlayer!.PlayerID, Damages(UIInterface.MineDamageStatis), Damages(UIInterface.EnemyDamageStatis)];

    private static JArray Damages(List<HeroDamageStatis> side) => JArray.From(side, record => record.toJosn());

    public override void OnVictoryShown()
    {
        // A smaller number is a better place, and below 1 means none yet. From 120 to 95 the
        // dialog appears; after a win that leaves the best at 120 it doesn't. The reply to GameWin
        // has to be in by now.
        if (OldHistroyRanking < 1 || Client.Arena.HistroyRanking < OldHistroyRanking) ArenaBestRankingDialog.Show();
    }
}
