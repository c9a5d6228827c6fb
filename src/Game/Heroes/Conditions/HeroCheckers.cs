namespace GameClient;

using System.Globalization;

// Conditions about heroes, each named by its class without "Checker".

/// <summary>Counts the player's heroes who have come as far as is asked.</summary>
public abstract class HeroStateChecker(params EventEnum[] types) : TaskChecker
{
    public override int TaskProgress => Client.Me.GetHeroEnumerator().Count(IsReady);
    public override EventEnum[] EventEnums => types;
    protected abstract bool IsReady(HeroInfo hero);
}

public class HeroDefuseChecker() : CountChecker("HeroDefuse", EventEnum.Hero_Defuse)
{
    public override bool IsShow(TaskInfo taskInfo) => base.IsShow(taskInfo) && Client.Hero.GetDefuseFunc() is { Unlocked: true };
}

public class HeroGetSophiaChecker() : CountChecker("HeroGetSophia", EventEnum.Hero_GetSophia);

public class HeroRankUpChecker() : CountChecker("HeroRankUp", EventEnum.Hero_UpgradeRank)
{
    public override bool IsShow(TaskInfo taskInfo) => base.IsShow(taskInfo) && Client.Hero.GetUpRankFunc() is { Unlocked: true };
}

/// <summary>About skills, so hidden until they can be raised.</summary>
public abstract class HeroSkillCountChecker(string key, EventEnum type) : CountChecker(key, type)
{
    public override bool IsShow(TaskInfo taskInfo) => base.IsShow(taskInfo) && Client.Hero.GetSkillFunc() is { Unlocked: true };
}

public class HeroUnLockHistoryChecker() : HeroSkillCountChecker("HeroUnLockHistory", EventEnum.Hero_UnLockHistory);
public class HeroUnlockSkillChecker() : HeroSkillCountChecker("HeroUnlockSkill", EventEnum.Hero_UnlockSkill);
public class HeroUpRatingSkillChecker() : HeroSkillCountChecker("HeroUpRatingSkill", EventEnum.Hero_UpRatingSkill);
public class HeroUpgradeSkillChecker() : HeroSkillCountChecker("HeroUpgradeSkill", EventEnum.Hero_UpgradeSkill);

public class HeroUpgradeTalentChecker() : CountChecker("HeroUpgradeTalent", EventEnum.Hero_UpgradeTalent)
{
    public override bool IsShow(TaskInfo taskInfo) => base.IsShow(taskInfo) && Client.Hero.GetTalentFunc() is { Unlocked: true };
}

public class HeroEquipFullChecker() : HeroStateChecker(EventEnum.Hero_WearEquipment)
{
    protected override bool IsReady(HeroInfo hero) => hero.IsFullEquip;
}

public class HeroHistoryFullChecker() : HeroStateChecker(EventEnum.Hero_UnLockHistory)
{
    protected override bool IsReady(HeroInfo hero) => hero.IsFullHistory;
    public override bool IsShow(TaskInfo taskInfo) => base.IsShow(taskInfo) && Client.Hero.GetSkillFunc() is { Unlocked: true };
}

public class HeroLevelCountChecker() : HeroStateChecker(EventEnum.Hero_GetNewHero, EventEnum.Hero_UpgradeLevel)
{
    public int level;
    public override void SetTaskParam(string? paramStr) => level = int.Parse(paramStr!, CultureInfo.InvariantCulture);
    protected override bool IsReady(HeroInfo hero) => hero.Level >= level;
}

public class HeroRankCountChecker() : HeroStateChecker(EventEnum.Hero_GetNewHero, EventEnum.Hero_UpgradeRank)
{
    public int rank;
    public override void SetTaskParam(string? paramStr) => rank = int.Parse(paramStr!, CultureInfo.InvariantCulture);
    protected override bool IsReady(HeroInfo hero) => hero.Rank >= rank;
}

public class HeroRatingCountChecker() : HeroStateChecker(EventEnum.Hero_GetNewHero, EventEnum.Hero_UpgradeRating)
{
    public int rating;
    public override void SetTaskParam(string? paramStr) => rating = int.Parse(paramStr!, CultureInfo.InvariantCulture);
    protected override bool IsReady(HeroInfo hero) => hero.Rating >= rating;
    public override bool IsShow(TaskInfo taskInfo) => base.IsShow(taskInfo) && Client.Hero.GetRatingFunc() is { Unlocked: true };
}

/// <summary>One level of one rank of the meridians; other levels don't count.</summary>
public class HeroUpgradeMeridianChecker : TaskChecker
{
    public int level, rank;

    private string Key => $"HeroUpgradeMeridian_{level}_{rank}";

    /// <param name="paramStr">"level|rank"</param>
    public override void SetTaskParam(string? paramStr)
    {
        var parts = paramStr!.Split('|');
        if (parts.Length < 2) throw new FormatException($"\"{paramStr}\" is no level and rank.");
        (level, rank) = (int.Parse(parts[0], CultureInfo.InvariantCulture), int.Parse(parts[1], CultureInfo.InvariantCulture));
    }

    public override int TaskProgress => GetStat<int>(Key);
    public override EventEnum[] EventEnums => [EventEnum.Hero_UpgradeMeridianLevel];
    public override bool IsShow(TaskInfo taskInfo) => base.IsShow(taskInfo) && Client.Hero.GetMeridianFunc() is { Unlocked: true };

    public override void OnEvent(EventEnum type, object?[] args)
    {
        if (args.Length < 2 || Convert.ToInt32(args[0], CultureInfo.InvariantCulture) != level
            || Convert.ToInt32(args[1], CultureInfo.InvariantCulture) != rank) return;
        SetStat(Key, TaskProgress + 1);
        base.OnEvent(type, args);
    }
}
