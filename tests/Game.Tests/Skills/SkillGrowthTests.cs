/*
 * Learns, raises and rates up a hero's skills through requests to the server, and checks the
 * states, prices and skill points on the client. Enter builds the player and logs in, Ask sends a
 * request and waits for its answer, and Everything writes the values concerned into one string.
 * TheServerAgrees compares that string before and after a restart, which reveals whatever the
 * client alone believed. Raising works in two calls: Upgrade sends the request, and
 * SimulateUpgrade applies the result before the answer is there.
 */
namespace Tests.Skills;

using System.Text.Json.Nodes;
using GameClient;
using NorPlugin.Data.Json;
using NorPlugin.Pack;
using static Tests.Heroes.Belongings;

/// <summary>Learning and raising heroes' skills on the real server; afterwards both sides must know the same.</summary>
[Collection("client")]
public sealed class SkillGrowthTests : IDisposable
{
    /// <summary>
    /// Spear and Passive are the skills at index 0 and 3 of the hero. Requests name both the index
    /// and the id.
    /// </summary>
    private const int Lead = 8001001, Spear = 800121, Passive = 800124, Gem = 102, Potion = 31001, Fragment = 8020000;

    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Looked up at each use, so that after a restart it gives the hero of the new login.
    /// </summary>
    private static HeroInfo Hero1 => Client.Me.GetMyHero(Lead)!;
    private static SkillPoint Points => Client.Hero.SkillPoint;

    private void Enter(JsonObject hero, long gold, params (int, int)[] items)
    {
        // The skill function opens at level 5.
        game.Begin(Player(gold, 200_000, [hero], items));
        game.Login();
    }

    /// <summary>
    /// Steps the game until the callback has set done. Null means that no answer has come yet,
    /// which keeps a refusal apart from waiting.
    /// </summary>
    private bool Ask(Action<Action<bool>> request)
    {
        bool? done = null;
        request(success => done = success);
        game.Until(() => done is not null);
        return done!.Value;
    }

    private static string Everything() =>
        $"{string.Join(' ', Hero1.Skills.Select(skill => $"{skill.ToJsonArray()}{skill.BaseLevel}"))} {Hero1.BattlePoint} {Client.Me.Gold.NowValue} {Points.NowValue} {Points.RestoreNextTime} "
        + $"{Points.TodayBuyTimes} {string.Join(' ', new[] { Gem, Potion, Fragment }.Select(item => Client.Item.Item(item)!.NowAmount))}";

    private void TheServerAgrees()
    {
        // Open answers must arrive first, or the client could be ahead of what the server has
        // stored.
        game.WaitForAnswers();
        var known = Everything();
        game.Restart();
        game.Login();
        Assert.Equal(known, Everything());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void A_hero_whose_row_names_other_skills_by_now_has_them_from_the_next_login_on()
    {
        var lead = Hero(Lead, rating: 3, level: 30);
        // The row holds a foreign skill and the passive one. After login the hero has his four
        // skills: the spear skill starts at rating 1 and level 1 and takes nothing from the
        // foreign row, while the passive one keeps level 7.
        lead["Skill"] = new JsonArray(new JsonArray(800221, 2, true, 9), new JsonArray(Passive, 1, true, 7));
        Enter(lead, 100_000);
        var (spear, passive) = (Hero1.GetSkill(Spear)!, Hero1.GetSkill(Passive)!);
        Assert.Equal((4, 1, 1, 7, true), (Hero1.Skills.Count, spear.Rating, spear.BaseLevel, passive.BaseLevel, passive.Unlocked));
        // Without SimulateUpgrade the new level can only come from the server's answer, so the
        // server must know the skill as well.
        spear.Upgrade(spear.Index, Spear);
        game.WaitForAnswers();
        Assert.Equal(2, spear.BaseLevel);
    }

    [Fact]
    public void A_skill_is_learnt_raised_and_rated_up()
    {
        Enter(Hero(Lead, rating: 3, level: 30, skillLevel: 18), 100_000, (Fragment, 10));
        var (spear, passive) = (Hero1.GetSkill(Spear)!, Hero1.GetSkill(Passive)!);
        Assert.Equal((SkillUnlockState.CanUnlock, SkillUpgradeState.Locked, SkillUpRatingState.Locked),
            (passive.GetUnlockState(), passive.GetUpgradeState(), passive.GetUpRatingState()));
        var point = Hero1.BattlePoint;
        Assert.True(Ask(passive.UnlockSkill));
        // Learning costs 6,000 of the 100,000 gold.
        Assert.Equal((true, 94_000), (passive.Unlocked, Client.Me.Gold.NowValue));
        Assert.True(Hero1.BattlePoint > point);

        // Two quick presses: the levels are there at once, and the answers confirm them.
        List<string> told = [];
        Client.EventMgr.AddListener(EventEnum.Hero_UpgradeSkill, (_, args) => told.Add($"{args[2]}>{args[3]}"));
        for (int i = 0; i < 2; i++)
        {
            spear.Upgrade(spear.Index, Spear);
            spear.SimulateUpgrade();
        }
        // Going from 18 to 19 costs 200 + 60 * 17 = 1,220 and from 19 to 20 costs 1,280, so 91,500
        // gold remain. Two of the 20 points are gone.
        Assert.Equal((20, 18, 94_000 - 200 - 60 * 17 - 200 - 60 * 18), (spear.BaseLevel, Points.NowValue, Client.Me.Gold.NowValue));
        game.WaitForAnswers();
        // The first answer carries level 19 and sets the simulated 20 back for a moment; the
        // second brings it to 20 again.
        Assert.Equal((20, 18, "20>19 19>20"), (spear.BaseLevel, Points.NowValue, string.Join(' ', told)));

        // Level 20 is the last one of the first rating, so the next step is a rating and not a
        // level.
        Assert.Equal((SkillUpgradeState.NeedUpRating, SkillUpRatingState.CanUpRating), (spear.GetUpgradeState(), spear.GetUpRatingState()));
        Assert.True(Ask(spear.UpRatingSkill));
        Assert.Equal((2, 0, SkillUpRatingState.NeedLevel, SkillUpgradeState.CanUpgrade),
            (spear.Rating, Client.Item.Item(Fragment)!.NowAmount, spear.GetUpRatingState(), spear.GetUpgradeState()));
        // Long enough for both spent points to return; they stop at the limit of 20.
        game.Play(700, step: 1);
        Assert.Equal(20, Points.NowValue);
        TheServerAgrees();
    }

    [Fact]
    public void Points_run_out_come_back_and_are_bought()
    {
        Enter(Hero(Lead, level: 60), 100_000, (Gem, 200), (Potion, 1));
        var skill = Hero1.Skills[0];
        Assert.Equal((SkillPointBuyState.WillOverflow, true), (Points.GetBuyState(), Points.IsReachLimit));
        // 19 raises lead from level 1 to 20, where the rating ends. The twentieth point therefore
        // goes to the second skill.
        for (int i = 0; i < 19; i++)
        {
            skill.Upgrade(skill.Index, Spear);
            skill.SimulateUpgrade();
        }
        Assert.Equal(SkillUpgradeState.NeedUpRating, skill.GetUpgradeState());
        skill = Hero1.Skills[1];
        skill.Upgrade(skill.Index, skill.Data!.ID);
        skill.SimulateUpgrade();
        Assert.Equal((SkillUpgradeState.NoSkillPoint, 0), (skill.GetUpgradeState(), Points.NowValue));
        game.WaitForAnswers();
        game.Play(301, step: 1);
        Assert.Equal((1, SkillUpgradeState.CanUpgrade), (Points.NowValue, skill.GetUpgradeState()));

        Assert.True(Ask(Points.BuySkillPoint));
        // One point came back and 10 were bought for 20 gems. Another 10 would pass the limit of
        // 20, so the next purchase is refused.
        Assert.Equal((11, 1, 180), (Points.NowValue, Points.TodayBuyTimes, Client.Me.Gem.Amount));
        Assert.False(Ask(Points.BuySkillPoint));
        // Five are asked for with one in the bag. That one is used, and its points stop at 20
        // although 11 + 10 would be more.
        Assert.True(Ask(done => Client.Item.Item(Potion)!.OnUse(5, [], done)));
        Assert.Equal((20, 0), (Points.NowValue, Client.Item.Item(Potion)!.NowAmount));

        // Every two purchases of a day double the price.
        Points.TodayBuyTimes = 5;
        // The price starts at 20, and five purchases contain two full pairs: 20 * 2 * 2 = 80.
        Assert.Equal(80, Points.BuyGemCost);
        // The 5 was set on the client only, so the true count has to return before the comparison.
        Points.TodayBuyTimes = 1;
        TheServerAgrees();
    }

    /// <summary>The dot stands for what can be done, and goes with the last of it.</summary>
    [Fact]
    public void The_red_dot_follows_what_can_be_done()
    {
        Enter(Hero(Lead, level: 2), 260);
        Hero1.NotifyEnabled = false;
        Hero1.NotifyEnabled = true;
        // 260 gold covers a first raise at 200 for any of the three learnt skills. The 60 left
        // after it cover nothing, which puts out the dot.
        Assert.Equal([true, true, true, false], Hero1.Skills.Select(skill => (bool)skill.NotifyMark));
        Assert.True(Hero1.SkillNotifyMark);
        var skill = Hero1.Skills[0];
        skill.Upgrade(skill.Index, Spear);
        skill.SimulateUpgrade();
        // The gold is spent.
        Assert.False(Hero1.SkillNotifyMark);
        game.WaitForAnswers();
        game.ExpectDifference("gold");
        Client.Me.Gold.ChangeValue(1000);
        // New gold brings back the second and third mark. The first skill has reached level 2, the
        // hero's own, and can't go higher.
        Assert.Equal([false, true, true, false], Hero1.Skills.Select(each => (bool)each.NotifyMark));
        Assert.Equal(SkillUpgradeState.MaxLimit, skill.GetUpgradeState());
    }

    /// <summary>What a client that lies could ask for.</summary>
    [Fact]
    public void Nothing_is_learnt_for_less()
    {
        // The requests below each ask for something this player can't have: a skill already known
        // or still out of reach, an index that doesn't fit the id or lies outside the list, a hero
        // he doesn't own, or points at 20 gems when he has 5.
        Enter(Hero(Lead, level: 3, skillLevel: 2), 300, (Gem, 5), (Fragment, 10));
        var known = Everything();
        (string Action, JArray Arguments)[] requests =
        [
            ("UnlockSkill", [Lead, 0, Spear]), ("UnlockSkill", [Lead, 3, Passive]), ("UnlockSkill", [Lead, 3, Spear]), ("UnlockSkill", [Lead, 9, Passive]),
            ("UnlockSkill", [Lead, -1, Passive]),
            ("UpRatingSkill", [Lead, 0, Spear]), ("UpRatingSkill", [Lead, 3, Passive]), ("UpgradeSkill", [Lead, 3, Passive]),
            ("UpgradeSkill", [Lead, 1, Spear]),
            ("UpgradeSkill", [8002001, 0, 800221]), ("BuySkillPoint", []),
        ];
        List<string> granted = [];
        // The packs are sent directly, past the checks of the client's own methods, so the server
        // has to refuse them. Any that succeed are listed by name.
        foreach (var (action, arguments) in requests)
            if (Ask(done => Client.DataPack.AddPack(new PackItem { M = "Hero", A = action, P = arguments, OnDone = done, NotShowWating = true })))
                granted.Add($"{action} {arguments}");
        Assert.Empty(granted);
        // A refusal must be an orderly answer and not an error on the way, and it must leave all
        // values as they were.
        Assert.DoesNotContain(game.Log, line => line.Contains("failed:"));
        Assert.Equal(known, Everything());
    }
}
