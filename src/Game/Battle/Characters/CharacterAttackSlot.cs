using Engine;

/// <summary>One blow of a character's combination: a skill without a cooldown, cast at whom he attacks.</summary>
[Record]
public class CharacterAttackSlot : CharacterSkillSlot
{
    /// <summary>The body lunges forward with it.</summary>
    public bool Shift;

    [State] private CharacterAttack? _characterAttack;

    public void InitAttackSlot(CharacterAttack attackCom, int attackIndex)
    {
        _characterAttack = attackCom;
        index = attackIndex;
        Owner = attackCom.characterSkill;
        args = [0];
        attackEarning = attackCom.atackEarning;
        skillObject = CharacterManager.GetPreloadSkill(skillObjectName);
        InitGatherEffect();
    }

    public override void Prepare(SkillUseInfo? useInfo)
    {
        if (Owner is null) Log.Warning(index + "  准备攻击的时候owen 为空");
        else if (_characterAttack?.attackTarget is not { } target) Log.Warning(index + "  准备攻击的时候attack Target 为空");
        else Aim(target.Position, target.cacheTransform.Rotation, target);
    }
}
