namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;
using NorPlugin.UI;

/// <summary>The tower from its top down, with the player's head beside his floor, the sweeps that he has left and the best climbers.</summary>
public class MazeTowerBoard : DialogUI
{
    /// <summary>Rows in sight above the current floor.</summary>
    private const int indexOffset = 4;

    /// <summary>The rows that are no floor: the foot, and the sky that keeps the last floor below the board's title.</summary>
    internal const int BottomMarker = 1, SkyMarker = 2;

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_MazeTower, "UI/Dialog/MazeChallenge/MazeTowerBoard");

    public LoopListContent levelCotent;
    public Text txtLeftUse, txtLeftbuy, txtTickets;
    public Text[] txtRanks, txtRankIndexs;
    public Image imageHead;
    public SceneObject goMyHead;
    public CommonRedPoint taskRedPoint;

    /// <summary>From the list's upper edge: where the head stands beside the first row, and how far up and down it goes.</summary>
    public float headInRow = 180, headHighest = 260, headLowest = 1260;

    [State] private bool awaitsFocus;

    private static ModMaze Maze => Client.Maze;

    /// <summary>The row of the current floor, or of the top one when all are passed.</summary>
    private static int RowOfHead => Math.Max(1, Maze.MazeDatas.Count + 1 - Maze.CurMazeID);

    public static void Show()
    {
        if (Maze.GetFunc().CheckUnlocked()) UI.Dialog.ShowUI<MazeTowerBoard>(ThisInfo);
    }

    protected override void OnEnabled() => this.ListenWhileShown(Redraw, EventEnum.System_OverDay, EventEnum.Player_VIPLevelUp);

    public override void SetData()
    {
        ShowCounts("剩余扫荡次数");
        List<object> rows = [SkyMarker, .. Maze.MazeDatas.Values.Reverse(), BottomMarker];
        levelCotent.setData(rows, false, () =>
        {
            levelCotent.Index = rows.Count - Maze.CurMazeID - indexOffset;
            awaitsFocus = FocusManager.Ins.Enable;
        });
        imageHead.Show(Client.Me.Avatar.Content);
        taskRedPoint.SetData(Client.Task.MazeTowerNotifyMark);
        Client.Leaderboard.GetMazeLeaderBoard((success, leaders) =>
        {
            if (success && this.Exists()) ShowLeaders([.. leaders!.Cast<MazeLeaderInfo>()]);
        });
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        Redraw();
    }

    private void Redraw()
    {
        levelCotent.RefreshItemData();
        imageHead.Show(Client.Me.Avatar.Content);
        ShowCounts("剩余挑战次数");
    }

    private void ShowCounts(string caption)
    {
        txtLeftUse.Value = $"{caption}：{UIData.StrColorDarkGreen}{Maze.LeftSweepTimes}/{Maze.DailyCanSweepTimes}{UIData.StrColorEnd}";
        // Tickets count on the left only, which would make "3/1" a riddle.
        txtTickets.Value = $"含登塔令{Maze.Tickets}";
        txtTickets.Host.Parent!.Active = Maze.Tickets > 0;
        txtLeftbuy.Value = $"（剩余购买次数：{Maze.LeftBuySweepTimes}）";
    }

    private void ShowLeaders(List<MazeLeaderInfo> leaders)
    {
        for (int i = 0; i < txtRanks.Length; i++)
            (txtRanks[i].Value, txtRankIndexs[i].Value) = i < leaders.Count ? (leaders[i].Nickname, $"{leaders[i].MazeID - 1}层") : ("暂无排名", "");
    }

    /// <summary>The head follows its floor, and waits at the edge while that is out of sight.</summary>
    protected override void OnLateFrame()
    {
        var depth = Math.Clamp(RowOfHead * levelCotent.cellHeight + headInRow - levelCotent.BarValue, headHighest, headLowest);
        goMyHead.LocalPosition = goMyHead.LocalPosition with { Y = -depth };
        if (awaitsFocus) FocusCurrentFloor();
    }

    /// <summary>Its cell joins the focus a few frames after the list has come to it.</summary>
    private void FocusCurrentFloor()
    {
        if (!UI.Dialog.IsOnTop(ThisInfo.Type) || levelCotent.GetItem(RowOfHead)?.Get<FocusItem>() is not { } floor) return;
        if (FocusManager.Ins.LastFocusItems?.Contains(floor) != true) return;
        awaitsFocus = false;
        FocusManager.Ins.Focus(floor);
    }

    /// <summary>The floor stands one row lower than on opening. A television hasn't got that row.</summary>
    public void ShowNowTower() => levelCotent.Index = Maze.MazeDatas.Count + (Client.Config.IsTVMode ? 2 : 1) - Maze.CurMazeID - indexOffset;

    public void ShowTowerRank() => RankingBoard.Show(UIRankingType.MazeTower);
    public void ShowTask() => MazeTaskDialog.Show();
    public void ShowRule() => CommonRuleDialog.Show(Maze.GetFunc()!);

    public void BuySweep()
    {
        if (Maze.LeftBuySweepTimes < 1) TextTip.Show("今日购买次数已经达上限");
        else if (UI.Interface.CheckGems(Maze.BuySweepGemCost))
            NoticeTip.Show(new($"是否花费 {UIData.StrColorDarkRed}{Maze.BuySweepGemCost}{UIData.StrColorEnd} 元宝购买一次扫荡次数？", () => Maze.BuySweep(_ =>
            {
                if (this.Exists()) Redraw();
            })));
    }
}

/// <summary>A floor of the tower, or its foot.</summary>
public class MazeTowerItem : BaseLoopListItem
{
    /// <summary>So many floors above the current one show what they bring.</summary>
    private const int Previewed = 3;

    public SceneObject goLocked, goTxtLevel, goCanEnteer, goSweep, goReward, goPass, goNow;
    public Text txtLevel, txtSweep;
    public Image imgBack;
    public CommonItemIcon rewardIcon;

    [State] private MazeData? data;

    private static ModMaze Maze => Client.Maze;
    private static string CurrentFloor => $"{UIData.StrColorGreen}{Maze.CurMazeID}{UIData.StrColorEnd}";

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        this.data = data as MazeData;
        imgBack.Host.Active = data is not MazeTowerBoard.SkyMarker;
        RefreshData();
    }

    public override void RefreshData()
    {
        var state = data?.State;
        Host.Name = data is null ? "Bottom" : $"{data.ID}";
        goTxtLevel.Active = data is not null;
        imgBack.Sprite = AtlasManager.GetSpriteNotAtlas("MazeTower", data is null ? "MazeTowerBottom" : "MazeTower");
        goLocked.Active = state == MazeTowerState.Locked;
        goSweep.Active = state == MazeTowerState.CanSweep;
        goPass.Active = state == MazeTowerState.Pass;
        goCanEnteer.Active = goNow.Active = state == MazeTowerState.Unlocked;
        goReward.Active = goLocked.Active && data!.ID - Maze.CurMazeID <= Previewed;
        if (data is null) return;
        rewardIcon.SetItemIconData(data.FirstRewardList[0].Data, data.FirstRewardList[0].Amount);
        txtSweep.Value = Maze.LeftSweepTimes > 0 ? $"可以扫荡{Maze.LeftSweepTimes}次" : $"剩余购买扫荡{Maze.LeftBuySweepTimes}次";
        txtLevel.Value = $"第 {UIData.StrColorDarkGreen}{data.ID}{UIData.StrColorEnd} 层";
    }

    public void Tap()
    {
        if (data is null) return;
        var refusal = data.State switch
        {
            MazeTowerState.Locked => $"先去挑战完 {CurrentFloor} 层再来吧！",
            MazeTowerState.Pass when Maze.CanSweep => null,
            MazeTowerState.Pass => Maze.CurMazeInfo.IsAllPass ? "恭喜已经全部通关啦！" : $"已经挑战成功了呢！去挑战 {CurrentFloor} 层试试吧~",
            _ => Client.Campaign.IsBusyWithBoss ? "等挑战大妖结束再来挑战吧！" : null,
        };
        if (refusal is null) MazeTowerStartDialog.Show(data);
        else TextTip.Show(refusal);
    }
}

/// <summary>The tower in the city.</summary>
public class MazeName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Maze.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.Maze.NotifyMark;

    public void Show() => MazeTowerBoard.Show();
}
