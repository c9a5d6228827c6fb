/*
 * Checks the numbers the client works out for buffs, cooldowns, combos and special effects against
 * values calculated by hand. Where a test needs certain heroes it builds them with Hero and Player
 * and passes them to Begin, which must come before Login. It then reads the results from the
 * static Client, whose state the tests of the collection share.
 */
namespace Tests.Skills;

using GameClient;
using static Tests.Heroes.Belongings;

/// <summary>What skills, combos and special effects are worth.</summary>
[Collection("client")]
public sealed class SkillEffectTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Buffs_grow_with_their_level_and_change_attributes_word_by_word()
    {
        game.Login();
        var buff = new BuffInfo(710001) { Level = 3 };
        // The third parameter, which this buff doesn't have, reads as 0 and doesn't throw.
        Assert.Equal((9, 36, 0, "攻击加成提高9%，暴击提高36"), (buff.GetEffectParam(0), buff.GetEffectParam(1), buff.GetEffectParam(2), buff.GetDescription()));
        PrimaryAttr attr = new() { Attack = 100, Life = 100 };
        ExtraBuff extra = new() { Critical = 4 };
        buff.ApplySkillAttr(ref attr, ref extra);
        new BuffInfo(800121) { Level = 3 }.ApplySkillAttr(ref attr, ref extra);
        // 9% of 100 makes the attack 109, and 4 + 36 makes the critical value 40. Life stays at
        // 100, and the second buff changes none of the three.
        Assert.Equal((109, 100, 40), (attr.Attack, attr.Life, extra.Critical));
        // A level below zero is held at 0, where the first parameter is 5.
        buff.Level = -3;
        Assert.Equal((0, 5), (buff.Level, buff.GetEffectParam(0)));
    }

    /// <summary>The slot's level counts for its cooldown; buffs of the rating come on top.</summary>
    [Fact]
    public void A_hero_casts_sooner_with_level_and_rating()
    {
        var hero = Hero(8001001, level: 50, skillLevel: 21);
        // The second value of a skill's row is its rating.
        hero["Skill"]![0]![1] = 3;
        game.Begin(Player(0, 0, [hero]));
        game.Login();
        var skill = Client.Me.GetMyHero(8001001)!.Skills[0];
        // Level 21 is 20 steps above the first, each worth 0.05, and the rating's buffs take off 2
        // more: 12 - 1 - 2 = 9.
        Assert.Equal(12 - 20 * 0.05f - 2, skill.CDTime, 0.001f);
        Assert.Equal((2f, 60f), (skill.AttackEarnings, skill.GetEffectParam(0)));
    }

    [Fact]
    public void The_first_VIP_level_brings_its_buffs_without_a_new_login()
    {
        game.Begin(Player(0, 0, [Hero(8001001)]));
        game.Login();
        Assert.Empty(Client.Buff.MyBuffs);
        // The payment is entered on the server and the experience on the client, so that both
        // sides arrive at the same VIP level without a login between them.
        game.OnServer(me => me.AddPaidGems(100));
        Client.Me.VIPLevel.SetExp(100);
        game.WaitForAnswers();
        Assert.NotEmpty(Client.Buff.MyBuffs);
        Assert.Equal(Client.Me.VIPLevel.Data.Buffs.Select(buff => buff.GetDescription()), Client.Buff.MyBuffs.Select(buff => buff.GetDescription()));
    }

    [Fact]
    public void A_team_gains_a_combo_when_all_its_heroes_stand_in_it()
    {
        game.Begin(Player(0, 0, [Hero(8001001), Hero(8002001), Hero(8003001), Hero(8004001, rank: 2), Hero(8008001, rank: 3)]));
        game.Login();
        HeroInfo? One(int id) => Client.Me.GetMyHero(id * 1000 + 1);
        // An empty team gives null, while a team without a combo gives an empty list. Gaps in a
        // team are passed over.
        Assert.Null(Client.Skill.GetComboSkillList([]));
        Assert.Empty(Client.Skill.GetComboSkillList([One(8001), One(8002), null, One(8003), One(8004)])!);
        var combo = Assert.Single(Client.Skill.GetComboSkillList([One(8008), null, One(8004), One(8003), One(8001)])!);
        // The combo's level is the sum of the initial ranks of its heroes.
        Assert.Equal((3, combo.ComboSkillData.ComboHeros.Sum(id => Client.Hero.GetBaseData(id)!.InitRank)), (combo.ComboSkillData.ID, combo.SkillInfo.Level));
        Assert.Equal([1], Client.Skill.GetComboSkillDatas(One(8001)!.Data, ComboSkillType.All).Select(each => each.ID));

        // Its level rises no further than the weakest of its heroes.
        var level = new ComboSkillLevel([One(8004)!.Data, One(8008)!.Data], 1, 0);
        Assert.Equal((1, "1级", "2级"), (level.MaxLevel, level.DisplayNowLevel, level.DisplayNextLevel));
        // The three values named here are changed on the client alone, without asking the server.
        // Together they lift the highest level from 1 to 2.
        game.ExpectDifference("hero 8004001, rating", "hero 8008001, rating", "hero 8008001, rank");
        One(8004)!.Rating.SetRating(1);
        One(8008)!.Rating.SetRating(1);
        One(8008)!.Rank.SetRank(4);
        Assert.Equal(2, level.MaxLevel);
    }

    [Fact]
    public void Special_effects_ask_who_hits_whom()
    {
        game.Begin(Player(0, 0, [Hero(8001001), Hero(8003001), Hero(8004001)]));
        game.Login();
        HeroInfo spear = Client.Me.GetMyHero(8001001)!, archer = Client.Me.GetMyHero(8003001)!, sage = Client.Me.GetMyHero(8004001)!;
        (int Effect, HeroInfo From, HeroInfo To, float Damage)[] hits =
        [
            (1, spear, sage, 1100), (3, spear, sage, 800), (3, archer, sage, 1000),
            (2, archer, spear, 1050), (2, archer, new HeroInfo(8005001, 2, 0, 1, 0, 0, 0, 1, null), 1000),
        ];
        // Each hit starts from 1000. Effect 1 adds 10% and effect 3 takes off 20% when the spear
        // hero strikes, but effect 3 does nothing for the archer. Effect 2 adds 5% against the
        // spear hero and nothing against hero 8005001.
        foreach (var (id, from, to, expected) in hits)
        {
            var damage = 1000f;
            ((DamageEffect)Client.Skill.GetSpecialEffect(id)!).EffectDamage(ref damage, from, to);
            Assert.Equal(expected, damage, 0.01f);
        }
        // The level is passed by reference and carried from one effect to the next: 2 falls to 1
        // by effect 5, then rises by two to 3 by effect 4.
        var level = 2;
        ((SkillLvlEffect)Client.Skill.GetSpecialEffect(5)!).EffectSkill(ref level, spear, sage);
        Assert.Equal(1, level);
        ((SkillLvlEffect)Client.Skill.GetSpecialEffect(4)!).EffectSkill(ref level, spear, sage);
        Assert.Equal(3, level);
    }
}
