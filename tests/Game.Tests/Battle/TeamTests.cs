/*
 * Checks what a formation does with its slots, how buffs reach the heroes and leave them again,
 * how map data turns into enemies, drops and gold, and how a marching group moves. The constructor
 * begins and logs in a game at level 40, and the tests then work on the static client state or on
 * teams, maps and groups built by hand. xUnit makes a new instance for each test, so each has a
 * host of its own, which Dispose ends.
 */
namespace Tests.Battle;

using Engine;
using Game;
using GameClient;
using LocalServer;
using NorPlugin.Data.Json;

/// <summary>Formations, what they add to their heroes, and the maps that they fight on.</summary>
[Collection("client")]
public sealed class TeamTests : IDisposable
{
    private readonly GameHost game = new();

    public TeamTests()
    {
        game.Begin(40, Population.None);
        game.Login();
    }

    public void Dispose() => game.Dispose();

    [Fact]
    public void Heroes_close_ranks_with_the_armoured_in_front_except_against_the_world_boss()
    {
        HeroInfo archer = ((Fighter)8003).Make(10), spear = ((Fighter)8001).Make(10), weak = ((Fighter)8005).Make(1), strong = ((Fighter)8010).Make(30);
        var team = new TeamInfo();
        // Each hero enters at slot 0 and pushes the earlier ones back, so the final order is the
        // reverse of the calls.
        Assert.Equal([0, 0, 0, 0], new[] { archer, spear, weak, strong }.Select(hero => team.SetHero(hero)));
        Assert.Equal([strong, weak, spear, archer, null], team.Heros);
        Assert.True(team.RemoveHero(1));
        // The tuple is evaluated from left to right, so GetHero already sees the move. The ID list
        // below still has the three without a gap.
        Assert.Equal((4, spear), (team.SetHero(spear, 4), team.GetHero(3)));
        Assert.Equal([strong.Data.ID, spear.Data.ID, archer.Data.ID, null, null], team.GetIDList());
        // There are five slots, 0 to 4, so slot 5 is answered with -1.
        Assert.Equal(-1, team.SetHero(weak, 5));

        // In this class the ranks stay open: with slot 0 emptied there is no leader, though others
        // remain.
        TeamInfo.FightClass = FightPrepareClass.WorldBoss;
        team.RemoveHero(0);
        Assert.Null(team.Leader);
    }

    [Fact]
    public void No_buff_of_one_battle_reaches_the_next()
    {
        var (team, info) = (Client.Campaign.Team, Client.Game.GameInfo);
        var leader = team.Leader!;
        var (bare, owned) = (leader.FightAttrBuff.Attr, Client.Buff.MyBuffs.Count);
        Client.Me.TimeBuff = [.. Client.Me.VIPLevel.Data.Buffs];
        info.Team = team;
        info.MakeExtraEffect();
        var once = leader.FightAttrBuff.Attr;
        Assert.NotEqual(bare, once);
        // The second call must replace the effect of the first. Were it added on top, the
        // attributes would differ from those in once.
        info.MakeExtraEffect();
        Assert.Equal((once, owned), (leader.FightAttrBuff.Attr, Client.Buff.MyBuffs.Count));

        game.ExpectDifference("idle team");
        team.RemoveHero(0);
        info.Team = new TeamInfo();
        info.MakeExtraEffect();
        Assert.Null(leader.Buffs);
        // The effect now belongs to another team, so refreshing this one must give its new leader
        // nothing.
        team.RefreshTeamBuff();
        Assert.Null(team.Leader!.Buffs);
    }

    [Fact]
    public void A_medicine_ends_at_its_own_time_though_another_player_has_taken_the_same()
    {
        const int power = 700021;
        var now = Client.System.NowTimeStamp;
        JArray Dose(int minutes) => [new JObject { ["EndTime"] = now + 60 * minutes, ["Buff"] = $"{power}|3" }];
        Client.Me.TimeBuff = Client.Buff.GetTimeBuffList(Dose(60));
        // The result is dropped on purpose. If both lists shared one buff object, this dose would
        // cut the first from 60 minutes to 5.
        Client.Buff.GetTimeBuffList(Dose(5));
        var info = Client.Game.GameInfo;
        info.Team = Client.Campaign.Team;
        info.MakeExtraEffect();
        // The steps add up: at 30 minutes the dose of 60 still works, at 30 + 35 = 65 it is over.
        foreach (var (minutes, isWorking) in new[] { (30, true), (35, false) })
        {
            game.Time.Advance(TimeSpan.FromMinutes(minutes));
            game.Play(3);
            Assert.Equal(isWorking, Client.Campaign.Team.Leader!.Buffs!.Exists(buff => buff.Data!.ID == power));
        }
    }

    [Fact]
    public void A_map_deals_its_drops_by_weight_and_pays_more_for_a_boss()
    {
        var data = new MapData { SkillFactor = 0.1f };
        data.SetLevelData("""
            {"EnemyGroups": [{"Enemys": [
                {"ID": 9001, "Rank": 1, "Rating": 0, "Level": 25, "Drop": 1, "Batch": 2},
                {"ID": 9001, "Rank": 1, "Rating": 0, "Level": 25, "Drop": 3, "BossType": 1, "Batch": 2},
                {"ID": 9002, "Rank": 1, "Rating": 0, "Level": 9}]}]}
            """);
        data.SetDropItems("""[{"ID": 30401, "Probability": 100, "Min": 400, "Max": 400}, {"ID": 30402, "Probability": 0, "Min": 1, "Max": 1}]""");
        var map = new HelpMapInfo(data);
        // A fixed seed makes the split of the drops repeatable.
        Dice.Seed(1);
        map.InitEnemy();
        map.InitDrop();

        var group = data.LevelData!.EnemyGroups[0];
        var (light, boss, none) = (group.Enemys[0], group.Enemys[1], group.Enemys[2]);
        // The index is the batch, and an enemy without one counts as batch 0. Batch 1 stays as an
        // empty list.
        Assert.Equal([[none], [], [light, boss]], group.EnemyList);
        Assert.Equal([2, 2, 1], group.Enemys.Select(enemy => enemy.HeroInfo!.Skills[0].Level));
        Assert.Equal(400, light.Rewards!.DroppedCount + boss.Rewards!.DroppedCount);
        // The weights are 1 and 3, so about 400 * 1 / 4 = 100 pieces fall to the first enemy.
        Assert.InRange(light.Rewards.DroppedCount, 70, 130);
        Assert.Null(none.Rewards);
        Assert.Equal(3 * map.GetKillGoldReward(light), map.GetKillGoldReward(boss));

        // On show, too, the boss and what only he drops come last.
        foreach (var enemy in group.Enemys) enemy.IsShow = true;
        Assert.Equal([light, none, boss], data.GetDisplayEnemyTeam());
        data.SetDropItems("""
            [{"ID": 30401, "Probability": 1, "Min": 1, "Max": 1, "IsShow": true, "IsBossDrop": true},
            {"ID": 30402, "Probability": 1, "Min": 1, "Max": 1, "IsShow": true}]
            """);
        Assert.Equal([30402, 30401], data.GetDropItems(DisplayDropType.All).Select(drop => drop.Item!.ID));
        Assert.Equal(data.LevelData.ToJson().ToString(), new LevelData(JObject.Parse(data.LevelData.ToJson().ToString())!).ToJson().ToString());
    }

    [Fact]
    public void The_marching_body_waits_for_a_fight_and_then_gathers_at_the_end_of_its_road()
    {
        var fight = new StagedFight(game, [8001, 8003], [new Fighter("9001", Level: 1)], automatic: false, apart: 12);
        var group = HeroGroup.CreateHeroGroup(new(0, 0, -7), System.Numerics.Quaternion.Identity, new(0, 0, -1))!.Get<HeroGroup>()!;
        fight.Heroes.ForEach(group.AddHero);
        group.Realign();
        // The group has to stand still here, because the battle isn't over.
        game.Play(2);
        Assert.Equal(-7, group.Host.Position.Z, 0.01);

        GameManager.ins.NotInBattle = true;
        group.OnBattleOver();
        game.Play(4);
        Assert.Equal(-1, group.Host.Position.Z, 0.5);
        Assert.All(group.players, member => Assert.InRange(member.DistanceFromOwnLocation, 0, 1.2f));
    }
}
