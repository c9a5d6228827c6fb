/*
 * Plays the prologue on a touch screen, whole, skipped or broken off. The constructor taps through
 * the login until the skip button shows; PlayAlong then taps what the game asks for, and each test
 * ends in BeginTheGame, which enters the campaign and checks that nothing of the prologue is left.
 */
namespace Tests.Scripted;

using Engine;
using Game;
using GameClient;
using GameUI;

[Collection("client")]
public sealed class PrologueTests : IDisposable
{
    private readonly GameHost game = new();

    public PrologueTests()
    {
        foreach (var button in new[] { "游客登录", "继续", "同意", "进入游戏" }) game.Tap(button);
        game.See("跳过");
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Both are needed: the board must be open and its scene be the current one.
    /// </summary>
    private static bool IsAtTheChoice => ChooseHeroBoard.Ins is { GoThis.Active: true } && Scenes.Current == UISceneName.SCENE_CHOOSE_CHARACTER;

    /// <summary>Taps whatever asks for it, once a second.</summary>
    private void PlayAlong(float seconds)
    {
        for (double end = Clock.RealTime + seconds; Clock.RealTime < end && !IsAtTheChoice; game.Play(1))
        {
            // At most one tap a round, on the first of the three names that can be reached.
            if (new[] { "Click", "fingerClick", "GoBtn" }.FirstOrDefault(name => ShownElements.Reach(name) is not null) is { } asked) game.Tap(asked);
            // The king waits until his minions have fallen.
            Assert.True(Enemy.enemies.Count < 2 || Enemy.enemies.TrueForAll(enemy => enemy.enemyDef.BossType == BossType.Normal));
        }
    }

    private void BeginTheGame()
    {
        game.Tap("踏入江湖");
        game.Until(() => GameModeCampaign.Ins is not null && UI.Load.CurrentLoad == UIType.None);
        // No script running, time at normal speed and no help open, however the prologue ended.
        Assert.Equal((false, 1, UIType.None), (Client.Script.IsScriptRunning, Clock.TimeScale, UI.Help.CurrentHelp));
        Assert.False(GameHost.IsShown("跳过"));
    }

    [Fact]
    public void It_takes_about_a_minute_and_leads_to_the_choice_of_a_name()
    {
        double start = Clock.RealTime;
        PlayAlong(120);
        // PlayAlong stops as soon as the choice is there, so this is the time of arrival; running
        // into its limit of 120 would fail here.
        Assert.InRange(Clock.RealTime - start, 45, 90);
        BeginTheGame();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(8)]
    [InlineData(25)]
    [InlineData(48)]
    public void It_can_be_skipped_at_any_moment(int seconds)
    {
        PlayAlong(seconds);
        game.Tap("跳过");
        game.Until(() => IsAtTheChoice, seconds: 2);
        // Gives anything that the skipped script left behind time to show itself before the
        // checks.
        game.Play(6);
        BeginTheGame();
    }

    [Fact]
    public void It_can_be_skipped_while_somebody_talks()
    {
        game.See("点击继续");
        game.Tap("跳过", seconds: 2);
        game.Until(() => IsAtTheChoice, seconds: 2);
        BeginTheGame();
    }

    [Fact]
    public void Who_leaves_in_the_middle_finds_the_choice_next_time()
    {
        // Well within the prologue, which lasts at least 45 seconds.
        PlayAlong(12);
        game.Restart();
        // The login is remembered, so this one button is enough after the restart.
        game.Tap("进入游戏");
        game.Until(() => IsAtTheChoice, seconds: 10);
        BeginTheGame();
    }
}
