namespace Tests.Month;

using Engine;
using Game;
using GameClient;
using GameUI;

/// <summary>He climbs until he is beaten, a few floors a visit, and sweeps the highest in the evening. He is spared the search for the way.</summary>
public sealed class MazeHabit : Habit
{
    private const int FloorsAVisit = 2;

    private static readonly string[] WaysOn = ["收下", "确定", "点击任意位置继续"];

    public override Stage When => Stage.Compete;
    public override string Function => "Maze";

    public override void Play(Visit visit)
    {
        var maze = Client.Maze;
        visit.Do(done => maze.SaveTeam(Teams.Best(), done));
        for (int floors = 0; floors < FloorsAVisit && maze.CurMazeData is { } floor && Climb(visit, floor); floors++) visit.GoHome();
        if (!visit.IsLastOfDay || maze.PassMazeID < maze.MinMazeID) return;
        while (maze.LeftSweepTimes > 0) visit.Get<List<RewardItemInfo>>(done => maze.Sweep(maze.PassMazeID, done));
        visit.Notes.Add($"maze {maze.PassMazeID}");
    }

    public override IEnumerable<string> Beliefs() => [$"floor {Client.Maze.CurMazeID}, {Client.Maze.LeftSweepTimes} sweeps left"];

    private static bool Climb(Visit visit, MazeData floor)
    {
        bool isLost = false;
        void OnLoss(EventEnum type, object?[] args) => isLost = true;
        Client.EventMgr.AddListener(EventEnum.Game_Maze_Fail, OnLoss);
        visit.Do(Client.Maze.CurMazeInfo.StartGame);
        visit.Until(() => !LoadingBar.IsShowing && MazeChallenge.instance is { Corner.Active: true });
        foreach (var (line, column) in Ways(floor.Path, 0, floor.Path.GetLength(1) / 2).MaxBy(way => Chests(floor, way))!.Index())
        {
            if (isLost) break;
            visit.Tap($"{line}-{column + 1}");
            visit.Until(() =>
            {
                if (isLost || Client.Maze.CurMazeID > floor.ID || MazeChallenge.instance?.CurrentLine > line) return true;
                if (UI.Dialog.CurrentDialog != UIType.None && WaysOn.FirstOrDefault(way => ShownElements.Reach(way) is not null) is { } button)
                    visit.Game.Tap(button);
                return false;
            }, 600, "The step to the next line");
            visit.Until(() => isLost || Client.Maze.CurMazeID > floor.ID || MazeChallenge.instance is { Corner.Active: true });
        }
        Client.EventMgr.RemoveListener(EventEnum.Game_Maze_Fail, OnLoss);
        return !isLost;
    }

    private static int Chests(MazeData floor, int[] way) => way.Index().Count(step => Math.Abs(floor.Path[step.Index, step.Item]) == MazeCard.ChestCode);

    /// <summary>The columns, line by line, of each way to the boss for who faces a line from a column.</summary>
    private static IEnumerable<int[]> Ways(int[,] cards, int line, int from) => Enumerable.Range(0, cards.GetLength(1))
        .Where(column => line < cards.GetLength(0) && Math.Abs(column - from) <= 1).SelectMany(column => Math.Abs(cards[line, column]) switch
        {
            MazeCard.BossCode => [[column]],
            MazeCard.WayCode or MazeCard.MonsterCode or MazeCard.ChestCode => Ways(cards, line + 1, column).Select(int[] (rest) => [column, .. rest]),
            _ => [],
        });
}
