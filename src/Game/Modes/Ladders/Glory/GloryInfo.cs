/*
 * Runs a glory fight from the server's permission to its result. StartGame needs EnemyPlayer,
 * which ModGlory.RefreshEnemy sets beforehand, and enters the fight only when the server has
 * answered. GameWin and GameFail both end in Report, which hands the new score to ModGlory and
 * then announces the end.
 */
namespace GameClient;

/// <summary>The map of a season's fights: the ground of the player's grade.</summary>
public class GloryInfo() : DuelMapInfo(new MapData())
{
    public GloryEnemy? EnemyPlayer { get; set; }

    public override Opponent? Opponent => EnemyPlayer;

    private static ModGlory Glory => Client.Glory;

    public override void StartGame(Action<bool>? onDone = null) => Client.DataPack.Request("Glory", "Start", [Glory.season, EnemyPlayer!.PlayerID], reply =>
    {
        Glory.TodayPlayedTimes = reply[0].AsInt();
        // The map begins empty and takes the ground of the present grade here, before the event
        // below reads its MapID.
        Data = Glory.CurrentGloryData;
        InitEnemy();
        Client.EventMgr.SendEvent(EventEnum.Game_Glory_Enter, Data.MapID);
        Client.EventMgr.SendEvent(EventEnum.Task_ChallengeGlory);
        Enter(GameMode.Glory, Glory.Team, Glory.TimeLimit);
    }, onDone);

    public override void GameWin(Action<bool>? onDone) => Report(isWon: true, onDone);
    public override void GameFail(Action<bool>? onDone) => Report(isWon: false, onDone);

    private void Report(bool isWon, Action<bool>? onDone) =>
        Client.DataPack.Request("Glory", isWon ? "Win" : "Fail", [Glory.season, EnemyPlayer!.PlayerID, Glory.Grade], reply =>
        {
            Glory.SetScore(reply[0].AsInt());
            Client.EventMgr.SendEvent(EventEnum.Game_Glory_End, isWon);
        }, onDone);
}
