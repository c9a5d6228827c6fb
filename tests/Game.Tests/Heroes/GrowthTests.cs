/*
 * Sends the client's requests to the server, checks what they cost and brought, and then proves
 * that the server kept the same. Enter starts a state and collects event names, Ask turns a
 * request with a callback into a plain yes or no, and TheServerAgrees restarts and compares the
 * whole knowledge of the client before and after. Amounts run on from step to step within a test,
 * so a changed price or an added request shifts the expected numbers after it. The last test goes
 * round the client's own checks and expects refusals.
 */
namespace Tests.Heroes;

using System.Text.Json.Nodes;
using GameClient;
using NorPlugin.Data.Json;
using NorPlugin.Pack;
using static Tests.Heroes.Belongings;

/// <summary>Heroes grow on the real server; afterwards both sides must know the same.</summary>
[Collection("client")]
public sealed class GrowthTests : IDisposable
{
    /// <summary>
    /// Lead is the hero whom Belongings.Player names as DefaultRoleID, so every state here includes
    /// him.
    /// </summary>
    private const int Lead = 8001001, First = 8003001, Gem = 102, Lock = 30601, Dust = 31201, Common = 40201, Stone = 18003, Fuse = 21401, Special = 33501;

    private readonly GameHost game = new();
    /// <summary>
    /// Names of the events since Enter, in order, so that tests can count them.
    /// </summary>
    private readonly List<string> events = [];

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Looks the hero up at each call. After a new login this is the way to the current object, as
    /// a variable still holds the earlier one.
    /// </summary>
    private static HeroInfo Mine(int id = First) => Client.Me.GetMyHero(id)!;
    private static int Amount(int item) => Client.Item.Item(item)!.NowAmount;

    private void Enter(JsonObject state)
    {
        game.Begin(state);
        game.Login();
        // Added after the login, so that the events of the login itself are not counted.
        Client.EventMgr.AddListener(EventEnum.AllEvent, (type, _) => events.Add(type.ToString()));
    }

    /// <summary>Whether a request succeeded, once it is through.</summary>
    private bool Ask(Action<Action<bool>> request)
    {
        // Null means that no answer has come. The request must call back on failure too, or the
        // wait cannot end by itself.
        bool? done = null;
        request(success => done = success);
        game.Until(() => done is not null);
        return done!.Value;
    }

    /// <summary>Everything that the client knows of the heroes and of what belongs to them.</summary>
    private static string Everything() => string.Join('\n',
    [
        .. Client.Me.UnSortMyHeros.OrderBy(hero => hero.Data.ID)
        .Select(hero => $"{hero.toArray()} {hero.ToJsonString()} {hero.HeroSpecialSkill!.Grade} {hero.BattlePoint}"),
        .. Client.Equip.allEquipList.Select(piece => piece.ToArray().ToString()).Order(),
        .. Client.Item.Items.Where(item => item.ItemType != ItemType.RewardGold && item.NowAmount > 0).Select(item => $"{item.ID}: {item.NowAmount}"),
    ]);

    private void TheServerAgrees()
    {
        // Taken before the restart, which forces the client to learn everything again from what
        // the server has kept. Heroes and equipment are sorted, so their order makes no
        // difference; items of type RewardGold and those at 0 are left out.
        var known = Everything();
        game.Restart();
        game.Login();
        Assert.Equal(known, Everything());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Ranks_ratings_and_the_special_skill_take_their_price()
    {
        // The stock is measured to run out: 15 of Fuse pay for two steps in rank (5 and 10), and
        // 31 of Common cover the 30 that replace copies in the second.
        Enter(Player(1_000_000, 600_000,
            [Hero(Lead), Hero(First, level: 30, exp: 75_000, skillLevel: 10), Hero(8003002, level: 5, exp: 2000), Hero(8003003)],
            [.. Enumerable.Range(50101, 6).Select(stone => (stone, 1)), (Fuse, 15), (Common, 31), (Special, 10)]));
        var hero = Mine();
        Assert.Equal((HeroRatingUpgradeState.NoRuneStone, 6), (hero.Rating.GetUpgradeState(), hero.CanEquipSpiritStones.Count));
        var point = hero.BattlePoint;
        Assert.True(Ask(done => hero.EquipSpirit(hero.CanEquipSpiritStones, done)));
        Assert.Equal((true, 0), (hero.EquitAllSpiritStones, Amount(50101)));

        Assert.True(Ask(done => hero.Rating.UpgradeRating((success, before, after) =>
        {
            // The callback gets the hero's values from before and after, which lets the gain be
            // compared although the hero himself has already changed.
            Assert.Equal((0, 1), (before!.Rating, after!.Rating));
            Assert.True(after.BattlePoint > before.BattlePoint && after.Attr.Life > before.Attr.Life + 100);
            done(success);
        })));
        // The rating has cost 2000 gold and used up the six stones; the slots now ask for the next
        // set, as the check below shows.
        Assert.Equal((1, false, 998_000), ((int)hero.Rating, hero.EquitAllSpiritStones, Client.Me.Gold.NowValue));
        Assert.Equal(50111, hero.SpiritStones[0].Slot.Data!.ID);

        // A copy goes into the next rank and leaves what he had learnt; for the rank after that, stones stand in.
        var (potions, gold) = (Amount(30401), Client.Me.Gold.NowValue - hero.Rank.UpgradeGoldCost);
        Assert.Equal(2, Client.Hero.GetCanFuseList(hero).Count);
        Assert.True(Ask(done => hero.Rank.UpRank([Mine(8003002)], (success, before, after) =>
        {
            Assert.True(after!.BattlePoint > before!.BattlePoint);
            done(success);
        }, null)));
        Assert.Equal((2, gold, 10, 31, 3), ((int)hero.Rank, Client.Me.Gold.NowValue, Amount(Fuse), Amount(Common), Client.Me.MyHerosCount));
        // The copy had 2000 experience. It comes back as potions, weighed by what each is worth,
        // and as those are whole, a range is checked instead of one value.
        Assert.True(Client.Item.GetItems(ItemType.ExpPotion).Sum(potion => potion.NowAmount * potion.ItemParam) - potions is > 1500 and <= 1600);
        Assert.True(Ask(done => hero.Rank.UpRank([], (success, _, _) => done(success), null)));
        Assert.Equal((3, 0, 1), ((int)hero.Rank, Amount(Fuse), Amount(Common)));
        // No Fuse is left, so the third step is refused, and it must leave no event behind: two
        // are counted further down.
        Assert.False(Ask(done => hero.Rank.UpRank([], (success, _, _) => done(success), null)));

        Assert.Equal((true, null), (hero.HeroSpecialSkill!.CanUpgrade, hero.HeroSpecialSkill.NeedItem));
        Assert.True(Ask(hero.UpgradeSpecialSkill));
        Assert.Equal((1, false), (hero.HeroSpecialSkill.Grade, hero.HeroSpecialSkill.CanUpgrade));
        Assert.True(hero.BattlePoint > point);
        Assert.Equal(2, events.Count(name => name == nameof(EventEnum.Hero_UpgradeRank)));
        TheServerAgrees();
    }

    [Fact]
    public void Talents_are_drawn_anew_exchanged_and_set_back()
    {
        // Enough for the whole course: 2 locks take 20 of Gem, 250 of Stone turn into as many
        // Dust, and setting back takes 50 more of Gem.
        Enter(Player(0, 200_000, [Hero(Lead), Hero(First, rank: 3, level: 10)], (Gem, 100), (Stone, 300)));
        var hero = Mine();
        Assert.Equal(HeroInfo.ResetTalentState.NoNeed, hero.GetResetTalentState());
        Assert.True(Ask(done => hero.BuyTalentLock(2, done)));
        Assert.True(Ask(done => hero.GetSophia([new ItemAmount(Stone, 250)], done)));
        Assert.Equal((2, 80, 250, 50), (Amount(Lock), Amount(Gem), Amount(Dust), Amount(Stone)));

        // What a talent has cost counts when it is to come back.
        for (int i = 0; i < 2; i++) Assert.True(Ask(hero.Talents[0].Upgrade));
        // The draw below costs 40, so this is the Dust that must be left after it. The two
        // upgrades are already paid.
        int left = Amount(Dust) - 40;
        var before = hero.Talents.ToList();
        // With all three talents locked nothing would be drawn, so it is refused and takes no
        // lock.
        Assert.False(Ask(done => hero.ResetTalent([0, 1, 2], done)));
        Assert.True(Ask(done => hero.ResetTalent([1], done)));
        Assert.Equal((1, left), (Amount(Lock), Amount(Dust)));
        // The locked talent is the very same object, while the unlocked first one is gone. Each
        // index matches its place again.
        Assert.Equal((true, false, 0, 2), (hero.Talents[1] == before[1], hero.Talents.Contains(before[0]), hero.Talents[0].Index, hero.Talents[2].Index));

        // What was drawn away can be had back for its price.
        Assert.True(Ask(hero.GetDiscardedTalents));
        Assert.Equal([before[0].Data, before[2].Data], hero.DiscardedTalents!.Select(talent => talent.Data));
        // Taken before the exchange, since afterwards the same call prices the way back.
        var (price, drawn) = (hero.GetExchangeNeedPowdr(0, 0), hero.Talents[0]);
        Assert.True(price > 0);
        Assert.True(Ask(done => hero.ExchangeTalents(0, 0, done)));
        // The two change places: the old talent is back with the hero, and the drawn one lies
        // where it was among the discarded.
        Assert.Equal((before[0].Data, drawn, 0, left - price), (hero.Talents[0].Data, hero.DiscardedTalents![0], drawn.Index, Amount(Dust)));
        Assert.Equal(1, events.Count(name => name == nameof(EventEnum.Hero_ResetTalent)));

        // A dear talent pays for a cheap one, but not for its own way back.
        var gain = -hero.GetExchangeNeedPowdr(0, 0);
        Assert.InRange(gain, 1, price - 1);
        Assert.True(Ask(done => hero.ExchangeTalents(0, 0, done)));
        Assert.Equal(left - price + gain, Amount(Dust));
        Assert.True(Ask(done => hero.ExchangeTalents(0, 0, done)));
        Assert.Equal(left - price + gain - price, Amount(Dust));

        // The form without locks sets the talents back: Gem falls from 80 to 30 and 100 of Stone
        // return.
        Assert.True(Ask(hero.ResetTalent));
        Assert.Equal((30, 50 + 100), (Amount(Gem), Amount(Stone)));
        TheServerAgrees();
    }

    [Fact]
    public void Equipment_goes_between_the_bag_and_the_heroes()
    {
        var state = Player(0, 0, [Hero(Lead), Hero(First, level: 10)], (60601, 1));
        // Equipment in the bag is kept by kind and then by number. The third piece of 2001 asks
        // for level 11, one more than the hero has.
        state["Equip"] = new JsonObject
        {
            ["2001"] = new JsonObject { ["1"] = Piece(2001, 3, 10, 1.5, 2.5), ["2"] = Piece(2001, 1, 10, 1.5), ["3"] = Piece(2001, 5, 11, 1.9) },
            ["2002"] = new JsonObject { ["1"] = Piece(2002, 2, 1, 4.5) },
        };
        // He already wears a piece of grade 0, so that place is to be replaced, the next one
        // filled, and the third has nothing to offer.
        state["Hero"]![$"{First}"]!["Equip"]![0] = Piece(2001, 0, 1, 1.5);
        Enter(state);
        var hero = Mine();
        var point = hero.BattlePoint;
        // The best piece is beyond his level.
        List<EquipInfo> wanted = [.. Enumerable.Range(0, 6).Select(hero.GetRecommondEquip).OfType<EquipInfo>()];
        Assert.Equal([3, 2], wanted.Select(piece => piece.Grade));
        Assert.Equal([EquipState.CanReplaced, EquipState.CanEquip, EquipState.NotHave], Enumerable.Range(0, 3).Select(hero.GetEquipState));
        Assert.True(Ask(done => hero.OnekeyEquip(wanted, done)));
        // Of the four pieces in the bag two went to the hero and his old one came back: 4 - 2 + 1
        // = 3.
        Assert.Equal((hero, 0, false, 3), (wanted[0].Hero, wanted[0].Index, hero.isOneKeyOP, Client.Equip.allEquipList.Count));
        Assert.True(hero.BattlePoint > point);
        // A tenth of his own life is allowed as difference, because PlusAttrBuff holds more than
        // the equipment.
        Assert.Equal(wanted[0].TotalAttr.Life + hero.BaseAttrBuff.Attr.Life, (hero.BaseAttrBuff + hero.PlusAttrBuff).Attr.Life,
            hero.BaseAttrBuff.Attr.Life * 0.1f);

        Assert.True(Ask(done => hero.OnekeyUnEquip([wanted[0]], null, done)));
        Assert.Equal((null, null, 4), (wanted[0].Hero, hero.Equips[0], Client.Equip.allEquipList.Count));
        TheServerAgrees();
        // A refusal leaves the hero free for the next change.
        Assert.False(Ask(done => Mine().OnekeyEquip([Client.Equip.allEquipList.Find(piece => piece.HeroLevel == 11)!], done)));
        Assert.False(Mine().isOneKeyOP);
    }

    [Fact]
    public void Heroes_are_won_for_their_stones_and_given_up_for_what_is_in_them()
    {
        // Has something of each sort to give back: experience, stones in his meridian and a worn
        // piece.
        var veteran = Hero(First, level: 10, exp: 3500);
        veteran["Meridian"] = new JsonObject { ["MeridianRank"] = 1, ["Level"] = 2, ["StoneCount"] = 5 };
        veteran["Equip"]![0] = Piece(2001, 1, 1, 1.5);
        veteran["Equip"]![0]!["Skill"] = new JsonArray();
        Enter(Player(0, 50_000, [Hero(Lead), veteran, Hero(8003003, level: 5, exp: 1000)], (Stone, 19), (18004, 20)));
        var entry = Client.Hero.GetHeroField(8003)!;
        List<bool> dots = [];
        // Records each report of the mark. It must end with false, as the 9 stones left do not pay
        // for another call.
        entry.NotifyMark!.OnChange += dots.Add;
        Assert.True(Ask(done => entry.Call((success, lines) =>
        {
            Assert.Equal("程羽", Assert.Single(lines!).Data!.Name);
            done(success);
        })));
        // A call costs 10 of the 19. The new hero gets 8003002, the number that was free between
        // the two already there.
        Assert.Equal((9, 3, true), (Amount(Stone), Client.Me.GetMyHerosBy(8003).Count, Client.Me.GetMyHero(8003002) is not null));
        Assert.Equal([true, false], dots);
        Assert.False(Ask(done => entry.Call((success, _) => done(success))));

        Assert.True(Ask(done => Client.Hero.CallHeroByField(8004, (success, lines) =>
        {
            Assert.Equal((8004, 1), (Assert.Single(lines).Data!.ID, lines[0].Amount));
            done(success);
        })));

        List<HeroInfo> leaving = [Mine(), Mine(8003003)];
        // Worked out while the heroes are still there, and compared below with what the server
        // really gives.
        var convert = Total(Client.Hero.CalcDefuseConvert(leaving)!);
        Assert.Equal((10, 7 + 9 + 5), (convert[Stone], convert[32601]));
        // The potions are worth four fifths of the experience of both: (3500 + 1000) * 0.8 = 3600.
        Assert.Equal(3600, convert.Sum(item => item.Value * (Client.Item.Item(item.Key) is { ItemType: ItemType.ExpPotion } potion ? potion.ItemParam : 0)));
        Assert.True(Ask(done => Client.Hero.Defuse(leaving, (success, lines, _) =>
        {
            Assert.Equal(convert, Total(lines));
            done(success);
        })));
        // 9 stones were left and 10 come back. The worn piece is not lost with the hero but lies
        // in the bag.
        Assert.Equal((null, 19), (Client.Me.GetMyHero(First), Amount(Stone)));
        Assert.Equal(2001, Assert.Single(Client.Equip.allEquipList).Data.ID);
        Assert.Contains(nameof(EventEnum.Hero_Defuse), events);
        TheServerAgrees();

        // Only the first of his kind is news, until somebody has looked.
        Assert.Equal((false, true), (Client.Hero.IsShowNewHero(8003), Client.Hero.IsShowNewHero(8004)));
        Client.Hero.SetNewHeroRead(8004, false);
        Client.Hero.SetNewHeroRead(8004, true);
        Assert.False(Client.Hero.IsShowNewHero(8004));

        // Adds up lines of the same item and drops those at 0, so that two lists are equal even if
        // they are split or ordered differently.
        static Dictionary<int, int> Total(IEnumerable<ItemAmount> lines) =>
            lines.Where(line => line.Amount > 0).GroupBy(line => line.Data!.ID).ToDictionary(same => same.Key, same => same.Sum(line => line.Amount));
    }

    /// <summary>What a client that lies could ask for.</summary>
    [Fact]
    public void Nothing_is_had_for_less()
    {
        // Gold, Fuse and the fit copy 8003002 are there, so the false copies are refused for what
        // they are and not for want of means. Other requests fail for lack of something: 5 of
        // Stone are too few for a call, and without Gem no lock can be bought.
        Enter(Player(1_000_000, 600_000, [Hero(Lead), Hero(First), Hero(8003002), Hero(8004001, rank: 2)], (Fuse, 99), (Stone, 5)));
        (string Action, JArray Arguments)[] requests =
        [
            ("UpRank", [First, new JArray { First }]), ("UpRank", [First, new JArray { 8004001 }]), ("UpRank", [First, new JArray { 8003002, 8003002 }]),
            ("UpRank", [First, new JArray()]), ("UpRank", [9999999, new JArray()]), ("Defuse", [new JArray { Lead }]), ("Defuse", [new JArray()]),
            ("UpgradeRating", [First]), ("EquipSpirit", [First, new JArray { 0 }]), ("EquipSpirit", [First, new JArray { 7 }]),
            ("UpgradeSpecialSkill", [First]),
            ("UnlockHero", [8003]), ("FieldCall", [8003]), ("UnlockHero", [9001]), ("BuyLock", [-5]), ("BuyLock", [1]),
            ("GetSophia", [new JArray { new JArray { Stone, -3 } }]),
            ("GetSophia", [new JArray { new JArray { Fuse, 3 } }]), ("ResetTalent", [First]), ("ResetTalent", [First, new JArray { 0, 0 }]),
            ("ResetTalent", [First, new JArray()]),
            ("ExchangeTalent", [First, 0, 0]), ("OnekeyEquip", [First, new JArray { new JArray { 2001, 1 } }]),
            ("OnekeyUnEquip", [First, new JArray { 0 }, new JArray()]),
            ("FirstUnlockHero", ["又一个"]),
        ];
        // Collects what was granted, so that a failing test names each such request instead of
        // stopping at the first.
        List<string> granted = [];
        // Packed by hand, because the usual methods of the client might stop a request before it
        // is sent.
        foreach (var (action, arguments) in requests)
            if (Ask(done => Client.DataPack.AddPack(new PackItem { M = "Hero", A = action, P = arguments, OnDone = done, NotShowWating = true })))
                granted.Add($"{action} {arguments}");
        Assert.Empty(granted);
        // A refusal must be an ordinary answer and leave no "failed:" in the log.
        Assert.DoesNotContain(game.Log, line => line.Contains("failed:"));
        // Being told no is not enough: nothing may have been changed or taken on the server
        // either.
        TheServerAgrees();
    }
}
