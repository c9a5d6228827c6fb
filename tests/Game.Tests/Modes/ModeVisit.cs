namespace Tests.Modes;

using System.Runtime.CompilerServices;
using Engine;
using Game;
using GameClient;
using GameUI;
using NorPlugin.Pack.Socket;
using Tests.Towers;

/// <summary>The moments of a visit to a mode, in their order.</summary>
public enum Moment { Board, SetUp, Loading, Fight, Ending, ResultPending, ResultShown }

/// <summary>A player at noon, when every mode is open. His idle team is a single hero, so the others have no buffs outside of a mode's fight.</summary>
public sealed class ModeVisit : IDisposable
{
    /// <summary>Coarse frames: these visits are about screens and requests, not blows.</summary>
    public const float Frame = 0.1f;

    /// <summary>What leads out of a question, a result and a fight. The first that can be reached is pressed.</summary>
    private static readonly string[] Exits =
        ["butOK", "收下", "确定", "点击任意位置继续", "点击确认键继续", "退出战斗", "返回", "认输", "逃跑", "btnQuit", "QuitButton", "btnPause", "继续战斗", "btnBack"];

    /// <param name="Menu">Where its fights lead back to.</param>
    /// <param name="SetUp">From the board to the last screen before the fight.</param>
    /// <param name="Finish">Ends the fight in the way that the server is told of.</param>
    private sealed record Way(UIType Menu, Action Open, Action SetUp, Action Finish);

    private readonly GameMode mode;
    private readonly Way way;

    public GameHost Game { get; }

    public ModeVisit(GameMode mode, bool isTv = false)
    {
        Game = new GameHost(settings => settings["TVMode"] = isTv);
        this.mode = mode;
        way = WayOf(mode);
        Game.Begin(level: 50);
        Game.Login();
        BossSceneSelecter.SetBossCGReaded();
        Client.Glory.SaveDefenceTeam(new TeamInfo(Client.Campaign.Team), null);
        var alone = new TeamInfo();
        alone.SetHero(Client.Campaign.Team.Leader);
        Client.Campaign.SaveTeam(alone, null);
        Game.WaitForAnswers();
        OpenMain();
    }

    private Way WayOf(GameMode wanted) => wanted switch
    {
        GameMode.Arena => new(UIType.Menu_Arena, ArenaBoard.Show, () => Find<ArenaEnemyItem>().FightPrepare(), WinDuel),
        GameMode.Glory => new(UIType.Menu_Glory, GloryBoard.Show, () => Find<GloryBoard>().BtnEnterGlory(), WinDuel),
        GameMode.Mine => new(UIType.Menu_Mine, MineBoard.Show, ChooseSpot, WinDuel),
        GameMode.Maze => new(UIType.Menu_MazeTower, MazeTowerBoard.Show, () => FightPrepareBoard.Show(FightPrepareClass.Maze), BeatMazeBoss),
        GameMode.Trial => new(UIType.Menu_TrialsLevel, () => TrialsLevelBoard.Show(OpenChapter), ChooseTrial, () => GameModeTrial.Ins!.GameWin(null)),
        GameMode.Conquest => new(UIType.Menu_Conquest, ConquestBoard.Show, ChooseStage, WinDuel),
        _ => new(UIType.Menu_WorldBoss, WorldBossBoard.Show, () => Find<WorldBossBoard>().EnterWorldBossButton(), () => GameManager.ins.GameTimeUp()),
    };

    private static TrialChapter OpenChapter => Client.Trial.GetAllChapters().First(chapter => chapter is { TodayCanEnter: true, HeroType: 0 });
    private static bool IsIdling => GameManager.ins is { GameMode: GameMode.Campaign, holdGame: false } && Client.Game.Mode == GameMode.Campaign;
    private static bool IsCovered => LoadingBar.IsShowing || WaitingTip.IsUp || NoticeTip.TipDatas.Count > 0;
    private static bool IsWireQuiet => WebSocketPack.Ins is { IsAlive: true, IsSending: false } && Client.DataPack.FindPack(_ => true) is null;

    private bool IsFighting => !LoadingBar.IsShowing && GameManager.ins is { NotInBattle: false } fight && fight.GameMode == mode;

    public void OpenMain()
    {
        GameUIInterface.EnterIdleLevel(MainUI.Show);
        Until(() => IsIdling && !IsCovered);
    }

    public void OpenBoard() => way.Open();

    /// <summary>From the main screen, on a day of its own, so that no limit or wait of the visit before is in the way.</summary>
    public void GoTo(Moment moment)
    {
        PassADay();
        Action[] steps = [ReachBoard, ReachSetUp, ReachLoading, ReachFight, EndFight, () => Until(() => WaitingTip.IsUp), AwaitResult];
        foreach (var step in steps[..((int)moment + 1)]) step();
    }

    public void PassADay()
    {
        int changes = 0;
        void Count(EventEnum type, object?[] args) => changes++;
        Client.EventMgr.AddListener(EventEnum.System_OverDay, Count);
        Game.Time.Advance(TimeSpan.FromDays(1));
        Client.System.CheckDaytime();
        // The change waits for an answer that is under way.
        Until(() => changes > 0);
        Client.EventMgr.RemoveListener(EventEnum.System_OverDay, Count);
        Assert.Equal(1, changes);
    }

    private void ReachBoard()
    {
        OpenBoard();
        Until(() => UI.Dialog.IsOnTop(way.Menu) && !IsCovered);
        Game.WaitForAnswers();
    }

    private void ReachSetUp()
    {
        way.SetUp();
        if (mode != GameMode.Glory) Until(() => UI.Dialog.IsOnTop(UIType.Menu_FightPrepare));
    }

    private void ReachLoading()
    {
        if (mode != GameMode.Glory)
        {
            var board = FightPrepareBoard.instance!;
            foreach (var hero in board.Preparation.GetHeros().OrderByDescending(hero => hero.BattlePoint))
                if (!board.TeamInfo.IsInTeam(hero.Data.ID) && !board.IsFallen(hero)) board.AutoAddTeamMember(hero);
            Game.Tap(board.Preparation.ConfirmText);
        }
        Until(() => LoadingBar.IsShowing && Client.Game.MapInfo is not (null or CampaignInfo));
        Assert.Contains(Client.Game.GameInfo.Team!.Members, hero => hero.Buffs is not null && !Client.Campaign.Team.Members.Contains(hero));
    }

    private void ReachFight()
    {
        if (mode == GameMode.Maze)
        {
            // Straight to the boss, whose fight alone has a result for the server.
            Until(() => !LoadingBar.IsShowing && MazeChallenge.instance is { Corner.Active: true });
            new BossCardItemEvent().SelectedFinished(_ => { }, MazeChallenge.instance!.GetCurrentCard!);
        }
        Until(() => IsFighting && Hero.CurrentAliveLeader is not null);
    }

    private void EndFight()
    {
        Game.WaitForAnswers();
        way.Finish();
    }

    /// <summary>Without waiting for anything.</summary>
    public void EndFightAtOnce() => way.Finish();

    private void AwaitResult() => Until(() => !WaitingTip.IsUp && Exits[1..5].Any(exit => ShownElements.Reach(exit) is not null));

    private static void WinDuel() => GameManager.ins.GameWin(null);

    private void BeatMazeBoss() => Until(() =>
    {
        TowerPlay.Kill(GameModeMaze.Ins!.WaveEnemies.Where(enemy => enemy.characterHealth.isAlive));
        return !GameModeMaze.Ins.isFighting;
    });

    private void ChooseSpot()
    {
        List<MineInfo> spots = [];
        for (int area = ModMine.MinePageMin; area <= ModMine.MinePageMax; area++)
            Client.Mine.InitInfo(Client.Mine.GetRequireMinePage(Client.Me.Level), area, (_, page) => spots.AddRange(page!));
        Game.WaitForAnswers();
        MineInfoDialog.Show(spots.First(spot => spot is { IsOccupied: true, InSafeTime: false, IsLocked: false }));
        Game.Tap("抢夺");
    }

    private static void ChooseTrial()
    {
        UIInfo.battleLevel = OpenChapter.Trials[0];
        FightPrepareBoard.Show(FightPrepareClass.Trials);
    }

    private void ChooseStage()
    {
        if (Client.Conquest.GetConquest() is { CanGetReward: true } won)
        {
            won.GetReward((_, _) => Find<ConquestBoard>().SetData());
            Game.WaitForAnswers();
        }
        // Whoever was left in mid-fight has fallen, but each day lets him begin anew.
        if (Client.Conquest.GetAvailableHeros(isAlive: true).Count == 0)
        {
            Game.Tap("重置");
            Game.Tap("确定");
        }
        Game.Tap("挑战");
    }

    /// <summary>Presses whatever the screen offers for getting out, until he is in a menu; from there he goes to the main screen.</summary>
    public void GoHome() => Until(() =>
    {
        if (!IsCovered && IsIdling && UI.Dialog.IsOnTop(UIType.Dialog_MainMenu_Main)) return IsWireQuiet;
        string[] exits = Client.Game.MapInfo is null or CampaignInfo ? ["butOK", "确定", "主城", "btnClose", "btnBack"] : Exits;
        if (!LoadingBar.IsShowing && exits.FirstOrDefault(exit => ShownElements.Reach(exit) is not null) is { } found) Game.Tap(found);
        return false;
    }, "Getting home");

    /// <summary>The idle level runs at its own pace, the main screen takes a tap, and nothing is left of the fight.</summary>
    public void AssertAtHome()
    {
        float fought = GameManager.ins.TotalTime;
        Game.Play(0.5f, Frame);
        Assert.True(IsIdling && !IsCovered && GameManager.ins.TotalTime > fought, "The idle level rests");
        Assert.Equal((UIType.Dialog_MainMenu_Main, UIType.None), (UI.Dialog.CurrentMenu, UI.Dialog.CurrentDialog));
        Until(() => ShownElements.Reach("任务") is not null);
        Assert.Equal((1, 0), (Clock.TimeScale, CharacterAttack.extraAttackDistance));
        Assert.Equal(Client.Campaign.Team.Members, Client.Me.GetMyHeros().Where(hero => hero.Buffs is not null || hero.Artifact is not null));
    }

    private T Find<T>() where T : Component
    {
        Until(() => World.Find<T>() is not null);
        return World.Find<T>()!;
    }

    private void Until(Func<bool> holds, [CallerArgumentExpression(nameof(holds))] string what = "") =>
        Game.Until(holds, 40, Frame, what);

    public void Dispose() => Game.Dispose();
}
