using Engine;

/// <summary>Writes life directly: no number is shown, and nobody dies of it, even at 0.</summary>
public class SkillChangeHP : SkillEffect
{
    /// <summary>Sets the life, to <see cref="HP"/> or to a percentage of itself, instead of adding or taking both.</summary>
    public bool IsChange;
    public bool ChangeByPct;
    public SkillArg HP, Pct;
    public bool Add;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        var health = target.characterHealth;
        if (IsChange) health.HP = ChangeByPct ? health.HP * Share(Pct) : Of(HP);
        else health.HP += (Of(HP) + health.HP * Share(Pct)) * (Add ? 1 : -1);
    }
}

/// <summary>The one reached swaps his life with an enemy's, and is handed on. If the enemy is immune to that, he is healed fully instead.</summary>
public class SkillChangeHPWithTarget : SkillEffectBase
{
    public SkillAffectIndex acceptAffectIndex, sendAffectIndex;

    /// <summary>From 1 on with the enemy who has most, else with any.</summary>
    public SkillArg IsMaxHp;
    [State] private readonly List<CharacterCom> enemies = [];

    protected override SkillAffectIndex Channel => acceptAffectIndex;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (User is { } user && (Of(IsMaxHp) >= 1 ? CharacterManager.FindHighestHealthEnemy(user) : user.DrawEnemy(enemies)) is { } other)
        {
            var (own, theirs) = (target.characterHealth, other.characterHealth);
            if (other.characterBuff.BuffSpecialSkillImmunity.isAffect) own.HP = own.HPMax;
            else (own.HP, theirs.HP) = (theirs.HP, own.HP);
        }
        skillBase.Affect(sendAffectIndex, target);
    }
}
