/*
 * Puts the client's equipment operations through the server: wearing, robbing, strengthening,
 * drilling, setting gems, forging and smelting. Begin builds a player with two heroes, a stock of
 * materials and the given rings, and logs in. Requests are answered later, so the tests call
 * WaitForAnswers before they read the client's objects. Many end by handing Story, a text of the
 * whole state, to RestartUnchanged. The last test needs no requests and checks only how a piece is
 * read from an array and written back.
 */
namespace Tests.Equipment;

using System.Text.Json.Nodes;
using GameClient;
using NorPlugin.Data.Json;
using Tests.Heroes;

/// <summary>Pieces of equipment on the real client against the real server. Afterwards both must tell the same story.</summary>
[Collection("client")]
public class PieceTests
{
    private const int Lead = 8001001, Second = 8002001, Ring = 2001;
    private const int Stone = 30300, Charm = 60264, Ruby = 60601, Drill = 77101, HigherDrill = 77102;
    private const int Smelt = 114, Iron = 60101, Wood = 60111, Silk = 60112, ForgeCharm = 60503;

    /// <summary>
    /// Rings are numbered from 1 in the order given, and GetInfo(Ring, number) finds them by that
    /// number. The caller owns the returned game and has to dispose it. The other equipment tests
    /// start here too, so a change to the stock or the heroes' levels reaches their expected
    /// numbers.
    /// </summary>
    internal static GameHost Begin(params JsonObject[] rings)
    {
        var game = new GameHost();
        // The levels matter: a ring for level 20 fits the first hero, at 30, and is refused to the
        // second, at 10.
        var state = Belongings.Player(gold: 1_000_000, exp: 250_000, [Belongings.Hero(Lead, level: 30), Belongings.Hero(Second, level: 10)],
            (Stone, 500), (Charm, 50), (Ruby, 9), (Drill, 5), (Smelt, 1000), (Iron, 50), (Wood, 50), (Silk, 50), (60901, 2), (ForgeCharm, 1), (HigherDrill, 1));
        state["Restore"]!["Stamina"]!["Value"] = 500;
        var bag = new JsonObject();
        for (int i = 0; i < rings.Length; i++) bag[$"{i + 1}"] = rings[i];
        state["Equip"] = new JsonObject { [$"{Ring}"] = bag };
        game.Begin(state);
        game.Login();
        return game;
    }

    private static HeroInfo Hero(int id) => Client.Me.GetMyHero(id)!;
    /// <summary>
    /// Worn pieces take no room: of three rings with one on a hero, two are counted.
    /// </summary>
    private static int Used => Client.Bag.GetBagInfoByType(ItemClass.Equipment)!.UsedRoom;

    /// <summary>Everything that both sides must agree on.</summary>
    private static string Story() => string.Join('\n',
    [
        $"{Used} {Client.Me.Gold.Value} {Client.Me.Stamina.Value} {ModEquip.DefuseValue}",
        .. Client.Equip.GetInfo().Select(piece => piece.ToArray().ToString() + piece.GearScore),
        .. Client.Me.UnSortMyHeros.SelectMany(hero => hero.Equips.Select(piece => $"{hero.Data.ID} {hero.BattlePoint} {piece?.ToArray()}")),
        .. new[] { Stone, Charm, Ruby, 60602, Drill, Iron, Wood, Silk, 60901 }.Select(id => $"{id}: {Client.Item.Item(id)!.NowAmount}"),
    ]);

    [Fact]
    public void Pieces_go_between_the_bag_and_the_heroes()
    {
        using var game = Begin(Belongings.Piece(Ring, 1, 5, 2.5), Belongings.Piece(Ring, 3, 5, 2.5), Belongings.Piece(Ring, 3, 20, 2.5));
        var (plain, fine, high) = (Client.Equip.GetInfo(Ring, 1)!, Client.Equip.GetInfo(Ring, 2)!, Client.Equip.GetInfo(Ring, 3)!);
        var bare = Hero(Lead).BattlePoint;

        plain.Set(Hero(Lead), null);
        game.WaitForAnswers();
        Assert.Same(plain, Hero(Lead).Equips[0]);
        Assert.True(Hero(Lead).BattlePoint > bare);
        Assert.Equal(2, Used);

        fine.Set(Hero(Lead), null);
        game.WaitForAnswers();
        // The second ring pushed the first out of the slot. It is back in the bag under its old
        // number and as the same object.
        Assert.Null(plain.Hero);
        Assert.Same(plain, Client.Equip.GetInfo(Ring, 1));

        // Both requests go out before the wait. The second hero puts on the plain ring, then takes
        // the fine one from the first, which displaces the plain ring and leaves the first hero
        // with his bare battle points.
        plain.Set(Hero(Second), null);
        fine.Rob(Hero(Second), null);
        game.WaitForAnswers();
        Assert.Same(fine, Hero(Second).Equips[0]);
        Assert.Equal(bare, Hero(Lead).BattlePoint);

        // Starting from null, a missing answer fails the assertion just as a success would.
        bool? worn = null;
        high.Set(Hero(Second), success => worn = success);
        game.WaitForAnswers();
        Assert.False(worn);
        Assert.Same(fine, Hero(Second).Equips[0]);

        fine.Unset(false, null);
        game.RestartUnchanged(Story);
        Assert.Equal(3, Used);
    }

    [Fact]
    public void A_full_bag_stays_full_when_pieces_are_exchanged()
    {
        // With 101 rings, wearing one leaves 100 in the bag. The second must then change places
        // with the first although no room is free, and the count stays 100.
        using var game = Begin([.. Enumerable.Range(0, 101).Select(_ => Belongings.Piece(Ring, 1, 5, 2.5))]);
        foreach (var piece in Client.Equip.GetInfo().Take(2))
        {
            piece.Set(Hero(Lead), null);
            game.WaitForAnswers();
        }
        Assert.Equal(100, Used);
        game.RestartUnchanged(Story);
    }

    [Fact]
    public void Strengthening_takes_its_price_and_stops_at_the_top()
    {
        using var game = Begin(Belongings.Piece(Ring, 3, 30, 1.9, 2.9));
        var ring = Client.Equip.GetInfo(Ring, 1)!;
        ring.Set(Hero(Lead), null);
        game.WaitForAnswers();
        // Read only once the ring is worn, so that the rise in battle points checked below comes
        // from strengthening alone.
        var (point, gold, stones) = (Hero(Lead).BattlePoint, Client.Me.Gold.Value, Client.Item.Item(Stone)!.NowAmount);

        // The price is fetched before the attempt, because after a success the same call describes
        // the next level.
        var step = ring.GetEquipIntensifyData()!;
        bool? rose = null;
        // With a charm the first levels can't fail.
        ring.Intensify([new(Stone, step.MatAmount), new(Charm, 1)], (_, up) => rose = up);
        game.WaitForAnswers();
        Assert.True(rose);
        Assert.Equal((1, gold - step.CoinCost, stones - step.MatAmount), (ring.IntensifyLevel, Client.Me.Gold.Value, Client.Item.Item(Stone)!.NowAmount));
        Assert.True(Hero(Lead).BattlePoint > point);

        // Fewer stones than it takes are refused, and nothing is lost.
        ring.Intensify([new(Stone, 1)], (_, _) => Assert.Fail("An attempt without its price"));
        game.WaitForAnswers();
        Assert.Equal(1, ring.IntensifyLevel);
        game.RestartUnchanged(Story);
    }

    [Fact]
    public void A_failure_costs_no_more_levels_than_was_said()
    {
        var piece = Belongings.Piece(Ring, 3, 30, 1.9);
        // From level 12 and without a charm an attempt can fail, which the loop below waits for.
        piece["IntensifyLevel"] = 12;
        using var game = Begin(piece);
        var ring = Client.Equip.GetInfo(Ring, 1)!;
        int before = 0;
        // The callback sets hasRisen, so the answer must be awaited before the condition is tested
        // again. If 12 rises to 13 and the next attempt fails, before is 13 and the ring must end
        // at 12, one level lower.
        for (bool hasRisen = true; hasRisen;)
        {
            before = ring.IntensifyLevel;
            ring.Intensify([new(Stone, ring.GetEquipIntensifyData()!.MatAmount)], (_, up) => hasRisen = up);
            game.WaitForAnswers();
        }
        Assert.Equal(before - 1, ring.IntensifyLevel);
    }

    [Fact]
    public void Taking_all_off_with_the_gems_leaves_a_piece_its_own_score()
    {
        using var game = Begin(Belongings.Piece(Ring, 3, 5, 2.5));
        var ring = Client.Equip.GetInfo(Ring, 1)!;
        var bare = ring.GearScore;
        // The order is fixed: a gem can be set only into hole 0 after it has been drilled. The
        // ring is worn first so that taking it off and removing its gem happen in one request.
        foreach (var step in (Action[])[() => ring.Set(Hero(Lead), null), () => ring.Trepan(0, Drill, null), () => ring.Inlay(0, Ruby, null)])
        {
            step();
            game.WaitForAnswers();
        }
        Assert.True(ring.GearScore > bare);
        // The ring stands in both lists, and its score has to fall back to the one it had before
        // the gem was set.
        Hero(Lead).OnekeyUnEquip([ring], [ring], null);
        game.WaitForAnswers();
        Assert.Equal(bare, ring.GearScore);
    }

    [Fact]
    public void Gems_are_set_refined_and_taken_out()
    {
        using var game = Begin(Belongings.Piece(Ring, 3, 5, 2.5));
        var ring = Client.Equip.GetInfo(Ring, 1)!;
        ring.Set(Hero(Lead), null);
        game.WaitForAnswers();
        var point = Hero(Lead).BattlePoint;
        Assert.True(ring.IsAllGemsLock);

        // In GetGems -1 is a closed hole, 0 an open and empty one, and any other number the gem in
        // it. Drilling the middle hole therefore gives -1, 0, -1.
        var hole = ring.GetStoneInfos[1];
        hole.Trepan(Drill, null);
        game.WaitForAnswers();
        Assert.Equal([-1, 0, -1], ring.GetGems);

        var (stamina, price) = (Client.Me.Stamina.NowValue, Client.Equip.GetGemData(Ruby)!);
        hole.Inlay(Ruby, null);
        game.WaitForAnswers();
        Assert.Equal((StoneState.CanUpdate, stamina - price.InlayStamina), (hole.State, Client.Me.Stamina.NowValue));
        Assert.True(Hero(Lead).BattlePoint > point);

        // An upgrade in place costs the gold of compounding plus the stamina for taking a gem out.
        var gold = Client.Me.Gold.NowValue - Client.Equip.GetGemCompoundData(Ruby)!.GoldCost;
        hole.GemUpdate(Ruby, null);
        game.WaitForAnswers();
        Assert.Equal([-1, 60602, -1], ring.GetGems);
        Assert.Equal((gold, stamina - price.InlayStamina - price.UnInlayStamina), (Client.Me.Gold.NowValue, Client.Me.Stamina.NowValue));
        // Nine gems, less one set and two more for the upgrade, leave six. The gem already in the
        // hole serves as the third.
        Assert.Equal(6, Client.Item.Item(Ruby)!.NowAmount);

        // In the bag, too, three gems make one better: six become three, and one 60602 appears.
        Client.Equip.GemCompound(Ruby, null);
        game.WaitForAnswers();
        Assert.Equal((3, 1), (Client.Item.Item(Ruby)!.NowAmount, Client.Item.Item(60602)!.NowAmount));

        // With true the gem comes out as well. The hole stays open, and the bag then holds two of
        // 60602: the compounded one and this one.
        ring.Unset(true, null);
        game.WaitForAnswers();
        Assert.Equal([-1, 0, -1], ring.GetGems);
        game.RestartUnchanged(Story);
        Assert.Equal(2, Client.Item.Item(60602)!.NowAmount);
    }

    [Fact]
    public void What_is_forged_can_be_smelted_again()
    {
        var inlaid = Belongings.Piece(Ring, 3, 5, 2.5);
        // The ring carries a gem besides the nine in stock, so that smelting can be seen to return
        // it.
        inlaid["Gems"] = new JsonArray(Ruby, -1, -1);
        using var game = Begin(inlaid);
        var worn = Client.Equip.GetInfo(Ring, 1)!;
        worn.Set(Hero(Lead), null);
        game.WaitForAnswers();

        var recipe = Client.Equip.GetBuildDataList(1)[0];
        Assert.True(recipe.NotifyMark);
        List<EquipInfo>? made = null;
        Client.Equip.Build(recipe.ID, [new(ForgeCharm, 1)], (_, pieces) => made = pieces);
        game.WaitForAnswers();
        // The reply leaves the materials to whoever asked.
        foreach (var material in recipe.SubItems) material.Data!.ChangeAmount(-material.Amount);
        var piece = Assert.Single(made!);
        Assert.InRange(piece.HeroLevel, recipe.Level, recipe.Level + 9);
        Assert.InRange(piece.Grade, 4, 6);
        // The forged piece is the only one in the bag, as the other is worn. Forging has also
        // taken its share of the 1000 smelting value.
        Assert.Equal((1, 1000 - recipe.DefuseValue), (Used, ModEquip.DefuseValue));
        Assert.True(piece.IsMyEquip);

        Client.Equip.UseEquipIron(60901, 1, null);
        game.WaitForAnswers();
        // The iron added 50, so the balance is now reckoned from 1050.
        Assert.Equal(1050 - recipe.DefuseValue, ModEquip.DefuseValue);

        List<RewardItemInfo>? rewards = null;
        // A worn piece can be smelted directly: it leaves the hero's slot, and its gem raises the
        // stock from 9 to 10. The growth of the smelting value must match the reward line that was
        // reported.
        Client.Equip.Defuse([piece, worn], (_, lines, _) => rewards = lines);
        game.WaitForAnswers();
        Assert.Equal((0, 10), (Used, Client.Item.Item(Ruby)!.NowAmount));
        Assert.Null(Hero(Lead).Equips[0]);
        Assert.Equal(ModEquip.DefuseValue, 1050 - recipe.DefuseValue + rewards!.Find(line => line.Data!.ID == Smelt)!.Amount);
        game.RestartUnchanged(Story);
    }

    [Fact]
    public void A_piece_goes_on_as_it_came()
    {
        using var game = Begin();
        JArray full = [Ring, 3, 2, 4, 7, Floats(2.5f), Floats(1.5f, 4.25f), Ints(0, Ruby, -1), Ints(1), Ints(99, 1, 2)];
        var piece = new EquipInfo(full);
        // Writing the piece back must give the same text, so even the skill that Skills leaves out
        // has to be kept.
        Assert.Equal(full.ToString(), piece.ToArray().ToString());
        // The unknown skill takes no place.
        Assert.Equal([4, 5], piece.Skills.Select(skill => skill.Index));
        // The fourth number in the array is the strengthening level, shown as +4.
        Assert.Equal("青竹指环+4", piece.EquipName);

        // Five elements are enough to read a piece, but ten are written back. Without a gem list
        // the holes count as locked.
        var bare = new EquipInfo([Ring, 1, 1, 0, 1]);
        Assert.Equal((0, 10, true), (bare.GetGems.Count, bare.ToArray().Count, bare.IsAllGemsLock));
        // A null in the place of the gems gives three closed holes, unlike a missing entry, which
        // gives an empty list.
        Assert.Equal([-1, -1, -1], new EquipInfo([Ring, 1, 1, 0, 1, Ints(), Ints(), new JNull()]).GetGems);
        // Here 2.5 becomes 5 at index 2 and -0.3 becomes -3 at index 0, with index 1 left at 0.
        // Rounding removes the float error.
        Assert.Equal([-3, 0, 5], piece.SimplyAttToFull([2.5f, -0.3f]).Select(value => MathF.Round(value, 3)));
        Assert.False(piece.IsMyEquip);

        static JArray Ints(params int[] values) => new(values);
        static JArray Floats(params float[] values) => new(values);
    }
}
