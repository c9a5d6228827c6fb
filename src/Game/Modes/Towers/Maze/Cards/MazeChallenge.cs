namespace GameUI;

using System.Collections;
using System.Numerics;
using Engine;
using GameClient;

/// <summary>
/// The cards of a floor, line behind line. The player takes one of the nearest line that is at most a column away; then the grid slides,
/// so that he stays in the middle, and the next line comes near. From a choice until it is settled no card can be taken.
/// </summary>
public class MazeChallenge : Component
{
    public MazeCard cardItemPrb;

    /// <summary>Holds the cards, and is moved with all of them.</summary>
    public SceneObject tranShowPos;

    public TweenPosition twnMove;
    public SceneObject Corner;
    public MazeMapControl? Map;

    /// <summary>Lines in sight.</summary>
    public int maxShowRow = 3;

    /// <summary>From column to column and from line to line; how much smaller and darker each line ahead is.</summary>
    public float Xgap = 344, Ygap = 390, scaleFactor = 0.18f, colorFactor = 0.1f;

    /// <summary>Seconds in which a line is dealt.</summary>
    public float t = 0.25f;

    [State] private readonly List<MazeCard> cardsPool = [];

    /// <summary>Line by line, the nearest first.</summary>
    [State] private readonly List<MazeCard> shownCard = [];

    [State] private int[,] maze = new int[0, 0];
    [State] private Text txtLvl;
    [State] private MazeCard? chosen;

    public static MazeChallenge? instance => Newest.Of<MazeChallenge>();

    /// <summary>The line that the player faces, from 0.</summary>
    [State]
    public int CurrentLine
    {
        get;
        private set
        {
            field = value;
            txtLvl.Value = $"第{value + 1}层";
        }
    }

    /// <summary>His column from 1; 0 after a new start, when he may take any.</summary>
    [State] public int CurrentIndex { get; private set; }

    /// <summary>The last number given to a chest. They are counted as they come into play.</summary>
    [State] public int CurrentRewardIndex { get; set; }

    /// <summary>The one straight ahead.</summary>
    public MazeCard? GetCurrentCard => shownCard.ElementAtOrDefault(CurrentIndex - 1);

    private int mazeRow => maze.GetLength(0);
    private int mazeCol => maze.GetLength(1);
    private int MiddleIndex => (mazeCol + 1) / 2;
    private IEnumerable<MazeCard> NearestLine => shownCard.Take(mazeCol);

    public int CurrentMonster(int col) => CurrentLine * mazeCol + col;

    public void SetData(MazeData data, Text txt)
    {
        maze = data.Path;
        txtLvl = txt;
        ClearData();
        CurrentIndex = MiddleIndex;
        this.StartRoutine(StartInitCards());
    }

    protected override void OnDestroyed() => chosen?.itemEvent.Cancel();

    private void ClearData()
    {
        this.StopRoutines();
        twnMove.IsEnabled = false;
        ReleaseIntoPool();
        CurrentRewardIndex = -1;
        CurrentLine = 0;
        CurrentIndex = 0;
        Corner.Active = false;
        tranShowPos.LocalPosition = PlaceOfGrid(MiddleIndex, 0);
    }

    private Vector3 PlaceOfCard(int index, int line) => new(Xgap * (index - 1 - mazeCol / 2), Ygap * line, 0);

    /// <summary>Where the grid stands while a cell is the one straight ahead.</summary>
    private Vector3 PlaceOfGrid(int index, int line) => -PlaceOfCard(index, line);

    private IEnumerable<(int Line, int Index)> CellsInSight() =>
        Enumerable.Range(CurrentLine, Math.Min(maxShowRow, mazeRow - CurrentLine))
            .SelectMany(line => Enumerable.Range(1, mazeCol).Select(index => (line, index)));

    private IEnumerator StartInitCards()
    {
        while (LoadingBar.IsShowing) yield return null;
        foreach (var (line, index) in CellsInSight())
        {
            this.StartRoutine(CardMove(GetCardItem(line, index, line).Host));
            yield return null;
            if (index < mazeCol) continue;
            if (line == 1) AudioController.Instance?.PlayUISfx(AudioName.Maze_Init);
            yield return Wait.Seconds(t);
        }
        Map?.SetData(maze, CurrentLine);
        AwaitChoice();
    }

    private IEnumerator CardMove(SceneObject card)
    {
        var end = card.LocalPosition;
        for (float counter = 0; counter < t; counter += MazeCard.FrameStep)
        {
            card.LocalPosition = end + Vector3.UnitY * Ygap * (1 - counter / t);
            yield return null;
        }
        card.LocalPosition = end;
    }

    /// <param name="distance">In lines; it makes the card smaller.</param>
    private MazeCard GetCardItem(int line, int index, int distance)
    {
        var card = cardsPool.FirstOrDefault() ?? CreateCardItem();
        cardsPool.Remove(card);
        shownCard.Add(card);
        var isInReach = line == CurrentLine && (line == 0 || IsNear(index));
        var light = isInReach ? 1 : 1 - colorFactor * (line - CurrentLine + 1);
        card.imgIcon.Color = new Color(light, light, light);
        card.SetData(maze[line, index - 1], index, line);
        card.Host.LocalPosition = PlaceOfCard(index, line);
        card.Host.SiblingIndex = 0;
        card.Host.Active = true;
        card.Host.SetUniformLocalScale(1 - scaleFactor * distance);
        if (line == CurrentLine) card.CheckState();
        return card;
    }

    private MazeCard CreateCardItem()
    {
        var card = Templates.CopyInto(cardItemPrb.Host, tranShowPos).Get<MazeCard>()!;
        card.ReSet();
        card.OnSelected += SelectedEffect;
        return card;
    }

    private void ReleaseIntoPool()
    {
        foreach (var card in shownCard) card.ReSet();
        cardsPool.AddRange(shownCard);
        shownCard.Clear();
    }

    private bool IsNear(int index) => CurrentIndex == 0 || Math.Abs(index - CurrentIndex) <= 1;

    private void AwaitChoice()
    {
        chosen = null;
        SetCorner();
        SetNearestItemRaycast(true);
    }

    private void SetCorner()
    {
        Corner.Active = true;
        Corner.LocalPosition = PlaceOfCard(CurrentIndex == 0 ? MiddleIndex : CurrentIndex, CurrentLine);
    }

    public void SetNearestItemRaycast(bool isOn)
    {
        foreach (var card in NearestLine) card.SetRaycast(isOn);
        MazeChallengeBoard.instance?.AbleQuitFocus(isOn);
        if (isOn) UI.Focus.LeadTo((chosen ?? GetCurrentCard ?? shownCard[MiddleIndex - 1]).Host);
    }

    private void SelectedEffect(MazeCard card)
    {
        if (!IsNear(card.Index))
        {
            TextTip.Show("离得太远无法选择,请重新选择!");
            return;
        }
        SetNearestItemRaycast(false);
        chosen = card;
        card.DoCardEvent((hasPassed, isTrap) =>
        {
            if (!this.Exists()) return;
            if (isTrap) ReChallenge();
            else if (hasPassed) this.StartRoutine(Cross(card));
            else SetNearestItemRaycast(true);
        });
    }

    /// <summary>The player has fled from a monster, whose card stays.</summary>
    public void Escape()
    {
        chosen?.itemEvent.Cancel();
        SetNearestItemRaycast(true);
    }

    private IEnumerator Cross(MazeCard card)
    {
        CurrentIndex = card.Index;
        Corner.Active = false;
        yield return this.StartRoutine(Slide());
        card.FadeAway();
        yield return Wait.Seconds(card.FadeTime);
        ClearCurrentLine();
        yield return this.StartRoutine(Slide());
        Map?.SetData(maze, CurrentLine);
        if (shownCard.Count == 0)
        {
            NoticeTip.Show(new("没有找到大妖，是否重新进入镇妖塔？", 2, "是", "否", ReChallenge, Leave));
            yield break;
        }
        AwaitChoice();
        JudgeSideCardType();
    }

    /// <summary>Brings the player's cell to the middle.</summary>
    private IEnumerator Slide()
    {
        twnMove.from = tranShowPos.LocalPosition;
        twnMove.to = PlaceOfGrid(CurrentIndex, CurrentLine);
        if (twnMove.from == twnMove.to) yield break;
        twnMove.Replay();
        while (twnMove.IsEnabled) yield return null;
    }

    private void ClearCurrentLine()
    {
        ReleaseIntoPool();
        CurrentLine++;
        AudioController.Instance?.PlayUISfx(AudioName.Maze_Move);
        foreach (var (line, index) in CellsInSight()) GetCardItem(line, index, line - CurrentLine + 1).StartScaleTween(scaleFactor);
    }

    /// <summary>Asks what to do when only walls are in reach.</summary>
    public void JudgeSideCardType()
    {
        if (NearestLine.Any(card => IsNear(card.Index) && card.GetMazeType != MazeType.NoWay)) return;
        NoticeTip.Warn(new("当前位置无路可走！", 2, "重新挑战", "退出挑战", ReChallenge, Leave));
    }

    /// <summary>Back to the first line, with all cards lying as at first. The server remembers monsters and chests.</summary>
    public void ReChallenge()
    {
        Client.EventMgr.SendEvent(EventEnum.Game_Maze_ReChallenge);
        ClearData();
        foreach (var (line, index) in CellsInSight()) GetCardItem(line, index, line);
        Map?.SetData(maze, CurrentLine);
        AwaitChoice();
    }

    private static void Leave() => MazeChallengeBoard.instance?.Leave();
}
