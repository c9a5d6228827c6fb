namespace Game;

/// <summary>A percentage and a flat amount that a hit reads. They don't add up: the greatest of each counts, and never less than 0.</summary>
public abstract class BuffStrongestEntry : BuffBaseOverlayWithEffect
{
    protected float Flat { get; private set; }

    public override void UpdateValues()
    {
        value = 0;
        Flat = 0;
        foreach (var entry in overlayInfos)
        {
            value = Math.Max(value, entry.value);
            Flat = Math.Max(Flat, entry.UserData);
        }
    }
}

/// <summary>The owner takes more damage.</summary>
public class BuffAddDamage : BuffStrongestEntry
{
    public float addDamage => Flat;

    public static void AddDamage(CharacterCom character, float time, float pct, float addDamage, string? effectObject, int iconId) =>
        character.characterBuff.buffAddDamage.Start(time, pct, effectObject, iconId, addDamage);
}

/// <summary>The owner deals less damage.</summary>
public class BuffReducePower : BuffStrongestEntry
{
    public float Power => Flat;

    public static void ReducePower(CharacterCom character, float time, float pct, float addDamage, string? effectObject, int iconId) =>
        character.characterBuff.BuffReducePower.Start(time, pct, effectObject, iconId, addDamage);
}

/// <summary>The owner takes less damage, from 100 on none.</summary>
public class BuffImmunity : BuffStrongestEntry
{
    public float reduceDamage => Flat;

    public static void Immunity(CharacterCom character, float time, float immunityLevel, float reduceDamage, string? effectObject, int iconId)
    {
        var holder = character.characterBuff;
        if (!holder.disableImmunity) holder.buffImmunity.Start(time, immunityLevel, effectObject, iconId, reduceDamage);
    }
}

/// <summary>Only keeps its numbers; the rebounding skills strike back themselves.</summary>
public class BuffReboundDamage : BuffStrongestEntry
{
    public float percent;

    public float reboundDamage => Flat;

    public static void ReboundDamage(CharacterCom character, float time, float pct, float reboundDamage, string? effectObject, int iconId)
    {
        var buff = character.characterBuff.buffReboundDamage;
        buff.percent = pct;
        buff.Start(time, pct, effectObject, iconId, reboundDamage);
    }
}

/// <summary>A percentage of each hit that the owner takes comes back as life.</summary>
public class BuffVampireBySufferDamage : BuffBaseOverlayWithEffect
{
    public static void VampireBySufferDamage(CharacterCom character, float time, float value, string? effect, int iconId)
    {
        var buff = character.characterBuff.BuffVampireBySufferDamage;
        buff.Start(time, value, effect, iconId);
        character.characterHealth.doHurt -= buff.OnHurt;
        character.characterHealth.doHurt += buff.OnHurt;
    }

    private void OnHurt(CharacterCom sufferer, float damage, CharacterCom? murderer, bool critical, IReadOnlyDictionary<string, object>? args) =>
        sufferer.characterHealth.Cure(value * damage * 0.01f, sufferer, false);

    protected override void OnBuffStop()
    {
        if (isAffect) character.characterHealth.doHurt -= OnHurt;
        base.OnBuffStop();
    }
}
