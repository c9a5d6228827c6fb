namespace Tests.Campaign;

using Game;
using GameClient;
using GameUI;
using LocalServer;

/// <summary>The steps that tests of the campaign share.</summary>
public static class CampaignPlay
{
    /// <summary>A player who has beaten one level less than his own stands at the board of his idle level.</summary>
    /// <param name="onNewLevel">He has gone on to the level that he hasn't beaten, and its boss can be called.</param>
    public static GameHost Begin(int level, bool onNewLevel = false)
    {
        var game = new GameHost();
        game.Begin(level, Population.None);
        game.Login();
        Client.Campaign.EnterDefaultHook();
        game.WaitForAnswers();
        if (onNewLevel) Client.Campaign.Item(1000 + level)!.StartGame();
        AdventurePlayBoard.Show();
        game.WaitForAnswers();
        game.Until(() => !LoadingBar.IsShowing && GameModeCampaign.Ins is not null);
        if (onNewLevel) game.Time.Advance(TimeSpan.FromMinutes(1));
        Client.Campaign.MazeCountTime = 0;
        return game;
    }

    /// <summary>Until the boss has appeared and heroes can fall.</summary>
    public static Enemy MeetBoss(this GameHost game)
    {
        game.Until(() => Hero.CurrentAliveLeader is { characterHealth.isNeverHurt: false } && Client.Campaign.IsFightBoss);
        return GameModeCampaign.Ins!.LevelBoss!;
    }

    /// <summary>Fails unless the idle fight finishes one more wave.</summary>
    public static void SeeAWaveEnd(this GameHost game)
    {
        var waves = game.Heard(EventEnum.GameScene_EndWave);
        game.Until(() => waves.Count > 0, 90);
    }

    /// <summary>The arguments of each such event from now on.</summary>
    public static List<object?[]> Heard(this GameHost game, EventEnum type)
    {
        List<object?[]> heard = [];
        Client.EventMgr.AddListener(type, (_, args) => heard.Add(args));
        return heard;
    }

    /// <summary>Fails unless a new login finds what the client believes now.</summary>
    public static void AgreesWithServer(this GameHost game)
    {
        game.WaitForAnswers();
        var before = Standing();
        game.Restart();
        game.Login();
        Assert.Equal(before, Standing());

        static object Standing() =>
            (Client.Campaign.ClearLevel, Client.Campaign.NowHook, Client.Campaign.TotalRank, Client.Campaign.BoxCount, Client.Me.Gem.Amount,
                Client.Me.Gold.NowValue, Client.Me.Level.NowValue, Client.Me.Stamina.NowValue, Client.Me.AdventureValue.NowValue);
    }
}
