/*
 * Measures task goals about heroes in two ways. Subclasses of HeroStateChecker look at the heroes
 * the player has now and count those that pass IsReady, so earlier progress is included.
 * Subclasses of CountChecker hand it a key and the event to be counted. Checkers with a threshold
 * or a level and rank get them from SetTaskParam, which has to run before progress is read or
 * events are judged.
 */
namespace GameClient;

// Conditions about heroes, each named by its class without "Checker".

/// <summary>Counts the player's heroes who have come as far as is asked.</summary>
public abstract class HeroStateChecker(params EventEnum[] types) : TaskChecker
{
    /// <summary>
    /// Counted afresh at each read and stored nowhere, so it can fall again, for instance when a
    /// hero takes off his equipment.
    /// </summary>
    public override int TaskProgress => Client.Me.GetHeroEnumerator().Count(IsReady);
    public override EventEnum[] EventEnums => types;
    protected abstract bool IsReady(HeroInfo hero);
}

public class HeroDefuseChecker() : CountChecker("HeroDefuse", EventEnum.Hero_Defuse)
{
    public override string FuncName => "Hero.Defuse";
}

public class HeroGetSophiaChecker() : CountChecker("HeroGetSophia", EventEnum.Hero_GetSophia);

public class HeroRankUpChecker() : CountChecker("HeroRankUp", EventEnum.Hero_UpgradeRank)
{
    public override string FuncName => "Hero.UpRank";
}

/// <summary>About skills, so hidden until they can be raised.</summary>
public abstract class HeroSkillCountChecker(string key, EventEnum type) : CountChecker(key, type)
{
    public override string FuncName => "Hero.UpgradeSkill";
}

public class HeroUnLockHistoryChecker() : HeroSkillCountChecker("HeroUnLockHistory", EventEnum.Hero_UnLockHistory);
public class HeroUnlockSkillChecker() : HeroSkillCountChecker("HeroUnlockSkill", EventEnum.Hero_UnlockSkill);
public class HeroUpRatingSkillChecker() : HeroSkillCountChecker("HeroUpRatingSkill", EventEnum.Hero_UpRatingSkill);
public class HeroUpgradeSkillChecker() : HeroSkillCountChecker("HeroUpgradeSkill", EventEnum.Hero_UpgradeSkill);

public class HeroUpgradeTalentChecker() : CountChecker("HeroUpgradeTalent", EventEnum.Hero_UpgradeTalent)
{
    public override string FuncName => "Hero.UpgradeTalent";
}

/// <summary>Also met by what he put on before anybody asked for it.</summary>
public class HeroEquippedChecker() : HeroStateChecker(EventEnum.Hero_WearEquipment, EventEnum.Hero_OnekeyWearEquipment)
{
    protected override bool IsReady(HeroInfo hero) => hero.HasEquip;
}

public class HeroEquipFullChecker() : HeroStateChecker(EventEnum.Hero_WearEquipment, EventEnum.Hero_OnekeyWearEquipment)
{
    protected override bool IsReady(HeroInfo hero) => hero.IsFullEquip;
}

/// <summary>
/// Names its function itself, because it tests the heroes' state and so can't inherit the name from
/// HeroSkillCountChecker.
/// </summary>
public class HeroHistoryFullChecker() : HeroStateChecker(EventEnum.Hero_UnLockHistory)
{
    protected override bool IsReady(HeroInfo hero) => hero.IsFullHistory;
    public override string FuncName => "Hero.UpgradeSkill";
}

public class HeroLevelCountChecker() : HeroStateChecker(EventEnum.Hero_GetNewHero, EventEnum.Hero_UpgradeLevel)
{
    /// <summary>
    /// Stays 0 until SetTaskParam runs, and then practically any hero would pass. With 20 asked
    /// for, heroes of level 20 and 35 count, one of 19 doesn't.
    /// </summary>
    public int level;
    public override void SetTaskParam(string? paramStr) => level = Number(paramStr);
    protected override bool IsReady(HeroInfo hero) => hero.Level >= level;
}

public class HeroRankCountChecker() : HeroStateChecker(EventEnum.Hero_GetNewHero, EventEnum.Hero_UpgradeRank)
{
    public int rank;
    public override void SetTaskParam(string? paramStr) => rank = Number(paramStr);
    protected override bool IsReady(HeroInfo hero) => hero.Rank >= rank;
}

/// <summary>
/// Listens for new heroes as well as for rating upgrades, since a hero may already have the rating
/// when he joins.
/// </summary>
public class HeroRatingCountChecker() : HeroStateChecker(EventEnum.Hero_GetNewHero, EventEnum.Hero_UpgradeRating)
{
    public int rating;
    public override void SetTaskParam(string? paramStr) => rating = Number(paramStr);
    protected override bool IsReady(HeroInfo hero) => hero.Rating >= rating;
    public override string FuncName => "Hero.Rating";
}

/// <summary>One level of one rank of the meridians; other levels don't count.</summary>
public class HeroUpgradeMeridianChecker() : CountChecker("HeroUpgradeMeridian", EventEnum.Hero_UpgradeMeridianLevel)
{
    public int level, rank;

    public override string FuncName => "Hero.UpgradeMeridian";

    /// <param name="paramStr">"level|rank"</param>
    public override void SetTaskParam(string? paramStr)
    {
        var numbers = Numbers(paramStr, 2);
        level = numbers[0];
        rank = numbers[1];
        // The key carries both numbers, so goals for different steps don't share one: "10|2" gives
        // HeroUpgradeMeridian_10_2.
        Key = $"HeroUpgradeMeridian_{level}_{rank}";
    }

    /// <summary>
    /// The event must bring the new level and then the new rank as its first two arguments, both
    /// int; further ones are ignored, and any other shape doesn't match. Both are compared for
    /// equality, so with "10|2" reaching level 11 of rank 2 doesn't match.
    /// </summary>
    protected override long Count(EventEnum type, object?[] args) => Once(args is [int newLevel, int newRank, ..] && newLevel == level && newRank == rank);
}
