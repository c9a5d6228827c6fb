namespace Tests.WorldBoss;

using Engine;
using Game;
using GameClient;
using GameUI;
using LocalServer;

/// <summary>A player who is logged in some seconds after a field has opened, and has seen the boss's entrance before.</summary>
public sealed class BossVisit : IDisposable
{
    public GameHost Game { get; }
    public WorldBossInfo Field { get; }

    public static GameModeFakeWorldBoss Room => GameModeFakeWorldBoss.Ins!;

    /// <param name="prepare">Changes him on the server before he logs in.</param>
    internal BossVisit(int level = 40, int secondsOpen = 60, Population population = Population.Quiet, Action<LocalServer.Game.Player>? prepare = null, bool isTv = false)
    {
        Game = new GameHost(settings => settings["TVMode"] = isTv);
        var now = Game.Time.GetUtcNow().ToOffset(TimeSpan.FromHours(8));
        Game.Time.Advance(now.Date.AddDays(1).AddHours(12).AddSeconds(secondsOpen) - now.DateTime);
        Game.Begin(level, population);
        if (prepare is not null) Game.OnServer(prepare);
        Game.Login();
        BossSceneSelecter.SetBossCGReaded();
        Field = Client.WorldBoss.GetCurrentField()!;
    }

    public void OpenBoard()
    {
        WorldBossBoard.Show();
        Game.Until(() => Scenes.Current == "BossShow");
    }

    /// <summary>From the main screen until his heroes stand in the room.</summary>
    public void Fight()
    {
        OpenBoard();
        Game.Tap("挑战");
        Game.Tap("开始战斗");
        Game.Until(() => GameModeFakeWorldBoss.Ins is { MinePlayer.CurrentHeros.Count: > 0 });
    }

    public void Fall()
    {
        // Some heroes have more than one life.
        for (int blow = 0; blow < 20 && Room.MinePlayer.state == FakeWorldBossPlayer.State.Playing; blow++)
        {
            Game.Play(0.2f);
            foreach (var hero in Room.MinePlayer.CurrentHeros) hero.characterHealth.Suicide();
        }
        Assert.Equal(FakeWorldBossPlayer.State.WaitTeamCD, Room.MinePlayer.state);
    }

    public void Leave()
    {
        Game.Tap("btnPause");
        Game.Tap("退出战斗");
        Game.See("伤害排行");
        Game.Until(() => GameModeFakeWorldBoss.Ins is null);
    }

    /// <summary>A second account whose team has set out. In ten minutes it could fell the boss several times.</summary>
    public OtherPlayer Rival()
    {
        var rival = Game.Join(100);
        rival.Ask("WorldBoss.Enter", Field.ID);
        rival.Ask("WorldBoss.Start", Field.ID, new System.Text.Json.Nodes.JsonArray());
        return rival;
    }

    public void Dispose() => Game.Dispose();
}
