/*
 * Carries a floor of the maze from entry to result. StartGame asks the server and then loads the
 * scene, BeginFight hands each fight to the running GameModeMaze, and GameWin or GameFail reports
 * how the boss fight ended. Local state changes only in the handlers of the server's replies. An
 * instance keeps its floor for good; ModMaze.StandAt puts a new one in its place when the player
 * moves on.
 */
namespace GameClient;

using Engine;
using Game;
using GameUI;

/// <summary>A floor as a map: its scene is entered once, and each monster and the boss are a fight in it. Only the boss ends it.</summary>
public class MazeInfo(int mazeID) : MapInfo(Client.Maze.GetMazeData(mazeID)?.CurCampaignInfo?.Data ?? new MapData())
{
    private const string SceneName = "mihunta";

    public int ID { get; } = mazeID;

    /// <summary>Null above the top floor.</summary>
    public MazeData? MazeData { get; } = Client.Maze.GetMazeData(mazeID);

    public bool IsAllPass => MazeData is null;
    public CampaignInfo? CampaignInfo => MazeData?.CurCampaignInfo;
    /// <summary>
    /// Null on the lowest floor, as no row lies below it.
    /// </summary>
    public MazeData? LastData => Client.Maze.GetMazeData(ID - 1);

    public override void StartGame(Action<bool>? onDone = null) => Client.DataPack.Request("Maze", "Start", [ID], _ =>
    {
        LoadMazeScene();
        Client.EventMgr.SendEvent(EventEnum.Game_Maze_Enter, ID);
    }, onDone);

    public void LoadMazeScene()
    {
        InitEnemy();
        Enter(GameMode.Maze, Client.Maze.Team, sceneName: SceneName);
    }

    /// <summary>
    /// Starts without asking the server, unlike the boss.
    /// </summary>
    public void FightMonster() => BeginFight(isBoss: false);

    /// <param name="onDone">Whether the server has agreed.</param>
    public void FightMazeBoss(Action<bool>? onDone) => Client.DataPack.Request("Maze", "FightBoss", [ID], _ => BeginFight(isBoss: true), onDone);

    private static void BeginFight(bool isBoss)
    {
        // The reply to FightBoss may come when the player has already left the maze.
        if (Client.Game.Mode != GameMode.Maze) return;
        MazePlayBoard.Show();
        AudioController.Instance?.PauseBGM();
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Start_Fight);
        LoadingBar.Show("进入战斗....", Dice.Range(0, 0.1f), isFake: true, () =>
        {
            GameModeMaze.Ins?.Fight(isBoss);
            AudioController.Instance?.ResumeBGM();
        });
        // The scene is already there, so nothing has to load; the fight itself waits in the bar's
        // callback.
        LoadingBar.IsLoaded = true;
    }

    public override void GameWin(Action<bool>? onDone) => Client.DataPack.Request("Maze", "GameWin", [ID], reply =>
    {
        GameWinRewards = MazeData!.AllRewardList.ConvertAll(reward => new RewardItemInfo(reward));
        Client.Bag.ApplyItemAmount(reply[1].GetArray(), GameWinRewards);
        // This replaces Client.Maze.CurMazeInfo, so the event below comes after it and names the
        // floor just won by this instance's own ID.
        Client.Maze.StandAt(reply[2].AsInt());
        Client.EventMgr.SendEvent(EventEnum.Game_Maze_Win, ID);
    }, onDone);

    public override void GameFail(Action<bool>? onDone) => Client.DataPack.Request("Maze", "GameFail", [ID], _ =>
    {
        Client.Maze.CheckNotify();
        Client.EventMgr.SendEvent(EventEnum.Game_Maze_Fail, ID);
    }, onDone);
}
