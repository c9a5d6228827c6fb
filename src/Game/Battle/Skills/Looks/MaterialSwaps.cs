/*
 * Swaps the material of the caster's body, weapon or vice weapon when the skill reaches someone.
 * The base class decides when and for how long, while the subclasses supply the renderer calls for
 * one part. A passive swap has no time limit and is undone in OnDespawned; a timed one goes to the
 * renderer together with its seconds and gets no Restore from here.
 */
using Engine;

/// <summary>Gives a part of the caster another material, whoever was reached.</summary>
public abstract class SkillChangeMaterial : SkillEffect
{
    public SkillArg Time;

    /// <summary>For as long as the clip of the skill <see cref="SkillIndex"/> plays, instead of <see cref="Time"/>.</summary>
    public bool IsWithAnimator;
    public int SkillIndex;

    /// <summary>Until the cast ends. A timed swap outlasts it.</summary>
    public bool Passive;

    protected abstract void Swap(CharacterRenderer looks);
    protected abstract void Swap(CharacterRenderer looks, float seconds);
    protected abstract void Restore(CharacterRenderer looks);

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (User?.characterRenderer is not { } looks) return;
        // Passive wins over both time settings. Otherwise a clip of 1.2 seconds gives 1.2, and a
        // slot or clip that is missing gives 0.
        if (Passive) Swap(looks);
        else Swap(looks, IsWithAnimator ? SlotOf(SkillIndex)?.animation?.Length ?? 0 : Of(Time));
    }

    protected override void OnDespawned()
    {
        // Timed swaps are left alone here, since restoring would cut them short at the end of the
        // cast.
        if (Passive && User?.characterRenderer is { } looks) Restore(looks);
    }
}

public class SkillChangeBodyMaterial : SkillChangeMaterial
{
    public Material BodyMaterial;

    protected override void Swap(CharacterRenderer looks) => looks.SetSpecialBody(BodyMaterial);
    protected override void Swap(CharacterRenderer looks, float seconds) => looks.SetSpecialBodyWithTimeLimit(seconds, BodyMaterial);
    protected override void Restore(CharacterRenderer looks) => looks.SetNormalBody();
}

public class SkillChangeWeaponMaterial : SkillChangeMaterial
{
    protected override void Swap(CharacterRenderer looks) => looks.SetSpecialWeapon();
    protected override void Swap(CharacterRenderer looks, float seconds) => looks.SetSpecialWeaponWithTimeLimit(seconds);
    protected override void Restore(CharacterRenderer looks) => looks.SetNormalWeapon();
}

/// <summary>
/// Restore is inherited, as the normal weapon comes back the same way whichever material replaced
/// it.
/// </summary>
public class SkillChangeWeaponMaterialWithMaterial : SkillChangeWeaponMaterial
{
    public Material WeaponMaterial;

    protected override void Swap(CharacterRenderer looks) => looks.SetSpecialWeapon(WeaponMaterial);
    protected override void Swap(CharacterRenderer looks, float seconds) => looks.SetSpecialWeaponWithTimeLimit(seconds, WeaponMaterial);
}

public class SkillChangeViceWeaponMaterial : SkillChangeMaterial
{
    protected override void Swap(CharacterRenderer looks) => looks.SetSpecialViceWeapon();
    protected override void Swap(CharacterRenderer looks, float seconds) => looks.SetSpecialViceWeaponWithTimeLimit(seconds);
    protected override void Restore(CharacterRenderer looks) => looks.SetNormalViceWeapon();
}
