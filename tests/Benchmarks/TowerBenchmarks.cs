/*
 * Plays whole maze, trial and conquest fights and prints a line for each, to be judged by eye, as
 * nothing is asserted. Each benchmark begins a game at a chosen level, starts the mode's fight and
 * hands the game to TowerFight.Watch, which steps it until the fight ends or time runs out. The
 * fights are read through static state such as Client and Hero, so one game is disposed before the
 * next begins.
 */
namespace Benchmarks;

using System.Text.Json.Nodes;
using Engine;
using Game;
using GameClient;
using GameUI;
using LocalServer;
using Tests;
using Tests.Campaign;
using Tests.Towers;

/// <summary>For whoever tunes the maze: how a middling player fares on each floor, at the level at which he comes to it.</summary>
internal sealed class MazeBenchmark : IBenchmark
{
    private const int FirstLevel = 20, LastLevel = 100, Floors = 60;

    public void Run()
    {
        for (int floor = 1; floor <= Floors; floor++)
        {
            // Multiplying before dividing keeps the integer steps even: floor 1 gives 20, floor 30
            // gives 20 + 29 * 80 / 59 = 59, and floor 60 gives 100. With 80 / 59 taken first, the
            // last floor would stop at 79.
            var level = FirstLevel + (floor - 1) * (LastLevel - FirstLevel) / (Floors - 1);
            using var game = TowerPlay.Begin(level, prepare: state => state["Maze"] = new JsonObject { ["MazeID"] = floor });
            FightPrepareBoard.Show(FightPrepareClass.Maze);
            game.SetOut(GameMode.Maze);
            var monsters = Fight(game, Client.Maze.CurMazeInfo.FightMonster);
            // The boss is fought in the same game with whatever the monsters left of the team, and
            // only if a leader is still alive.
            var boss = Hero.CurrentAliveLeader is null ? "not met" : Fight(game, () => Client.Maze.CurMazeInfo.FightMazeBoss(null));
            Console.WriteLine($"maze: floor {floor,2}, level {level,3}, power {Client.Maze.Team.TotalBattlePoint,6}: monsters {monsters}; boss {boss}");
        }
    }

    private static string Fight(GameHost game, Action begin)
    {
        begin();
        // Watch takes a fight that isn't on for one that is over, so the start has to be waited
        // for.
        game.Until(() => GameModeMaze.Ins!.isFighting);
        return TowerFight.Watch(game, () => GameModeMaze.Ins!.isFighting, () => Hero.CurrentAliveLeader is not null);
    }
}

/// <summary>For whoever tunes the trials: how a middling player fares on each level, when it has just opened to him.</summary>
internal sealed class TrialBenchmark : IBenchmark
{
    public void Run()
    {
        List<TrialData> levels;
        // This game serves only to list the trials. The list is filled before the game is
        // disposed, so the loop below needs nothing from it.
        using (TowerPlay.Begin(1)) levels = [.. Client.Trial.GetAllChapters().SelectMany(chapter => chapter.Trials.Values).Select(level => level.Data)];
        foreach (var level in levels)
        {
            using var game = TowerPlay.Begin(level.EnterLevel);
            UIInfo.battleLevel = Client.Trial.Item(level.MapID);
            FightPrepareBoard.Show(FightPrepareClass.Trials);
            game.SetOut(GameMode.Trial);
            var (fight, team) = (GameModeTrial.Ins!, Client.Trial.GetTeam());
            // The parts of the text are evaluated from left to right: Watch plays the fight first,
            // so CurrentWave is the wave in which it ended.
            Console.WriteLine($"trial: {level.MapID}, level {level.EnterLevel,3}, {team.ActualCount} heroes of power {team.TotalBattlePoint,6}: "
                + $"{TowerFight.Watch(game, () => fight.isFight, () => fight.IsWon == true)} in wave {fight.CurrentWave}");
        }
    }
}

/// <summary>For whoever tunes the conquest: how far a middling player comes who always sends his five strongest.</summary>
internal sealed class ConquestBenchmark : IBenchmark
{
    private static readonly int[] Levels = [28, 40, 60, 80, 100];

    public void Run()
    {
        foreach (var level in Levels)
        {
            using var game = TowerPlay.Begin(level, Population.Quiet);
            // The stage and the living heroes are asked for anew after each fight. The run ends
            // when the current stage is no longer UnPass or when nobody is left to send.
            while (Current(game) is { State: ConquestState.UnPass } stage && Client.Conquest.GetAvailableHeros(isAlive: true) is { Count: > 0 } alive)
            {
                Client.Conquest.Team.SetHeros(alive.OrderByDescending(hero => hero.BattlePoint).Take(Client.Conquest.Team.HerosLimit));
                // Listening begins before the fight does, so that its end can't be missed. Watch
                // takes the fight as on while this list is empty.
                var ends = CampaignPlay.Heard(game, EventEnum.Game_Conquest_End);
                stage.StartGame();
                game.Until(() => GameManager.ins?.GameMode == GameMode.Conquest && !LoadingBar.IsShowing);
                Console.WriteLine($"conquest: level {level,3}, stage {stage.Data.MapID,2}, {alive.Count,2} heroes left, power "
                    + $"{Client.Conquest.Team.TotalBattlePoint,6} against {stage.EnemyPlayer.Team!.TotalBattlePoint,6}: "
                    + TowerFight.Watch(game, () => ends.Count == 0, () => stage.CanGetReward));
                stage.GetReward(null);
                UI.Interface.ExitGame(UIBackType.Back);
                game.ComeBackTo(UIType.Menu_Conquest);
            }
        }
    }

    /// <summary>
    /// The answer comes through a callback, so the game is stepped until it has arrived.
    /// </summary>
    private static ConquestInfo Current(GameHost game)
    {
        ConquestInfo? current = null;
        Client.Conquest.FetchCurrent((_, stage) => current = stage);
        game.Until(() => current is not null);
        return current!;
    }
}

internal static class TowerFight
{
    /// <summary>Plays a fight to its end, and tells how it went.</summary>
    public static string Watch(GameHost game, Func<bool> isOn, Func<bool> isWon)
    {
        game.Step();
        // The team is fixed here, so those who fall later still count in the total of HPMax.
        var team = Hero.HeroList.Where(hero => hero.Exists()).Select(hero => hero!.characterHealth).ToList();
        var (start, lowest) = (Clock.GameTime, 1f);
        // HP below zero counts as zero, or one fallen hero would lower the share of the others: 50
        // and -20 of 100 each make 25%, not 15%. After 300 seconds of game time the fight is given
        // up and reported as open.
        for (; isOn() && Clock.GameTime < start + 300; game.Step())
            lowest = MathF.Min(lowest, team.Sum(health => MathF.Max(0, health.HP)) / team.Sum(health => health.HPMax));
        return $"{(isOn() ? "open" : isWon() ? "won " : "lost")} after {Clock.GameTime - start,3:0} s, down to {lowest,4:0%}";
    }
}
