/*
 * Pins down the arithmetic behind heroes by comparing computed attributes with numbers worked out
 * by hand. The first test needs no login, as it handles bare attribute values; the others log in
 * first, because they read the client's tables or the player's heroes. Heroes are partly built
 * straight from arguments or JSON, which keeps other bonuses out of the sums, and partly taken
 * from a state that the server loaded. Where a bonus is added, the value before it is kept and
 * compared with the value after it.
 */
namespace Tests.Heroes;

using Engine;
using GameClient;
using static Tests.Heroes.Belongings;

/// <summary>The numbers of heroes: how attributes combine and read, and what a hero's growth is worth.</summary>
[Collection("client")]
public sealed class AttributeTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so no test sees another's host;
    /// Dispose ends it.
    /// </summary>
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Attributes_round_down_and_read_as_lines()
    {
        // Chosen so that the ways of rounding differ: 1200.55 reads as 1201 in plain text, as 1200
        // after ToInt and as 1200.6 from ToString1. The negative MoveSpeed gets no line in the
        // texts.
        PrimaryAttr some = new() { Life = 1200.55f, Attack = 85, MoveSpeed = -1.25f };
        // Times 0.04 this gives 0.49, which still reads as "+0", whereas the 0.005 attack added in
        // the case for PrimaryAttr is left out altogether.
        ExtraBuff buff = new() { Critical = 12.25f, Hit = 12.25f, Dodge = 5 };
        (string Text, string Expected)[] cases =
        [
            ($"{some}", "生命： 1201\n攻击： 85\n"), ($"{some.ToInt()}", "生命： 1200\n攻击： 85\n"), (some.ToString1("{0}{1}"), "生命：1200.6\n攻击：85\n"),
            (PrimaryAttr.ToString("{0}{1}{2}", some, new() { Armor = 12, Attack = 0.005f }), "生命：1201\n护甲：0+12\n攻击：85\n"),
            (ExtraBuff.ToString("{0}{1}{2}", buff, buff * 0.04f), "暴击：12+0\n命中：12+0\n闪避：5+0\n"),
            (PrimaryAttr.ToStringWithRange("{0}{1}~{2}", 0, new() { Life = 500 }), "生命：0~500\n"),
            (PrimaryAttr.ToStringWithColor("{0}{1}", new() { Armor = 3 }, new Color(2, 0.5f, 0), Color.White),
                "<color=\"#FF7F00\">护甲：</color><color=\"#FFFFFF\">3</color>\n"),
            (some.ToStringWithCompare("{1}", new() { Life = 9999 }, Color.White, Color.Black),
                "<color=\"#000000\">1201</color>\n<color=\"#FFFFFF\">85</color>\n"),
            ($"{buff}", "暴击：+12\n命中：+12\n闪避：+5\n"), (buff.ToString1("{1} "), "12.3 \n12 \n5 \n"),
            (ExtraBuff.ToString("{0}{1}{2}", 0, buff), "暴击：+12\n命中：+12\n闪避：+5\n"), ($"{(PrimaryAttr)0}", ""),
        ];
        Assert.All(cases, one => Assert.Equal(one.Expected, one.Text));
        // Both go down, not towards zero: -1.25 becomes -1.3 with one decimal and -2 as a whole
        // number, and 1200.55 becomes 1200.5.
        Assert.Equal((-1.3f, -2, 1200.5f), (some.ToFloat().MoveSpeed, some.ToInt().MoveSpeed, some.ToFloat().Life));

        // The 1 reaches attributes that were 0 too: armour is 0 * 2 + 1 = 1. MoveSpeed is -2.5 + 1
        // = -1.5 and stays out of the count of positive ones, which is 4.
        var doubled = some * 2 + 1;
        Assert.Equal((2402.1f, 171, 1, 3), (doubled.Life, doubled.Attack, doubled.Armor, doubled.GetPositiveAttrCount() - 1));
        PrimaryAttr raised = new() { Life = 100, Attack = 50 };
        raised.FloatPositiveAttr([0.1f, 0.2f, 0.3f]);
        buff = new() { CriticalLv = 10, Hit = 20, Dodge = 30 };
        // Factors are shares to add: 10 with 0.1 gives 11, 20 with 0.5 gives 30, 30 with 0.2 gives
        // 36. They do not follow the order in which the attributes are written here.
        buff.FloatPositiveAttr([0.1f, 0.2f, 0.5f]);
        Assert.Equal((110, 50, 11, 30, 36), (raised.Life, raised.Attack, buff.CriticalLv, buff.Hit, buff.Dodge));
    }

    [Fact]
    public void A_piece_of_equipment_gives_what_its_factors_say()
    {
        game.Login();
        var ring = Client.Equip.GetTypeByIndex(0)!;
        var (grade, piece) = (Client.Equip.Grades[3].GenerateFac, new EquipInfo([2001, 1, 3, 0, 10]));
        // The expected values show how these read: 2.35 gives attack the factor 0.35, and of 1.2
        // and 1.9 it is 1.9 that gives life its 0.9. Seven factors end in just two positive
        // attributes on either side.
        List<float> factors = [2.35f, 4, 11.5f, 12.7f, -1.5f, 1.2f, 1.9f];
        var (attr, buff) = (Client.Equip.GetEquipBaseAttr(factors, 3, piece), Client.Equip.GetEquipBaseBuff(factors, 3, piece));
        // The tables say 20 + 9 and 3 + 1.1 for each level, 2 + 0.6 for all finer ones.
        Assert.Equal(110 * 0.9f * grade * ring.LifeFac, attr.Life, 0.01f);
        // At level 10 the tables make 20 + 90 = 110 for life, 3 + 11 = 14 for attack and 2 + 6 = 8
        // for the finer ones.
        Assert.Equal(14 * 0.35f * grade * ring.AttackFac, attr.Attack, 0.01f);
        Assert.Equal(8 * grade * ring.OtherFac, buff.Critical, 0.01f);
        Assert.Equal(buff.Critical / 2, buff.Vampirism, 0.01f);
        Assert.Equal((2, 2), (attr.GetPositiveAttrCount(), buff.GetPositiveAttrCount()));
    }

    /// <summary>The lead spearman begins with 620 life, 62 attack and 24 armour.</summary>
    [Fact]
    public void Growth_is_worth_what_its_rules_say()
    {
        var history = Hero(8003001, level: 10);
        history["History"] = new System.Text.Json.Nodes.JsonArray(false, false, false, true, false, false);
        for (int place = 0; place < 3; place++)
        {
            // Three worn pieces that name the same suit, for the last check of this test.
            history["Equip"]![place] = Piece(2001 + place, 1, 1);
            history["Equip"]![place]!["Suit"] = new System.Text.Json.Nodes.JsonArray(3);
        }
        game.Begin(Player(0, 0, [Hero(8001001), history]));
        game.Login();

        static PrimaryAttr At(int level, int rank, int rating) => new HeroInfo(8001050, rank, rating, level, 0, 0, 0, 1, null).ProtoAttr;
        (int Level, int Rank, int Rating, float Life)[] cases =
            [(1, 1, 0, 621), (2, 1, 0, 663), (1, 7, 0, 620 + 3.1f), (11, 3, 0, 620 + 421 * 1.7f), (11, 3, 2, 620 + 421 * 1.7f + 360)];
        // Life grows by 1 at level 1 and 42 for each further level, times a factor of the rank:
        // 1.7 at rank 3, 3.1 at rank 7. Rating 2 adds 360. So level 11, rank 3, rating 2 has 620 +
        // 421 * 1.7 + 360 = 1695.7.
        Assert.All(cases, one => Assert.Equal(one.Life, At(one.Level, one.Rank, one.Rating).Life, 0.01f));
        Assert.Equal((4, 1), (At(9, 2, 1).MoveSpeed, At(9, 2, 1).AttackRate));

        // Two talents of this hero add per cent of what is his own, the meridians' first point six attack.
        var hero = new HeroInfo("""{"ID":8001050,"Rank":1,"Rating":0,"Level":1,"Equip":[{},{},{},{},{},{}],"Talent":[2,0,1],"Meridian":{"Level":1}}""");
        // Without mantras the sums hold nothing but growth, talents and meridian. CalcProperty has
        // to follow, or the numbers below would be those from before the clearing.
        hero.Mantras.Clear();
        hero.CalcProperty();
        // Life is 620 + 1 from the first level; attack is 62 + 6 from the meridian, and the 1 left
        // over is growth as well.
        Assert.Equal((621, 69), (hero.BaseAttrBuff.Attr.Life, hero.BaseAttrBuff.Attr.Attack));
        Assert.Equal(621 * 0.06f * 1.2f, hero.PlusAttrBuff.Attr.Life, 0.01f);
        var sum = hero.BaseAttrBuff + hero.PlusAttrBuff;
        Assert.Equal((int)((sum.Attr.Life + 2 * sum.Attr.Armor + 26.6f * sum.Attr.Attack) / 8 + 30), hero.BattlePoint);

        // A team's combo strengthens what is his own; the same combo, owned, only the rest.
        var combo = new ComboSkillInfo(Client.Skill.GetComboSkillData(1)!);
        var (own, plus, fight) = (hero.BaseAttrBuff.Attr, hero.PlusAttrBuff.Attr, hero.FightAttrBuff.Attr);
        Assert.Equal(own.Life + plus.Life, fight.Life, 0.01f);
        hero.LoadComboSkills([combo]);
        // Life or attack may be what this combo raises, so a gain of more than 1 in either is
        // enough. PlusAttrBuff must stay as it was, since the gain belongs to the fight values.
        Assert.Equal((plus.Life, true),
            (hero.PlusAttrBuff.Attr.Life, hero.FightAttrBuff.Attr.Life > fight.Life + 1 || hero.FightAttrBuff.Attr.Attack > fight.Attack + 1));

        // The artifact adds its amounts, a title 2 % of the rest.
        fight = hero.FightAttrBuff.Attr;
        hero.LoadDecorateBuff(null, new BuffInfo(Client.Skill.Item(741001), 1));
        // The share is taken from his own life alone, not from the whole: 621 * 0.02 = 12.42.
        Assert.Equal(fight.Life + 0.02f * own.Life, hero.FightAttrBuff.Attr.Life, 0.5f);
        fight = hero.FightAttrBuff.Attr;
        hero.LoadArtifact(new ArtifactInfo(NorPlugin.Data.Json.JObject.Parse("""{"ID":3001,"Level":5,"Exp":0,"MainSkill":0}""")!, 1));
        Assert.Equal(fight.Life + hero.Artifact!.Attr.Life, hero.FightAttrBuff.Attr.Life, 0.01f);

        // However often he is looked at, a history counts once, and so does a suit of three pieces.
        var archer = Client.Me.GetMyHero(8003001)!;
        for (int i = 0; i < 3; i++) _ = archer.FightAttrBuff;
        // Both skills begin at level 1. Were the bonuses added at each of the three looks, the
        // first would stand above 5.
        Assert.Equal((3 + 2, 1), (archer.Skills[0].Level, archer.Skills[1].Level));
    }

    [Fact]
    public void A_hero_behind_a_link_is_the_same_hero()
    {
        // Named beforehand because the lines below provoke both reports on purpose. They still
        // land in game.Errors, where the first is looked for.
        game.Expect("Can not find hero with ID", "Can not find mantra with ID");
        var state = Hero(8003001, rank: 3, rating: 2, level: 20, exp: 26_000, skillLevel: 9);
        state["Equip"]![2] = Piece(2003, 4, 10, 1.5, 3.75);
        state["Mantra"] = new System.Text.Json.Nodes.JsonObject { ["x"] = new System.Text.Json.Nodes.JsonObject { ["ID"] = 2, ["Level"] = 3, ["Exp"] = 2000 } };
        game.Begin(Player(0, 0, [Hero(8001001), state]));
        game.Login();
        var hero = Client.Me.GetMyHero(8003001)!;
        // Goes through text, as a link would carry it, so whatever toArray leaves out is lost to
        // the copy.
        var copy = new HeroInfo(NorPlugin.Data.Json.JArray.Parse(hero.toArray().ToString())!);
        Assert.Equal(hero.toArray().ToString(), copy.toArray().ToString());
        // The copy has no special skill, yet the same battle point, and its equipment belongs to
        // the copy and not to the hero it was made from.
        Assert.Equal((null, copy, 26_000, hero.BattlePoint), (copy.HeroSpecialSkill, copy.Equips[2]!.Hero, copy.Level.Exp, copy.BattlePoint));

        // The catalogue may lose a hero; the others must still come in.
        Assert.Null(new HeroInfo(7, 1, 0, 1, 0, 0, 0, 1, null).Data);
        Assert.Equal("Error: Can not find hero with ID: 7", Assert.Single(game.Errors));
        // So may it lose a mantra.
        copy = new HeroInfo("""{"ID":8003001,"Rank":1,"Rating":0,"Level":7,"Equip":[{},{},{},{},{},{}],"Mantra":{"9":{"ID":9,"Level":1,"Exp":0},"2":{"ID":2,"Level":3,"Exp":2000}}}""");
        // Mantra 9 is dropped without stopping the rest: 2 keeps its level 3, and the two that the
        // text does not mention stand at 0.
        Assert.Equal([0, 3, 0], copy.Mantras.Values.Select(mantra => mantra.Level.Level));
    }
}
