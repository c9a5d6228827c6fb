namespace Tests.Towers;

using System.Text.Json.Nodes;
using Engine;
using Game;
using GameClient;
using GameUI;
using LocalServer;

/// <summary>The steps that tests of the towers share.</summary>
public static class TowerPlay
{
    /// <summary>On the main screen with the idle level running, on a Sunday, when all trials are open.</summary>
    /// <param name="prepare">Changes what the server has of the player, before he logs in.</param>
    public static GameHost Begin(int level, Population population = Population.None, Action<JsonObject>? prepare = null)
    {
        var game = new GameHost();
        var local = game.Time.GetUtcNow().ToOffset(TimeSpan.FromHours(8));
        game.Time.Advance(local.Date.AddDays(7 - (int)local.DayOfWeek).AddHours(12) - local.DateTime);
        game.Begin(level, population);
        if (prepare is not null) game.Edit(prepare);
        game.Enter();
        return game;
    }

    public static void LoginAgain(this GameHost game)
    {
        game.WaitForAnswers();
        game.Restart();
        game.Enter();
    }

    private static void Enter(this GameHost game)
    {
        game.Login();
        Client.Campaign.EnterDefaultHook();
        game.Until(() => !LoadingBar.IsShowing && GameModeCampaign.Ins is not null);
    }

    /// <summary>Fills the team on the set-up board with the strongest who can fight, and sets out.</summary>
    public static void SetOut(this GameHost game, GameMode mode)
    {
        game.Until(() => UI.Dialog.CurrentMenu == UIType.Menu_FightPrepare);
        var board = FightPrepareBoard.instance!;
        foreach (var hero in board.Preparation.GetHeros().OrderByDescending(hero => hero.BattlePoint))
            if (!board.TeamInfo.IsInTeam(hero.Data.ID) && !board.IsFallen(hero)) board.AutoAddTeamMember(hero);
        game.Tap(board.Preparation.ConfirmText);
        game.Until(() => GameManager.ins?.GameMode == mode && !LoadingBar.IsShowing);
    }

    /// <summary>Fails unless the player comes back to a menu, with the idle level running and its buffs on nobody else.</summary>
    public static void ComeBackTo(this GameHost game, UIType menu)
    {
        game.Until(() => UI.Dialog.IsOnTop(menu) && GameModeCampaign.Ins is not null && !LoadingBar.IsShowing);
        Assert.Equal(1, Clock.TimeScale);
        foreach (var team in new[] { Client.Maze.Team, Client.Trial.GetTeam(), Client.Conquest.Team }) Assert.Empty(team.BuffInfos);
    }

    public static void Kill(IEnumerable<CharacterCom?> fighters)
    {
        foreach (var fighter in fighters.ToList())
        {
            if (!fighter.Exists()) continue;
            // Some have a skill that saves them once.
            fighter.characterHealth.doPreDeath = null;
            fighter.characterHealth.Suicide();
        }
    }
}
