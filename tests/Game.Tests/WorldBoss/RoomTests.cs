/*
 * Plays visits to the boss's room against the local server, from the board through fight, fall and
 * revival to the way home. Each test makes its own BossVisit, and most call Fight before they
 * disturb something: a request, the gems, the clock, the menu on top. Requests are spoilt by a
 * listener on System_PackOnRequest, which changes the pack or arms a fault. Damage is checked by
 * comparing the client's total with the server's through Counted, and the return by
 * AssertBackHome.
 */
namespace Tests.WorldBoss;

using System.Text.Json.Nodes;
using Engine;
using Game;
using GameClient;
using GameUI;
using LocalServer;
using static BossVisit;

[Collection("client")]
public class RoomTests
{
    /// <summary>What the server has counted for the player.</summary>
    private static long Counted(BossVisit visit)
    {
        // A second account asks, so the figure is the server's and not the client's own. The
        // answer holds a list of rows, and the damage is the second value of the first.
        using var other = visit.Game.Join(40);
        return (long)other.Ask("WorldBoss.GetLeaderDamage", visit.Field.ID, new JsonArray(visit.Game.PlayerId))[0]![0]![1]!;
    }

    private static void AssertBackHome(GameHost game)
    {
        game.Until(() => GameModeCampaign.Ins is not null && UI.Dialog.CurrentMenu == UIType.Dialog_MainMenu_Main);
        game.WaitForAnswers();
        Assert.Null(GameModeFakeWorldBoss.Ins);
        // These are statics that outlive the room; left changed, they would alter the fights and
        // the clock outside it.
        Assert.Equal((0, 0, 1), (CharacterAttack.extraAttackDistance, CharacterSkill.extraSkillUseDistance, Clock.TimeScale));
    }

    [Fact]
    public void Every_hero_strikes_beside_two_other_teams_and_the_server_counts_just_his_own()
    {
        using var visit = new BossVisit(level: 60);
        // What is in a refused report comes with the next.
        bool isRefused = false;
        visit.Game.Expect("汇报伤害失败");
        Client.EventMgr.AddListener(EventEnum.System_PackOnRequest, (_, args) =>
        {
            // Spoils the first damage report only: its field id becomes that of the next field,
            // which the server refuses. Other packs and later reports pass unchanged.
            if (isRefused || args[0] is not NorPlugin.Pack.PackItem { A: "ReportDamage" } report) return;
            isRefused = true;
            report.P![0] = visit.Field.NextField!.ID;
        });
        visit.Fight();
        visit.Game.Play(25);
        // Room and records are kept in locals because Leave waits until GameModeFakeWorldBoss.Ins
        // is null, and Room reads that.
        var (room, records) = (Room, Room.Boss!.HeroDamgeInfo.HeroDamageStatises);
        Assert.Equal(2, room.OtherPlayer.Values.Count(player => player.CurrentHeros.Count == 1));
        // No hero may fall below a tenth of the best: if that one dealt 5000, each needs 500.
        Assert.All(records, record => Assert.InRange(record.Damage, records.Max(best => best.Damage) / 10, float.MaxValue));
        Assert.True(isRefused && room.MinePlayer.DamageOnServer > 0 && room.Boss!.characterHealth.isAlive);

        visit.Leave();
        Assert.Equal(room.MinePlayer.TotalDamage(), Counted(visit));
        // The records are sums of floats, so the server's whole number need only come close to
        // them.
        Assert.InRange(Counted(visit) / records.Sum(record => record.Damage), 0.99, 1.001);
        visit.Game.Tap("btnBack");
        AssertBackHome(visit.Game);
    }

    /// <summary>
    /// In the first three cases he stays until reports get through again. In the last he leaves
    /// with the answer outstanding, so the client has no confirmed damage, yet the server must have
    /// counted the whole total once.
    /// </summary>
    [Theory]
    [InlineData(Fault.Drop, false)]
    [InlineData(Fault.Close, false)]
    [InlineData(Fault.Garble, false)]
    [InlineData(Fault.Unheard, true)]
    public void A_lost_answer_neither_ends_the_reports_nor_counts_twice(Fault fault, bool leavesMeanwhile)
    {
        using var visit = new BossVisit(level: 70);
        visit.Fight();
        var (game, mine) = (visit.Game, Room.MinePlayer);
        game.ExpectLosses();
        game.Expect("ReportDamage", "[WebSocketPack]", "FormatException");
        bool isLost = false;
        Client.EventMgr.AddListener(EventEnum.System_PackOnRequest, (_, args) =>
        {
            if (isLost || args[0] is not NorPlugin.Pack.PackItem { A: "ReportDamage" }) return;
            isLost = true;
            // Armed while the first report is going out, so that the fault falls on this exchange
            // and not on an earlier one.
            game.Server.GameFaults.Next(fault);
        });
        // Only reports are to be on the wire.
        World.Find<WorldBossRealTimePlayerRank>()!.Host.Active = false;
        game.Until(() => leavesMeanwhile ? isLost : mine.DamageOnServer > 0, 90);
        long first = mine.DamageOnServer;
        // A second rise proves that reporting went on after the lost answer.
        if (!leavesMeanwhile) game.Until(() => mine.DamageOnServer > first);
        visit.Leave();
        Assert.Equal(leavesMeanwhile, mine.DamageOnServer == 0);
        game.WaitForAnswers();
        Assert.Equal(mine.TotalDamage(), Counted(visit));
    }

    [Fact]
    public void A_fallen_team_comes_back_by_waiting_or_for_gems_and_takes_a_pill_each_time()
    {
        using var visit = new BossVisit();
        var (game, pill) = (visit.Game, Client.WorldBoss.GetBuff(30801)!);
        int pills = pill.NowAmount, gems = Client.Me.Gem.Amount;
        Client.WorldBoss.ChooseBossBuffs[pill.ID] = pill;
        visit.Fight();

        visit.Fall();
        // The free revival takes about half a minute: still down after 28 seconds, up again within
        // 4 more.
        game.Play(28);
        Assert.True(Room.MinePlayer.isAllMyHeroDied());
        game.Until(() => !Room.MinePlayer.isAllMyHeroDied(), 4);
        for (int bought = 0; bought < 2; bought++)
        {
            visit.Fall();
            game.Tap("立即复活");
            game.Until(() => !Room.MinePlayer.isAllMyHeroDied(), 2);
        }
        game.Play(0.2f);
        // Four pills: one for setting out, one for the free revival and two for those bought. The
        // gems are 10 for the first purchase and 20 for the second, so waiting does not raise the
        // price.
        Assert.Equal((pills - 4, gems - 10 - 20), (pill.NowAmount, Client.Me.Gem.Amount));
        // Checked on the team of the last revival, so the pill must have worked there as well and
        // not only been used up.
        Assert.All(Room.MinePlayer.CurrentHeros, hero => Assert.True(hero.characterAttack.Power >= 1.149f * hero.characterAttack.originPower));
    }

    [Fact]
    public void On_television_the_confirm_key_buys_a_revival_only_after_the_arrows_have_gone_there()
    {
        using var visit = new BossVisit(level: 60, isTv: true);
        visit.Fight();
        int gems = Client.Me.Gem.Amount;
        visit.Fall();
        // Ten presses take three seconds, far less than the free revival needs, so a team that
        // stood up or a gem that was missing would mean a purchase.
        Press(Key.Confirm, 10);
        Assert.Equal(gems, Client.Me.Gem.Amount);
        Press(Key.Down, 3);
        Press(Key.Confirm, 1);
        visit.Game.Until(() => !Room.MinePlayer.isAllMyHeroDied(), 2);
        Assert.Equal(gems - 10, Client.Me.Gem.Amount);

        // However the first was bought, the next is a choice of its own, also when the focus is on an egg that vanishes with the fall.
        visit.Game.Until(() => World.Find<EggItem>() is not null, 30);
        NorPlugin.Focus.FocusManager.Ins.Focus(World.Find<EggItem>()!.goShell.GetBelow<NorPlugin.Focus.FocusItem>());
        visit.Fall();
        Press(Key.Confirm, 10);
        Assert.Equal(gems - 10, Client.Me.Gem.Amount);

        void Press(Key key, int times)
        {
            for (int i = 0; i < times; i++)
            {
                visit.Game.Press(key);
                // Gives the screen time to react before the next key.
                visit.Game.Play(0.3f);
            }
        }
    }

    [Fact]
    public void The_switch_buys_each_revival_until_the_gems_are_gone_and_is_off_in_the_next_room()
    {
        const LocalServer.Game.ItemType gems = LocalServer.Game.ItemType.Gem;
        // Leaves him exactly 35 gems on the server before he logs in: the revivals at 10 and 20
        // bring him to 25 and 5, and the third is beyond his means.
        using var visit = new BossVisit(level: 60, prepare: me => new LocalServer.Game.Receipt(me).Take(gems, me.Amount(gems) - 35));
        var game = visit.Game;
        visit.Fight();
        game.Tap("btnAutoRevive");
        var lit = WorldBossAutoBuyLifeButton.instance!.goActive;
        Assert.True(lit.Active && lit.IsWithin(WorldBossAutoBuyLifeButton.instance.Host));
        foreach (int left in new[] { 25, 5 })
        {
            visit.Fall();
            game.Until(() => !Room.MinePlayer.isAllMyHeroDied(), 2);
            Assert.Equal(left, Client.Me.Gem.Amount);
        }
        // The switch is still on, but 5 gems do not cover the next price, so he is asked whether
        // to buy more.
        visit.Fall();
        game.See("元宝不足，是否充值？");

        // He looks at the prices, and comes back to the room that has gone on without him.
        game.Tap("butOK");
        // The free revival has to come while the shop covers the room.
        game.Until(() => !Room.MinePlayer.isAllMyHeroDied(), 32);
        UI.Dialog.CloseUI();
        game.See("我的伤害");
        game.Play(1);
        // The notice of his fall belongs to a team that is standing again, so closing the shop
        // must not bring it back.
        Assert.False(GameHost.IsShown("立即复活") || GameHost.IsShown("阵亡"));
        Assert.True(GameHost.IsShown(Room.bossEnemyDef.HeroData!.Data.Name) && GameHost.IsShown("figthHeroItems"));

        visit.Leave();
        game.Tap("挑战");
        game.Tap("开始战斗");
        // Setting out again straight away is refused for want of gems. Once 31 more seconds have
        // passed, the same way leads into the room.
        game.See("您的元宝不足！");
        game.Play(31, step: 1);
        visit.Fight();
        // The switch was on when he left the last room; it must not carry over.
        Assert.False(WorldBossAutoBuyLifeButton.instance!.isAuto);
    }

    [Fact]
    public void A_shop_that_has_covered_the_fight_leaves_its_board_as_it_was()
    {
        using var visit = new BossVisit();
        var game = visit.Game;
        visit.Fight();
        // Waits for some damage, so that a board emptied by the shop could be told from one that
        // was empty before.
        game.Until(() => Dealt() > 0, 20);
        float dealt = Dealt();
        StoreBoard.Show();
        game.Until(() => !GameHost.IsShown("我的伤害"));
        game.Play(1);
        UI.Dialog.CloseUI();
        game.See("我的伤害");
        game.Play(1);
        Assert.True(GameHost.IsShown(Room.bossEnemyDef.HeroData!.Data.Name) && GameHost.IsShown("figthHeroItems"));
        // The fight goes on behind the shop, so the sum may grow but must not shrink.
        Assert.InRange(Dealt(), dealt, float.MaxValue);

        // Counts as 0 while there is no boss, so it can be polled from the start.
        static float Dealt() => Room.Boss?.HeroDamgeInfo.HeroDamageStatises.Sum(record => record.Damage) ?? 0;
    }

    [Theory]
    [InlineData("BattleOver")]
    [InlineData("Start")]
    public void A_refused_fall_or_revival_leads_back_to_the_board(string refused)
    {
        using var visit = new BossVisit(population: Population.None);
        visit.Fight();
        // Added after Fight, so the first Start has gone through and only the one for a revival is
        // spoilt. The wrong field id makes the server refuse.
        Client.EventMgr.AddListener(EventEnum.System_PackOnRequest, (_, args) =>
        {
            if (args[0] is NorPlugin.Pack.PackItem pack && pack.A == refused) pack.P![0] = visit.Field.NextField!.ID;
        });
        visit.Game.Until(() => Room.MinePlayer.DamageOnClient > 0);
        visit.Game.Until(() =>
        {
            // Kills whoever is alive at each poll, since some heroes have several lives. The 40
            // seconds leave room for the wait before the refused Start, and the test goes on once
            // the room is gone.
            Towers.TowerPlay.Kill(Hero.HeroList.Where(hero => hero.Exists() && hero.characterHealth.isAlive));
            return GameModeFakeWorldBoss.Ins is null;
        }, 40);
        visit.Game.Tap("btnBack");
        AssertBackHome(visit.Game);
    }

    [Fact]
    public void The_artifact_and_eggs_are_cast_by_a_team_that_came_later()
    {
        using var visit = new BossVisit(level: 60);
        visit.Fight();
        // The fall and the bought revival replace the team, so the artifact and eggs below must
        // work with the new heroes and not with those who set out.
        visit.Fall();
        visit.Game.Tap("立即复活");
        var artifact = World.Find<WorldBossPlayBoard>()!.skiArtifact;
        // A cooldown above nine tenths of its full length means that the artifact has only just
        // been cast.
        visit.Game.Until(() => artifact.skillInfo!.currentCD > artifact.skillInfo.CD * 0.9f, 20);

        foreach (var egg in new WorldBossEggsContainer().Eggs) Room.MinePlayer.GetEggs(egg);
        long before = Room.MinePlayer.TotalDamage();
        // With everybody held, damage in the next tenth of a second comes from an egg and not from
        // ordinary blows.
        GameManager.ins.HoldGame();
        Room.MinePlayer.GetEggs(new WorldBossEgg(907131, 5));
        visit.Game.Play(0.1f);
        Assert.True(Room.MinePlayer.TotalDamage() > before);
    }

    [Fact]
    public void The_field_closes_even_during_a_pause_and_the_way_leads_home()
    {
        using var visit = new BossVisit(level: 100);
        visit.Fight();
        var mine = Room.MinePlayer;
        visit.Game.Play(4);
        visit.Game.Tap("btnPause");
        // Jumps to ten seconds before closing while the game is paused; the rest is played, so the
        // end arrives by itself. With 3600 seconds left it would skip 3590.
        visit.Game.Time.Advance(TimeSpan.FromSeconds(visit.Field.TimeBeforeClose - 10));
        visit.Game.Until(() => !visit.Field.IsOpening);
        visit.Game.Until(() => UI.Dialog.IsOnTop(UIType.Menu_Defeat), 6);
        Assert.Equal(mine.TotalDamage(), Counted(visit));
        visit.Game.See("封印生效");

        // Two minutes without a tap: the board of defeat must still be there, and its way home
        // must still work.
        visit.Game.Play(120, step: 1);
        World.Find<DefeatBoard>()!.Continue();
        AssertBackHome(visit.Game);
    }

    [Fact]
    public void Leaving_by_the_bottom_bar_brings_the_idle_level_back()
    {
        using var visit = new BossVisit();
        visit.OpenBoard();
        visit.Game.Tap("挑战");
        // He leaves before the fight is started, so only the board's scene has to give way to the
        // idle level.
        visit.Game.Tap("主城");
        AssertBackHome(visit.Game);
    }

    [Fact]
    public void A_logout_in_the_fight_leaves_nothing_behind()
    {
        using var visit = new BossVisit();
        visit.Fight();
        visit.Game.Play(3);
        Client.Login.Logout();
        visit.Game.Play(2);
        visit.Game.Login();
        // The second login runs in the same process, so anything kept in a static would still be
        // there.
        Assert.Equal((null, null, 0), (GameModeFakeWorldBoss.Ins, Client.WorldBoss.Team, CharacterAttack.extraAttackDistance));
    }

    [Fact]
    public void A_second_player_stands_beside_him_raises_the_boss_and_is_heard()
    {
        // With nobody else in the field, the rival is the only other player in the room and in the
        // ranking.
        using var visit = new BossVisit(secondsOpen: 600, population: Population.None);
        var rival = visit.Rival();
        rival.Ask("WorldBoss.EnterRoom", visit.Field.ID);
        visit.Fight();
        Assert.Equal([rival.Id], Room.OtherPlayer.Keys);
        visit.Game.Until(() => visit.Field.Ranking == 1);
        Assert.NotEmpty(rival.Pushes("WorldBoss.OnDamage"));

        // Three times the boss's life in one report raises it to Lv.4 and puts the rival ahead, so
        // the player drops from first to second.
        rival.Ask("WorldBoss.ReportDamage", visit.Field.ID, 3 * visit.Field.Data.Life);
        visit.Game.See("Lv.4");
        Assert.Equal((2, 36), (visit.Field.Ranking, (int)Room.bossEnemyDef.HeroInfo!.Level));
        Assert.True(Room.Boss!.characterState.IsCurrentState(CharacterFSM.State.Faint));

        rival.Ask("BossChat.Send", new JsonObject { ["Msg"] = "并肩子上" });
        visit.Game.See(rival.Name + "：并肩子上");
        Client.Login.Info.CanSpeak = true;
        visit.Game.Type("inputChat", "来了");
        visit.Game.Tap("发送");
        visit.Game.See(Client.Me.Nickname + "：来了");
        // The rival hears his own line as well, and both in the order they were sent.
        Assert.Equal(["并肩子上", "来了"], rival.Pushes("BossChat.OnMsg").Select(push => (string)push[1]!));
    }

    [Fact]
    public void Three_teams_in_full_fight_stay_within_the_fights_budget_of_memory()
    {
        // 1200 frames at 60 a second are 20 seconds of fight; the limit is an average of 1000
        // bytes for each.
        const int frames = 20 * 60, mostBytes = 1000;
        using var visit = new BossVisit(level: 100);
        visit.Fight();
        // By then everybody has cast each of his skills.
        visit.Game.Play(20);
        long dealt = Room.MinePlayer.TotalDamage(), before = GC.GetAllocatedBytesForCurrentThread();
        visit.Game.Play(frames / 60f, step: 1 / 60f);
        long bytes = (GC.GetAllocatedBytesForCurrentThread() - before) / frames;
        // The figure means something only if the fight was going on: both other teams present,
        // damage rising and the player's team not wiped out.
        Assert.True(Room.OtherPlayer.Count == 2 && Room.MinePlayer.TotalDamage() > dealt && !Room.MinePlayer.isAllMyHeroDied());
        Assert.InRange(bytes, 0, mostBytes);
    }

    [Fact]
    public void The_room_itself_allocates_nothing_from_frame_to_frame()
    {
        using var visit = new BossVisit(level: 60);
        visit.Fight();
        visit.Game.Play(3);
        // Blows make their numbers; so everybody stands, while the clock runs.
        GameManager.ins.HoldGame();
        GameManager.ins.ResumeTimer();
        visit.Game.Play(4);
        // The query is lazy, so the 21 frames run when Order asks for them. Only World.Tick lies
        // between the two readings, which keeps the test's own allocations out.
        var bytes = Enumerable.Range(0, 21).Select(_ =>
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            World.Tick(1 / 60f);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        });
        // The eleventh of 21 sorted values is the median: up to ten frames may allocate something
        // now and then, but the usual frame must allocate nothing.
        Assert.Equal(0, bytes.Order().ElementAt(10));
    }
}
