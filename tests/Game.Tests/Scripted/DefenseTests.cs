/*
 * Plays defence fights on a map made up by the test and checks how they end. Defend logs in,
 * builds the waves and starts an Outpost, whose overrides write the outcome into the story instead
 * of passing it on; a listener adds each wave that starts. PlayOut runs the fight to its end, and
 * the test compares the whole story, so a missing, extra or misplaced event fails it.
 */
namespace Tests.Scripted;

using Game;
using GameClient;
using GameUI;

[Collection("client")]
public sealed class DefenseTests : IDisposable
{
    private readonly GameHost game = new();
    private readonly List<string> story = [];

    public void Dispose() => game.Dispose();

    private sealed class Outpost(MapData data, int seconds, List<string> story) : MapInfo(data)
    {
        public override void StartGame(Action<bool>? onDone = null)
        {
            var team = new TeamInfo();
            team.SetHeros([new Fighter("云归鹤").Make(30), new Fighter("程羽").Make(30)]);
            InitEnemy();
            InitDrop();
            Enter(GameMode.Defense, team, seconds);
        }

        public override void GameWin(Action<bool>? onDone) => Report($"won {Client.Game.GameInfo.ClearRank}", onDone);
        public override void GameFail(Action<bool>? onDone) => Report("lost", onDone);

        /// <summary>
        /// Answers at once with true, so that the game goes on to its result screen.
        /// </summary>
        private void Report(string outcome, Action<bool>? onDone)
        {
            story.Add(outcome);
            onDone?.Invoke(true);
        }
    }

    private void Defend(int enemyLevel, int seconds = 90)
    {
        game.Login();
        MainUI.Show();
        EnemyGroup Wave(int count) =>
            new() { Enemys = [.. Enumerable.Range(0, count).Select(_ => new EnemyDef { ID = 9001, Rank = 1, Level = enemyLevel, Drop = 1 })] };
        // The empty third group ends the fight as won; the one behind it must never start, so the
        // story stops at "wave 1".
        var data = new MapData { SceneName = "defense", LevelData = new LevelData { EnemyGroups = [Wave(2), Wave(3), Wave(0), Wave(1)] } };
        // This map is built by hand and has no drops, so it borrows those of the current campaign.
        data.DropItems.AddRange(Client.Campaign.GetNowHookCampaign()!.Data.DropItems);
        // Has to listen before StartGame, or "wave 0" could be missed.
        Client.EventMgr.AddListener(EventEnum.GameScene_StartWave, (_, args) => story.Add($"wave {args[2]}"));
        new Outpost(data, seconds, story).StartGame();
        game.See("第1波");
        game.Until(() => GameManager.ins.gameStarted);
        GameManager.ins.AutoUseSkill = true;
    }

    private void PlayOut()
    {
        game.Until(() => GameManager.ins.gameIsOver, seconds: 200);
        // Five seconds more, in which a second outcome would still get into the story.
        game.Play(5);
    }

    [Fact]
    public void Waves_come_until_an_empty_one_and_a_fallen_hero_costs_a_star()
    {
        Defend(enemyLevel: 1);
        // One hero falls at the very start: control must pass to the other, and the win is worth
        // 2.
        Hero.HeroList[0]!.characterHealth.Suicide();
        Assert.Same(Hero.HeroList[1], Hero.currentControledHero);
        PlayOut();
        Assert.Equal(["wave 0", "wave 1", "won 2"], story);
        Assert.True(Client.Game.GameInfo.Reward.GoldReward > 0);
        Assert.True(UI.Dialog.IsOnTop(AdventureWinDialog.ThisInfo.Type));
    }

    [Theory]
    [InlineData(100, 90)]
    [InlineData(30, 3)]
    public void It_is_lost_once_by_death_or_by_the_clock(int enemyLevel, int seconds)
    {
        Defend(enemyLevel, seconds);
        PlayOut();
        Assert.Equal(["wave 0", "lost"], story);
        Assert.True(UI.Dialog.IsOnTop(DefeatBoard.ThisInfo.Type));
    }
}
