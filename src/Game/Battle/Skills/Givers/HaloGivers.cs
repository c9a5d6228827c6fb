using Engine;
using Game;

/// <summary>Holds a buff on everybody of the cast's sides, however far off and however late he comes, until the cast ends.</summary>
public abstract class SkillBuffHaloBase : SkillBaseAssist
{
    public bool ExceptSelf;
    public int IconId;

    /// <summary>Who has the buff, and how it is taken from him again.</summary>
    private readonly Dictionary<CharacterBuff, Action?> alreadyAffectBuff = [];
    [State] private readonly List<CharacterCom> present = [];

    /// <summary>Gives the buff, and tells how to take it back.</summary>
    protected abstract Action? Affect(CharacterCom character);

    protected override void OnSpawned()
    {
        SkillTargets.FindFighters(Cast.affectUnion, present);
        foreach (var character in present) Offer(character);
        WatchArrivals(Greet);
    }

    private void Greet(CharacterCom character)
    {
        // On the road wave follows wave for hours.
        foreach (var holder in alreadyAffectBuff.Keys)
            if (!holder.Exists()) alreadyAffectBuff.Remove(holder);
        if (CharacterUtility.IsInUnion(character, Cast.affectUnion)) Offer(character);
    }

    private void Offer(CharacterCom character)
    {
        if (ExceptSelf && character.IsSameAs(User) || alreadyAffectBuff.ContainsKey(character.characterBuff)) return;
        alreadyAffectBuff[character.characterBuff] = Affect(character);
    }

    protected override void OnDespawned()
    {
        foreach (var takeBack in alreadyAffectBuff.Values) takeBack?.Invoke();
        alreadyAffectBuff.Clear();
    }

    protected Action Hold(BuffBaseOverlayWithEffect buff, float value, string? effect, float flat = 0)
    {
        var entry = buff.StartManual(value, effect, IconId, flat);
        return () => buff.StopManual(entry);
    }
}

/// <summary>A halo that raises or lowers a value by a percentage of its base plus a flat amount.</summary>
public abstract class SkillBuffStatHalo : SkillBuffHaloBase
{
    public bool add;
    public SkillArg pct, value;
    public string? buffEffect;

    protected float AmountOn(float origin) => (origin * Share(pct) + Of(value)) * (add ? 1 : -1);
}

public class SkillBuffAttackPower_Halo : SkillBuffStatHalo
{
    protected override Action Affect(CharacterCom character) =>
        Hold(character.characterBuff.buffPower, AmountOn(character.characterAttack.originPower), buffEffect);
}

/// <summary>In spite of its name it has no interval.</summary>
public class SkillBuffAttackPower_Halo_Interval : SkillBuffAttackPower_Halo;

public class SkillBuffPhysicsArmor_Halo : SkillBuffStatHalo
{
    protected override Action Affect(CharacterCom character) =>
        Hold(character.characterBuff.buffChangeDefense, AmountOn(character.characterHealth.originArmor), buffEffect);
}

public class SkillBuffMagicArmor_Halo : SkillBuffPhysicsArmor_Halo;

/// <summary>The life comes with the higher maximum.</summary>
public class SkillBuffMaxHp_Halo : SkillBuffStatHalo
{
    protected override Action Affect(CharacterCom character)
    {
        float amount = AmountOn(character.characterHealth.originHPMax), life = character.characterHealth.HP;
        var takeBack = Hold(character.characterBuff.buffMaxHp, amount, buffEffect);
        character.characterHealth.HP = life + amount;
        return takeBack;
    }
}

public class SkillBuffAttackSpeedHalo : SkillBuffHaloBase
{
    public bool Add;
    public SkillArg Pct, Value;
    public string? BuffEffect;

    protected override Action? Affect(CharacterCom character)
    {
        if (!Add && character.ResistsControl("[buff]这个角色由于免疫控制，不被减攻速")) return null;
        float amount = character.characterAttack.originAttackSpeed * Share(Pct) + Of(Value);
        return Hold(character.characterBuff.buffAttackSpeed, Add ? amount : -amount, BuffEffect);
    }
}

public class SkillBuffAddDamageHalo : SkillBuffHaloBase
{
    public SkillArg Percent, AddDamage;
    public bool OnlyAffectMonstor;
    public string? BuffEffect;

    protected override Action? Affect(CharacterCom character) =>
        OnlyAffectMonstor && !character.IsMonster ? null : Hold(character.characterBuff.buffAddDamage, Of(Percent), BuffEffect, Of(AddDamage));
}

public class SkillBuffImmunityHalo : SkillBuffHaloBase
{
    public string? BuffEffect;
    public SkillArg ImmunityLevel, ReduceDamage;

    protected override Action Affect(CharacterCom character) => Hold(character.characterBuff.buffImmunity, Of(ImmunityLevel), BuffEffect, Of(ReduceDamage));
}

/// <summary>When it ends, so does all the caster's healing over time on those it reached, whichever skill gave it.</summary>
public class SkillBuffHoldCureHalo : SkillBuffHaloBase
{
    public SkillArg Power, Interval;
    public int Separate = 1;
    public string? BuffEffect;

    protected override Action Affect(CharacterCom character)
    {
        var curer = User;
        BuffHoldCure.HoldCure(character, curer, Of(Power), Of(Interval), float.PositiveInfinity, Cast.attackEarning, Separate, BuffEffect, IconId);
        return () =>
        {
            foreach (var cure in character.characterBuff.buffHoldCures)
                if (cure.curer?.c == curer?.c) cure.Stop();
        };
    }
}

/// <summary>No single hit takes more than a percentage of the maximum life. The cap stays when the cast ends.</summary>
public class SkillBuffImmunityMaxDamage : SkillBuffHaloBase
{
    public SkillArg hurtMax;

    protected override Action? Affect(CharacterCom character)
    {
        var (health, share) = (character.characterHealth, Share(hurtMax));
        health.onBeforeHurt += Cap;
        skillBase.Tie(() => health.onBeforeHurt -= Cap, outlivesCast: true);
        return null;

        float Cap(CharacterCom suffer, float damage, CharacterCom? murderer, bool critical, IReadOnlyDictionary<string, object>? args) =>
            Math.Min(damage, share * health.HPMax);
    }
}
