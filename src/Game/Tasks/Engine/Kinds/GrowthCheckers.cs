namespace GameClient;

// Conditions about the player's level and how his heroes grow.

public class PlayerLevelChecker : TaskChecker
{
    public override int TaskProgress => Client.Me.Level.NowLevel;
    public override EventEnum[] EventEnums => [EventEnum.Player_LevelUp];
}

/// <summary>The battle points of all heroes. No event tells of them, so it waits for its owner's next check.</summary>
public class AtBattlePointChecker : TaskChecker
{
    public override int TaskProgress => Client.Me.GetTotalBattlePower();
}

/// <summary>The heroes that the player has.</summary>
public class GatherHeroChecker : TaskChecker
{
    public override int TaskProgress => Client.Me.MyHerosCount;
    public override EventEnum[] EventEnums => [EventEnum.Hero_GetNewHero];
}

/// <summary>The heroes that he gains from now on.</summary>
public class GatherHeroAllChecker() : CountChecker("GatherHeroAll", EventEnum.Hero_GetNewHero);

/// <summary>Levels gained by any hero.</summary>
public class UpgradeHeroChecker() : CountChecker("UpgradeHero", EventEnum.Hero_UpgradeLevel)
{
    protected override long Count(EventEnum type, object?[] args) => args is [_, int before, int after, ..] ? after - before : 0;
}

public class UpgradeHeroRatingChecker() : CountChecker("UpgradeHeroRating", EventEnum.Hero_UpgradeRating)
{
    protected override long Count(EventEnum type, object?[] args) => args is [_, int before, int after, ..] ? after - before : 0;
}

public class UpgradeMantraChecker() : CountChecker("UpgradeMantra", EventEnum.Hero_UpgradeMantra)
{
    protected override long Count(EventEnum type, object?[] args) => args is [_, _, int before, int after, ..] ? after - before : 0;
}

public class UpgradeMantraBuffChecker() : CountChecker("UpgradeMantraBuff", EventEnum.Hero_UpgradeMantraBuff)
{
    public override string FuncName => "Hero.Mantra";
}

/// <summary>Talents that were drawn anew and came out at a rating; at any for 0.</summary>
public class ResetTalentChecker() : NumberCountChecker("ResetTalent", EventEnum.Hero_ResetTalent)
{
    public override string FuncName => "Hero.UpgradeTalent";

    protected override long Count(EventEnum type, object?[] args) =>
        args is [IEnumerable<TalentInfo> drawn, ..] ? drawn.Count(talent => Wanted == 0 || talent.Rating == Wanted) : 0;
}

public class UseSoulStuffChecker() : CountChecker("UseSoulStuff", EventEnum.Hero_ResetTalent, EventEnum.Hero_UpgradeTalent)
{
    protected override long Count(EventEnum type, object?[] args) => args is [_, _, _, _, int spent, ..] ? spent : 0;
}

public class UseTalentLockChecker() : CountChecker("UseTalentLock", EventEnum.Hero_ResetTalent)
{
    public override string FuncName => "Hero.UpgradeTalent";
    protected override long Count(EventEnum type, object?[] args) => args is [_, _, _, int locks, ..] ? locks : 0;
}

/// <summary>Breaches that failed (parameter 0) or that succeeded (any other).</summary>
public class ArtifactBreachChecker() : CountChecker("", EventEnum.Artifact_Breach)
{
    private bool success;

    public override void SetTaskParam(string? paramStr)
    {
        success = Number(paramStr) != 0;
        Key = $"ArtifactBreach_{success}";
    }

    protected override long Count(EventEnum type, object?[] args) => Once(args is [_, _, bool outcome, ..] && outcome == success);
}

/// <summary>Talents of an artifact that were drawn anew and came out at a grade.</summary>
public class ArtifactResetTalentChecker() : NumberCountChecker("ArtifactResetTalent", EventEnum.Artifact_ResetSkill)
{
    protected override long Count(EventEnum type, object?[] args)
    {
        if (args is not [int id, int index, IEnumerable<int> kept, ..] || Client.Artifact.GetInfo(id, index) is not { } artifact) return 0;
        return artifact.Skills.Where((skill, slot) => artifact.IsSkillUnlock(slot) && !kept.Contains(slot) && skill?.Rating.Grade == Wanted).Count();
    }
}

/// <summary>Of how many grades the player has gained an artifact. The counter has a decimal digit for each grade.</summary>
public class OwnArtifactChecker() : CountChecker("OwnArtifact", EventEnum.Artifact_Add)
{
    public override int TaskProgress => GetCountByProgress(base.TaskProgress);

    public static int GetCountByProgress(int progress) => Client.Artifact.Grades.Keys.Count(grade => IsNoted(progress, grade));

    /// <summary>Artifacts that he has already count as well.</summary>
    public override void OnEnable()
    {
        base.OnEnable();
        foreach (var artifact in Client.Artifact.GetInfoSortByLevel(0)) OnEvent(EventEnum.Artifact_Add, [artifact.Data.ID, artifact.Index]);
    }

    protected override long Count(EventEnum type, object?[] args)
    {
        if (args is not [int id, int index, ..] || Client.Artifact.GetInfo(id, index)?.Data is not { IsMat: false, Grade.Grade: var grade }) return 0;
        return IsNoted(base.TaskProgress, grade) ? 0 : Digit(grade);
    }

    private static int Digit(int grade) => (int)Math.Pow(10, grade);
    private static bool IsNoted(int counter, int grade) => counter / Digit(grade) % 2 == 1;
}
