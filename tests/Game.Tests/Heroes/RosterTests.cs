/*
 * Exercises heroes through a client running against a local server, both held by one GameHost. A
 * test logs in, sometimes after preparing a player with Begin, then acts on the static Client
 * modules and compares their state. Calls to the server answer later, so callbacks set a nullable
 * flag and Until plays on until it is filled. Because Client is static, the tests share one
 * collection, which xUnit runs one after another. Restart followed by Login shows what the server
 * really kept.
 */
namespace Tests.Heroes;

using System.Reflection;
using GameClient;
using static Tests.Heroes.Belongings;

/// <summary>The catalogue, the player's own heroes, and what hangs on them: red dots and conditions.</summary>
[Collection("client")]
public sealed class RosterTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test, so each one gets its own host and
    /// Dispose ends it before the next begins.
    /// </summary>
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void The_first_choice_makes_the_player()
    {
        game.Login();
        Assert.Equal((0, 0), (Client.Me.MyHerosCount, Client.Me.DefaultRoleID));
        // The listener is attached after the login and before the choice, so the list holds what
        // the choice itself sends and nothing of the first login. Only the last three events are
        // compared, in order; others may come before them.
        List<EventEnum> events = [];
        Client.EventMgr.AddListener(EventEnum.AllEvent, (type, _) => events.Add(type));
        // Null means that no answer has come yet. Starting with false would let the wait below end
        // at once and hide a refusal.
        bool? done = null;
        Client.Hero.FirstUnlock("云中客", success => done = success);
        game.Until(() => done is not null);
        Assert.Equal((true, "云中客", 8001001, 500001, "云归鹤"), (done, Client.Me.Nickname, Client.Me.DefaultRoleID, Client.Me.AvatarID, Client.Me.Role?.Data.Name));
        Assert.Equal([8001001, 8002001], Client.Me.UnSortMyHeros.Select(hero => hero.Data.ID));
        Assert.Equal([EventEnum.Hero_FirstUnlockHero, EventEnum.Hero_UnlockHero, EventEnum.Player_ChangeIcon], events.TakeLast(3));
        // The two leads are a combo, and nobody has to be told that they are there.
        Assert.Equal((1, false), (Client.Me.UnSortMyHeros[0].OwnComboSkillInfos!.Count, Client.Hero.IsShowNewHero(8001)));

        // Nothing is handed over from the first session, so the name, the default role and both
        // heroes must come back from the server.
        game.Restart();
        game.Login();
        Assert.Equal(("云中客", 8001001, 2), (Client.Me.Nickname, Client.Me.DefaultRoleID, Client.Me.MyHerosCount));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Who_was_given_up_stands_in_no_team_any_more()
    {
        game.Begin(60, LocalServer.Population.None);
        game.Login();
        // The leaver is taken from the heroes outside the hook, so he joins the copied team as a
        // newcomer. Position 4 is cleared first to make room for him.
        var leaver = Client.Me.GetMyHeros().Last(hero => !hero.IsInHook);
        var team = new TeamInfo(Client.Campaign.Team);
        team.RemoveHero(4);
        team.SetHero(leaver);
        Client.Arena.SaveDefenceTeam(team, null);
        Client.Glory.SaveDefenceTeam(team, null);
        Client.Mine.SaveTeam(team, null);
        Client.Maze.SaveTeam(team, null);
        Client.WorldBoss.SetTeam(team, null);
        Client.Trial.Item(3001)!.SaveTeam(team, null);
        game.WaitForAnswers();
        // These three teams are filled directly in the client, without a save of their own.
        // WaitForAnswers comes first, so that no late answer to the saves above can overwrite
        // them.
        foreach (var own in new[] { Client.Conquest.Team, Client.Mine.BattleTeam, Client.Arena.ArenaInfo.BattleTeam }) team.ApplyTo(own);
        // Guards the search itself: if it found no teams, the check after the parting would pass
        // without proving anything. Teams is evaluated anew at each use, so both checks see the
        // teams as they are at that moment. A new module with a public TeamInfo property is found
        // by itself, and the number then has to follow if this test fills that team.
        Assert.Equal(9, Teams.Count(known => known.IsInTeam(leaver.Data.ID)));

        bool? done = null;
        Client.Hero.Defuse([leaver], (success, _, _) => done = success);
        game.Until(() => done is not null);
        Assert.True(done);
        Assert.DoesNotContain(Teams, known => known.IsInTeam(leaver.Data.ID));
        // Only the leaver's place falls empty; the four others stay in the team.
        Assert.Equal(4, Client.Glory.Team!.ActualCount);
    }

    /// <summary>All that the modules keep, whatever their names.</summary>
    private static IEnumerable<TeamInfo> Teams => typeof(Client).GetProperties(BindingFlags.Public | BindingFlags.Static)
        .Select(module => module.GetValue(null)).OfType<ClientModule>()
        .SelectMany(module => module.GetType().GetProperties().Where(team => team.PropertyType == typeof(TeamInfo)).Select(team => team.GetValue(module)))
        .Concat([Client.Trial.GetTeam(), Client.Arena.ArenaInfo.BattleTeam]).OfType<TeamInfo>();

    [Fact]
    public void Everybody_who_can_be_won_is_complete()
    {
        game.Login();
        var heroes = Client.Hero.GetAllDatas(0, true);
        var handbook = 0;
        // The length of the server's table is carried out through a local variable, so the
        // client's catalogue is measured against the server's and not against itself.
        game.OnServer(me => handbook = me.World.Tables["HeroField"].Length);
        Assert.Equal(handbook, heroes.Count);
        // Faults are gathered instead of asserted one by one, so a single run lists them for all
        // heroes.
        var problems = new List<string>();
        foreach (var hero in heroes)
        {
            Check(Client.Hero.GetHeroDatas(hero.ID).Count == ModHero.MAX_HERO_COUNT, "cannot be owned as often as others");
            // The stone has to point back to the same hero. If two heroes used one stone, it could
            // name only one of them and the other would be reported.
            Check(hero.SoulStone!.Hero == hero, "shares his soul stone");
            Check(hero.Icon.Content.IsValid && hero.Icon.Frame.IsValid, "has no portrait");
            // Looks the hero up by the ID of his portrait. Two heroes with one portrait would both
            // get the same answer, so at least one of them fails here.
            Check(Client.Hero.GetHeroData(hero.Icon.Content.ID)?.Data == hero, "shares his portrait");
            Check(Client.Item.Item(hero.Icon.Content.ID) is not null, "has no face to wear");
            Check(hero.Career is not null, "has no career");
            // The list pattern fixes number and order: exactly four skills, the three with
            // Initiative first. A fifth skill or a different order fails too.
            Check(hero.Skills is [{ Initiative: true }, { Initiative: true }, { Initiative: true }, { Initiative: false }],
                "needs three skills to cast and a passive one");
            // A missing history yields a null skill, which is not among the hero's own, so gaps
            // are reported along with histories about somebody else's skills.
            Check(hero.Historys.Count == 6 && hero.Historys.TrueForAll(history => hero.Skills.Contains(history?.Skill)), "has histories about other skills");
            Check(hero.Talents.TrueForAll(talent => talent is { IsNullTalent: false }), "lacks a talent");
            // Without a fuse item the left side is null, which equals no rank, so a missing item
            // and one for the wrong rank are reported alike.
            Check(hero.GetHeroFuseItem?.ItemParam == hero.InitRank, "cannot be lifted to the next rank");
            Check(Client.Hero.GetHeroField(hero.ID) is { SoulStoneCost: > 0 } entry && entry.SoulStone == hero.SoulStone, "is missing in the handbook");
            Check(Client.Item.Item(hero.ID) is RewardHero reward && reward.Hero == hero, "cannot be a reward");

            void Check(bool isTrue, string problem)
            {
                if (!isTrue) problems.Add($"{hero.ID} {hero.Name} {problem}");
            }
        }
        Assert.Empty(problems);

        // At the end of all growth nobody is left behind, and rarer heroes are stronger on the whole.
        var points = heroes.ConvertAll(hero => (hero.InitRank, Point: new HeroInfo(hero.ID * 1000 + 1, 7, 10, 100, 0, 0, 0, 1, null).BattlePoint));
        // An owned hero's ID is the catalogue ID times 1000 plus the number of the copy, so 8001
        // gives 8001001. All are built with the same growth, and the strongest must stay below one
        // and a half times the weakest: with 10,000 points at the bottom, 15,000 at the top would
        // already fail.
        Assert.True(points.Max(one => one.Point) < points.Min(one => one.Point) * 1.5f);
        // Only the lowest and the highest initial rank are compared. The averages between them may
        // lie in any order.
        var average = points.GroupBy(one => one.InitRank).OrderBy(group => group.Key).Select(group => group.Average(one => one.Point)).ToList();
        Assert.True(average[0] < average[^1]);
        // The suits must be keyed 0, 1, 2 and so on, one for each rating, without a gap.
        Assert.Equal(Enumerable.Range(0, Client.Hero.Ratings.Count), Client.Hero.RatingSuits.Keys);
    }

    [Fact]
    public void Heroes_are_listed_by_strength_and_by_what_they_lack()
    {
        game.Begin(Player(1_000_000, 200_000,
            [Hero(8001001), Hero(8003007, level: 5), Hero(8003003, level: 5), Hero(8004001, rank: 2, level: 30), Hero(8003001)], (40201, 25)));
        game.Login();
        // The comparer turns the IDs back into heroes for CampareHeroInfo. The hero of rank 2 and
        // level 30 leads, then come the two of level 5, with the lower ID first. ID alone doesn't
        // settle the rest, for 8003001 stands before 8001001.
        Assert.Equal([8004001, 8003003, 8003007, 8003001, 8001001], Client.Me.GetMyHeros().Select(hero => hero.Data.ID).Order(Comparer<int>.Create((a, b) =>
            ModHero.CampareHeroInfo(Client.Me.GetMyHero(a)!, Client.Me.GetMyHero(b)!))));
        var hero = Client.Me.GetMyHero(8003001)!;
        // The three IDs starting with 8003 are copies of one hero. The list offers the other two
        // copies, and neither the hero himself nor anybody else.
        Assert.Equal([8003003, 8003007], Client.Hero.GetCanFuseList(hero).Select(other => other.Data.ID));
        // 25 common soul stones are two packs of 10; gold is there, fuse stones aren't.
        Assert.Equal((2, 0.75f), (Client.Hero.GetFuseSoulStoneList(hero).Count, hero.GetFuseProgress));
        Assert.Equal(3, Client.Hero.GetFuseList().Count);
        // The experience is worth two potions 30403 and three 30401, with 50 left over. It must
        // come back as just those: the small ones aren't merged into a 30402, and the 50 buy no
        // further potion. A kind that isn't in the answer counts as 0.
        Assert.Equal([(30403, 2), (30402, 0), (30401, 3)], ((int[])[30403, 30402, 30401]).Select(id =>
            (id, Client.Hero.CalcExpPotionConvert(2 * Client.Item.Item(30403)!.ItemParam + 3 * Client.Item.Item(30401)!.ItemParam
                + 50)!.Find(item => item.Data!.ID == id)?.Amount ?? 0)));
        // Careers without a hero keep an empty list, so all four counts are there to compare.
        var careers = Client.Me.UnSortMyHeros.SplitByCareer();
        Assert.Equal([4, 1, 0, 0], careers.Values.Select(list => list.Count));
    }

    [Fact]
    public void Red_dots_are_for_those_who_fight()
    {
        game.Begin(Player(1_000_000, 200_000, [Hero(8001001), Hero(8003001, level: 30)], [.. Enumerable.Range(50101, 6).Select(stone => (stone, 1))]));
        game.Login();
        var hero = Client.Me.GetMyHero(8003001)!;
        var root = Client.Hero.NotifyMark;
        // The six stones are already in the bag, yet nothing shows until the hero's notifications
        // are switched on.
        Assert.Equal((false, false), (hero.NotifyEnabled, root.IsNotify));
        hero.NotifyEnabled = true;
        Assert.Equal((true, true, false), (root.IsNotify, hero.RatingNotifyMark!.IsNotify, hero.UpgradeNotifyMark!.IsNotify));
        // The stones are marked as worn on the client's objects and not by a request, so the host
        // is told beforehand that this hero's rating will differ.
        game.ExpectDifference("hero 8003001, rating");
        foreach (var spirit in hero.SpiritStones) spirit.SetEquiped(true);
        // All are worn: now the advance itself is due.
        Assert.Equal((true, 1), (hero.Rating.NotifyMark!.IsNotify, hero.RatingNotifyMark.SubNotifyCount));
        // One potion is enough to light the upgrade dot. It depends on the potions as a whole, so
        // it goes out below only when the last kind is used up.
        Client.Item.Item(30401)!.SetAmount(1, null);
        Assert.True(hero.UpgradeNotifyMark.IsNotify);
        // The last of one kind is gone, but there are others.
        Client.Item.Item(30402)!.SetAmount(1, null);
        Client.Item.Item(30401)!.SetAmount(0, null);
        Assert.True(hero.UpgradeNotifyMark.IsNotify);
        Client.Item.Item(30402)!.SetAmount(0, null);
        Assert.False(hero.UpgradeNotifyMark.IsNotify);

        // He fights nowhere, so the next look takes them away again, and leaves nothing behind.
        Client.Hero.CheckNotify();
        // The look runs over some time, so the test waits for the switch to fall instead of
        // reading it at once.
        game.Until(() => !hero.NotifyEnabled);
        Assert.Equal((false, 0), (root.IsNotify, root.SubNotifyCount));
    }

    [Fact]
    public void A_hero_has_a_dot_for_a_level_only_when_he_may_take_it()
    {
        // Total experience that puts the player at level 4, as the check after the login confirms.
        // If the level table changes, that check fails before the dots are judged.
        const long Fourth = 648;
        game.Begin(Player(0, Fourth, [Hero(8001001, level: 3), Hero(8003001, level: 9), Hero(8002001, level: 10)], (30401, 9)));
        game.Login();
        Assert.Equal(4, Client.Me.Level.NowLevel);
        // All three see the same nine potions and the same player level, and differ in their own
        // level. At player level 4 the heroes of level 3 and 9 get a dot and the one of level 10
        // gets none, so 9 and 10 mark both sides of the limit.
        Assert.Equal([true, true, false], ((int[])[8001001, 8003001, 8002001]).Select(static id =>
        {
            var hero = Client.Me.GetMyHero(id)!;
            hero.NotifyEnabled = true;
            return hero.UpgradeNotifyMark!.IsNotify;
        }));
    }

    /// <summary>Somebody else's game may be newer than this one.</summary>
    [Fact]
    public void A_stranger_is_left_out_of_the_team()
    {
        // Announced before it happens, since the unknown hero is meant to be logged as an error.
        game.Expect("Can not find hero with ID");
        game.Login();
        var team = new TeamInfo();
        // The helper builds its JSON with another library than LoadHero reads, so the heroes pass
        // through text.
        team.LoadHero([NorPlugin.Data.Json.JObject.Parse(Hero(8999001).ToJsonString())!, NorPlugin.Data.Json.JObject.Parse(Hero(8003001).ToJsonString())!]);
        Assert.Equal([8003001], team.Members.Select(hero => hero.Data.ID));
        // Exactly one error may be logged, and it must name the stranger; the known hero loads
        // without a word.
        Assert.Contains("8999001", Assert.Single(game.Errors));
    }

    [Fact]
    public void Conditions_count_deeds_and_heroes()
    {
        game.Begin(Player(0, 200_000, [Hero(8001001, level: 29), Hero(8003001, rank: 3, rating: 2, level: 40), Hero(8003002, level: 30)]));
        game.Login();
        (string Kind, string Param, int Progress)[] states =
        [
            ("HeroLevelCount", "30", 2), ("HeroRankCount", "2", 1), ("HeroRatingCount", "0", 3), ("HeroEquipFull", "", 0), ("HeroHistoryFull", "", 0),
        ];
        // These kinds read the heroes as they are, so they have a progress without being enabled
        // and without an event. The levels 29, 40 and 30 give 2 for "30": the bound itself counts,
        // and one below doesn't. Rank 3 likewise counts for "2". The kind stands in both tuples so
        // that a failure names it.
        Assert.All(states, one => Assert.Equal((one.Kind, one.Progress), (one.Kind, Make(one.Kind, one.Param).TaskProgress)));

        (string Kind, string Param, EventEnum Event, object[] Arguments, string Key)[] deeds =
        [
            ("HeroDefuse", "", EventEnum.Hero_Defuse, [new List<HeroInfo>()], "HeroDefuse"),
            ("HeroRankUp", "", EventEnum.Hero_UpgradeRank, [8001001, 1, 2], "HeroRankUp"),
            ("HeroGetSophia", "", EventEnum.Hero_GetSophia, [0, 5], "HeroGetSophia"),
            ("HeroUpgradeTalent", "", EventEnum.Hero_UpgradeTalent, [8001001, 0, 1, 2, 3], "HeroUpgradeTalent"),
            ("HeroUpgradeSkill", "", EventEnum.Hero_UpgradeSkill, [8001001, 800121, 1, 2], "HeroUpgradeSkill"),
            ("HeroUpgradeMeridian", "5|2", EventEnum.Hero_UpgradeMeridianLevel, [5, 2], "HeroUpgradeMeridian_5_2"),
        ];
        // Deeds are counted from events, so the checker must be enabled before the first is sent.
        // With a goal of 2, the first event leaves the task open at 1 and the second completes it.
        foreach (var (kind, param, type, arguments, key) in deeds)
        {
            var checker = Make(kind, param);
            checker.Enabled = true;
            Client.EventMgr.SendEvent(type, arguments);
            Assert.Equal((kind, 1, 1, false), (kind, checker.TaskProgress, checker.GetStat<int>(key), checker.Completed));
            // The parameter "5|2" asks for exactly these two values. An event with 4 and 2 must
            // leave the count at 1.
            if (kind == "HeroUpgradeMeridian") Client.EventMgr.SendEvent(type, 4, 2);
            Assert.Equal(1, checker.TaskProgress);
            Client.EventMgr.SendEvent(type, arguments);
            Assert.True(checker.Completed);
        }

        // Two heroes have reached level 30 already. Raising the third from 29 to 31 must move the
        // enabled checker to 3 of 3 without an event sent by the test.
        var level = Make("HeroLevelCount", "30", goal: 3);
        level.Enabled = true;
        game.ExpectDifference("hero 8001001, level");
        Client.Me.GetMyHero(8001001)!.Level.SetLevel(31);
        Assert.Equal((true, "3/3"), (level.Completed, level.ProgressStr));
        // The parameter needs two numbers separated by a bar; a single one is refused when the
        // checker is made, not when the first event comes.
        Assert.Throws<FormatException>(() => Make("HeroUpgradeMeridian", "5"));

        // Each checker gets statistics of its own, so no count carries over from one kind to the
        // next.
        static TaskChecker Make(string kind, string param, int goal = 2) => TaskChecker.CreateChecker(kind, param, goal, NormalTaskStat.Create());
    }
}
