/*
 * Plays a tower of numbered stages through the client's screens, where heroes and guards keep
 * their wounds from one fight to the next. Begin opens the tower's board and Fight goes from there
 * into a fight, which a test ends by playing on, by TowerPlay.Kill or by letting the time run out.
 * Many checks come after LoginAgain, which restarts the client so that it shows what the server
 * has kept. The last test leaves the screens out and puts its requests to the server directly.
 */
namespace Tests.Towers;

using System.Text.Json.Nodes;
using Engine;
using Game;
using GameClient;
using GameUI;
using LocalServer;

/// <summary>
/// The tests read static state such as Client and Hero.HeroList. xUnit runs the tests of one
/// collection one after another, so no second game changes that state meanwhile.
/// </summary>
[Collection("client")]
public class ConquestTests
{
    private static ModConquest Conquest => Client.Conquest;
    /// <summary>
    /// Builds a new list at each call from those that still exist, so an index or a count holds
    /// just for that moment. Take what is needed before a kill.
    /// </summary>
    private static List<global::ArenaEnemy> Guards => [.. global::ArenaEnemy.arenaEnemies.OfType<global::ArenaEnemy>().Where(guard => guard.Exists())];

    private static GameHost Begin()
    {
        var game = TowerPlay.Begin(40, Population.Quiet);
        ConquestBoard.Show();
        return game;
    }

    /// <summary>
    /// Needs the board on screen. SetOut fills the team with the strongest who can fight and
    /// returns once the mode is Conquest.
    /// </summary>
    private static void Fight(GameHost game)
    {
        game.Tap("挑战");
        game.SetOut(GameMode.Conquest);
    }

    /// <summary>
    /// A share of full health from 0 to 1, so that it compares across fights whatever the fighter's
    /// maximum is.
    /// </summary>
    private static float ShareOf(CharacterCom fighter) => fighter.characterHealth.HP / fighter.characterHealth.HPMax;

    [Fact]
    public void A_won_stage_pays_its_chest_once_and_leads_on_and_a_reset_begins_anew()
    {
        using var game = Begin();
        var coins = Client.Me.ConquestCoin.Amount;
        Fight(game);
        // Nobody is killed by the test here: the fight runs its own course, hence the high limit.
        game.See("伤害统计", 100);
        game.Tap("确定");
        game.ComeBackTo(UIType.Menu_Conquest);
        game.Tap("领取");
        // The second tap comes before the reward is confirmed. A double payment would show below
        // as more than 30 coins.
        game.Tap("领取");
        game.See("登仙台奖励");
        game.Tap("确定");
        game.See("第\n二\n重");
        Assert.Equal(coins + 30, Client.Me.ConquestCoin.Amount);

        game.LoginAgain();
        ConquestBoard.Show();
        // After the claim the board opens at stage two. One step back shows the beaten stage,
        // which must offer no new fight.
        game.Tap("sprPrevButton");
        game.See("第\n一\n重");
        Assert.False(GameHost.IsShown("butStart"));
        game.Tap("重置");
        game.Tap("确定");
        game.See("挑战");
        Assert.Equal((1, 0), (Conquest.GetConquest()!.Data.MapID, Conquest.RemainResetTimes));
        Assert.All(Client.Me.GetMyHeros(), hero => Assert.Equal(1, hero.ConquestLife));
        // No reset is left, yet the question still comes first; the refusal follows the
        // confirmation.
        game.Tap("重置");
        game.See("是否重置登仙台？");
        game.Tap("确定");
        game.See("重置次数不足，提升VIP特权等级增加重置次数。");
    }

    [Fact]
    public void It_is_fought_by_hand_until_its_switch_is_on_and_asking_to_give_up_breaks_no_cast_off()
    {
        using var game = Begin();
        Fight(game);
        Assert.False(GameManager.ins.AutoUseSkill);
        game.Tap("btnAuto");
        Assert.True(GameManager.ins.AutoUseSkill);
        game.Until(() => !GameManager.ins.NotInBattle && Caster() is not null, 60);
        // Kept in a variable because Caster() searches anew and could find another hero. The same
        // one must still be casting after the question was opened and dismissed.
        var caster = Caster()!;
        game.Tap("认输");
        game.Tap("取消");
        Assert.True(caster.characterState.IsCurrentState(CharacterFSM.State.Skill));

        static Hero? Caster() => Hero.HeroList.Find(hero => hero.Exists() && hero.characterState.IsCurrentState(CharacterFSM.State.Skill));
    }

    [Fact]
    public void Wounds_and_deaths_of_both_sides_outlast_a_time_up_and_a_login()
    {
        using var game = Begin();
        Fight(game);
        var (fallen, hurt, fallenGuard, hurtGuard) = (Hero.HeroList[0]!, Hero.HeroList[1]!, Guards[0], Guards[1]);
        // IDs and the count are noted before the kill and the login, since the fighters of the
        // next fight are looked up by ID.
        var (fallenId, hurtId, guardId, guards) = (fallen.info.Data.ID, hurt.info.Data.ID, hurtGuard.characterState.heroInfo.Data.ID, Guards.Count);
        TowerPlay.Kill([fallen, fallenGuard]);
        hurt.characterHealth.HP = 0.4f * hurt.characterHealth.HPMax;
        hurtGuard.characterHealth.HP = 0.25f * hurtGuard.characterHealth.HPMax;
        GameManager.ins.GameTimeUp();
        game.Tap("点击任意位置继续");
        game.ComeBackTo(UIType.Menu_Conquest);

        game.LoginAgain();
        ConquestBoard.Show();
        game.See("挑战");
        Assert.DoesNotContain(Conquest.GetAvailableHeros(isAlive: true), hero => hero.Data.ID == fallenId);
        // Puts the hurt hero in without the set-up board, whose SetOut would add the strongest. He
        // is thus expected first in HeroList below.
        Conquest.Team.SetHero(hurtId);
        Conquest.GetConquest()!.StartGame();
        game.Until(() => GameManager.ins?.GameMode == GameMode.Conquest);
        // Kept short, because further blows would move the shares out of the tolerance of 0.01.
        game.Play(0.3f);
        Assert.Equal(guards - 1, Guards.Count);
        Assert.Equal(0.4, ShareOf(Hero.HeroList[0]!), 0.01);
        Assert.Equal(0.25, ShareOf(Guards.Single(guard => guard.characterState.heroInfo.Data.ID == guardId)), 0.01);
    }

    [Fact]
    public void Who_closes_the_program_in_mid_fight_has_lost_all_who_fought()
    {
        using var game = Begin();
        Fight(game);
        HashSet<int> fighters = [.. Conquest.Team.Members.Select(hero => hero.Data.ID)];
        game.LoginAgain();
        ConquestBoard.Show();
        game.See("挑战");
        Assert.All(Client.Me.GetMyHeros(), hero => Assert.Equal(fighters.Contains(hero.Data.ID) ? 0 : 1, hero.ConquestLife));
        // The guards' side loses nothing either: what was done to them in the broken-off fight
        // does not count.
        Assert.All(Conquest.GetConquest()!.EnemyPlayer.Damage, share => Assert.Equal(0, share));

        // Nobody is told to reset while others could still fight.
        foreach (bool isAnybodyLeft in new[] { true, false })
        {
            if (!isAnybodyLeft) Client.Me.GetMyHeros().ForEach(hero => hero.ConquestLife = 0);
            game.Tap("挑战");
            game.See("开始战斗");
            // NotEqual ties the two together: with somebody left the tip must not speak of a
            // reset, with nobody left it must.
            Assert.NotEqual(isAnybodyLeft, FightPrepareBoard.instance!.txtTip.Value.Contains("重置"));
            game.Tap("btnBack");
        }
    }

    [Fact]
    public void Another_account_guards_with_his_defence_as_it_was_and_takes_no_harm_himself()
    {
        using var game = TowerPlay.Begin(40);
        var other = game.Join(40);
        var (first, second) = ((int)other.Snapshot["Campaign"]!["Team"]![1]!, (int)other.Snapshot["Campaign"]!["Team"]![2]!);
        other.Ask("Arena.SetTeam", new JsonArray(first, null, second));
        ConquestBoard.Show();
        game.See(other.Name);
        // Changed after the board has shown him as the enemy, so the fight must still use the
        // earlier defence of first and second.
        other.Ask("Arena.SetTeam", new JsonArray(second));
        Fight(game);
        game.See("第一重");
        TowerPlay.Kill([Guards[0], .. Hero.HeroList]);
        game.Tap("点击任意位置继续");
        game.ComeBackTo(UIType.Menu_Conquest);

        game.LoginAgain();
        ConquestBoard.Show();
        Fight(game);
        // Guards[0] was killed, and second alone remains. Had the later defence been used, second
        // would have been the sole guard and would have fallen in the first fight.
        Assert.Equal(second, Assert.Single(Guards).characterState.heroInfo.Data.ID);
        var hisOwn = other.Ask("Conquest.GetState");
        Assert.Empty(hisOwn[0]!.AsArray());
        Assert.Equal(game.PlayerId, hisOwn[1]!["EnemyInfo"]!["ID"]!.ToString());
        Assert.All(hisOwn[1]!["EnemyInfo"]!["Damage"]!.AsArray(), share => Assert.Equal(0, (double)share!));
    }

    [Fact]
    public void Guards_who_fell_with_the_last_hero_are_beaten_at_the_next_try()
    {
        using var game = Begin();
        Fight(game);
        // The guards come first in the list, so both sides are wiped out at once. The next try
        // must then be won without a blow.
        TowerPlay.Kill([.. Guards, .. Hero.HeroList]);
        game.Tap("点击任意位置继续");
        game.ComeBackTo(UIType.Menu_Conquest);
        Fight(game);
        game.Until(() => Conquest.GetConquest()!.CanGetReward, 10);
    }

    [Fact]
    public void A_board_that_was_left_after_a_claim_finds_the_next_stage()
    {
        using var game = Begin();
        Fight(game);
        TowerPlay.Kill(Guards);
        game.Until(() => Conquest.GetConquest()!.CanGetReward);
        // Claims on the model with no callback and not by the board's button, so the board has to
        // find stage two by itself.
        Conquest.GetConquest()!.GetReward(null);
        game.Tap("确定");
        game.See("第\n二\n重");
    }

    [Fact]
    public void The_server_holds_to_the_rules_up_to_the_last_stage()
    {
        using var game = TowerPlay.Begin(1);
        var player = game.Join(40);
        var team = player.Snapshot["Campaign"]!["Team"]!.AsArray();
        // A JSON node can have just one parent, so each request needs its own clone of the hero's
        // ID.
        JsonArray Only(int place) => [team[place]!.DeepClone()];
        JsonArray Death(int place) => [team[place]!.DeepClone(), 7];
        player.Ask("Conquest.GetState");
        player.Refused("Conquest.Start", 2, Only(0));
        Assert.Equal("当前关卡未通关！", player.Refused("Conquest.GetNextConquest", 1));
        Assert.Equal("战斗尚未开始！", player.Refused("Conquest.Win", 1, new JsonArray()));

        player.Ask("Conquest.Start", 1, Only(0));
        // Hero 0 alone set out, so the death reported for hero 1 must not count: he fights all
        // fifteen stages below.
        player.Ask("Conquest.Fail", 1, new JsonArray(Death(0), Death(1), null), new JsonArray(0.5));
        Assert.Equal("该英雄已阵亡，请选择其他英雄！", player.Refused("Conquest.Start", 1, Only(0)));
        for (int stage = 1; stage <= 15; stage++)
        {
            Assert.Equal(stage, (int)player.Ask("Conquest.GetState")[1]!["ID"]!);
            player.Ask("Conquest.Start", stage, Only(1));
            player.Ask("Conquest.Win", stage, new JsonArray());
            player.Ask("Conquest.GetReward", stage);
        }
        Assert.Equal("该关卡奖励已领取", player.Refused("Conquest.GetReward", 15));
        // Stage 15 has no successor, so its claim leaves the state where it is.
        Assert.Equal(15, (int)player.Ask("Conquest.GetState")[1]!["ID"]!);
        player.Ask("Conquest.ResetConquest");
        // Hero 0 had fallen at this stage; that he may start again shows that the reset revives
        // him.
        player.Ask("Conquest.Start", 1, Only(0));
        Assert.Equal("今日次数已用完！", player.Refused("Conquest.ResetConquest"));
    }
}
