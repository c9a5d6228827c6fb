/*
 * Raises or lowers the stats of a character through stacking entries. A static giver adds an entry
 * to the one buff object of its kind in CharacterBuff; the base class sums the entries and calls
 * OnUpdateValues, which writes base plus sum to the attack, health or control component. The same
 * happens when an entry goes and when fresh hero data has been applied. Since the stat is written
 * anew from its base and not changed by a difference, a repeated call does no harm, and an empty
 * list gives the base back. BuffSpeedUpCD writes nothing and is read instead.
 */
namespace Game;

// Each of these keeps one value of its owner at its base plus the sum of the entries.

public class BuffPower : BuffBaseOverlayWithEffect
{
    /// <summary>
    /// The value is a flat amount and may be negative. With a base of 100, +30 for 5 seconds and
    /// -10 for 2 seconds given together make 120, then 130 once the shorter one ends, then 100. An
    /// entry without an end comes from StartManual.
    /// </summary>
    public static void ChangePower(CharacterCom character, float time, float value, string? effect, int iconId) =>
        character.characterBuff.buffPower.Start(time, value, effect, iconId);

    protected override void OnUpdateValues() => character.characterAttack.Power = character.characterAttack.originPower + value;
}

public class BuffAttackSpeed : BuffBaseOverlayWithEffect
{
    public static void ChangeAttackSpeed(CharacterCom character, float time, float value, string? effect, int iconId) =>
        character.characterBuff.buffAttackSpeed.Start(time, value, effect, iconId);

    /// <summary>
    /// The clamp is on the result, while the sum itself keeps its full size. With a base of 1 and
    /// entries of -0.5 and -0.6 the speed is 0.2, not -0.1; a further +0.5 brings it to 0.4, not
    /// 0.7.
    /// </summary>
    protected override void OnUpdateValues() =>
        character.characterAttack.ChangeAttackSpeed(Math.Clamp(character.characterAttack.originAttackSpeed + value, 0.2f, 10));
}

public class BuffCritical : BuffBaseOverlayWithEffect
{
    public static void ChangeCritical(CharacterCom character, float time, float value, string? effect, int iconId) =>
        character.characterBuff.buffCritical.Start(time, value, effect, iconId);

    /// <summary>
    /// The sign also decides what can remove an entry: RemoveBuff takes those above 0, RemoveDebuff
    /// those at 0 or below. The rest stay and are summed again.
    /// </summary>
    protected override void OnUpdateValues() => character.characterAttack.Critical = character.characterAttack.originCritical + value;
}

public class BuffCriticalLv : BuffBaseOverlayWithEffect
{
    public static void ChangeCriticalLv(CharacterCom character, float time, float value, string? effect, int iconId) =>
        character.characterBuff.BuffCriticalLv.Start(time, value, effect, iconId);

    protected override void OnUpdateValues() => character.characterAttack.CriticalLv = character.characterAttack.OriginCriticalLv + value;
}

public class BuffDeArmor : BuffBaseOverlayWithEffect
{
    public static void ChangeDeArmor(CharacterCom character, float time, float value, string? effect, int iconId) =>
        character.characterBuff.buffDeArmor.Start(time, value, effect, iconId);

    protected override void OnUpdateValues() => character.characterAttack.DeArmor = character.characterAttack.OriginDeArmor + value;
}

public class BuffHit : BuffBaseOverlayWithEffect
{
    public static void ChangeHit(CharacterCom character, float time, float value, string? effect, int iconId) =>
        character.characterBuff.buffHit.Start(time, value, effect, iconId);

    protected override void OnUpdateValues() => character.characterAttack.Hit = character.characterAttack.OriginHit + value;
}

public class BuffChangeDefense : BuffBaseOverlayWithEffect
{
    /// <summary>
    /// Here the value comes before the time, unlike in the other givers. Both are floats, so a
    /// swapped call still compiles.
    /// </summary>
    public static void ChangeDefense(CharacterCom character, float value, float time, string? effect, int iconId) =>
        character.characterBuff.buffChangeDefense.Start(time, value, effect, iconId);

    protected override void OnUpdateValues() => character.characterHealth.Armor = character.characterHealth.originArmor + value;
}

/// <summary>There is only one armour.</summary>
public static class BuffChangeMagicDefense
{
    /// <summary>
    /// Its entries go into the same list as those of ChangeDefense, so +10 from each makes +20
    /// armour.
    /// </summary>
    public static void ChangeMagicDefense(CharacterCom character, float value, float time, string? effect, int iconId) =>
        BuffChangeDefense.ChangeDefense(character, value, time, effect, iconId);
}

public class BuffDeCritical : BuffBaseOverlayWithEffect
{
    public static void ChangeDeCritical(CharacterCom character, float time, float value, string? effect, int iconId) =>
        character.characterBuff.buffDeCritical.Start(time, value, effect, iconId);

    protected override void OnUpdateValues() => character.characterHealth.DeCritical = character.characterHealth.OriginDeCritical + value;
}

public class BuffDeDamage : BuffBaseOverlayWithEffect
{
    public static void ChangeDeDamage(CharacterCom character, float time, float value, string? effect, int iconId) =>
        character.characterBuff.buffDeDamage.Start(time, value, effect, iconId);

    protected override void OnUpdateValues() => character.characterHealth.DeDamage = character.characterHealth.OriginDeDamage + value;
}

public class BuffDodge : BuffBaseOverlayWithEffect
{
    public static void ChangeDodge(CharacterCom character, float time, float value, string? effect, int iconId) =>
        character.characterBuff.buffDodge.Start(time, value, effect, iconId);

    protected override void OnUpdateValues() => character.characterHealth.dodge = character.characterHealth.originDodge + value;
}

public class BuffTough : BuffBaseOverlayWithEffect
{
    public static void ChangeTough(CharacterCom character, float time, float value, string? effect, int iconId) =>
        character.characterBuff.BuffTough.Start(time, value, effect, iconId);

    protected override void OnUpdateValues() => character.characterHealth.Tough = character.characterHealth.OriginTough + value;
}

public class BuffVampire : BuffBaseOverlayWithEffect
{
    public static void ChangeVampire(CharacterCom character, float time, float value, string? effect, int iconId) =>
        character.characterBuff.BuffVampire.Start(time, value, effect, iconId);

    /// <summary>
    /// Sets only the stat. Life from hits that the owner takes is the work of
    /// BuffVampireBySufferDamage, which has its own entries.
    /// </summary>
    protected override void OnUpdateValues() => character.characterHealth.Vampire = character.characterHealth.originVampire + value;
}

/// <summary>A higher maximum brings no life with it.</summary>
public class BuffMaxHP : BuffBaseOverlayWithEffect
{
    public static void ChangeMaxHP(CharacterCom character, float time, float value, string? effect, int iconId) =>
        character.characterBuff.buffMaxHp.Start(time, value, effect, iconId);

    protected override void OnUpdateValues()
    {
        var health = character.characterHealth;
        // The maximum has to be set first, as the life is then cut to it. With a base of 1000,
        // +200 allows healing up to 1200, and the end of the entry cuts 1200 back to 1000. After
        // -300 a life of 900 drops to 700, and it stays at 700 when the maximum returns to 1000.
        health.HPMax = health.originHPMax + value;
        if (health.HP > health.HPMax) health.HP = health.HPMax;
    }
}

public class BuffMoveSpeed : BuffBaseOverlayWithEffect
{
    /// <summary>
    /// Worked out from the current sum at each read. A base of 3 with -5 gives 0.1, so slows alone
    /// never bring it to 0 or turn it negative.
    /// </summary>
    public float Speed => Math.Clamp(character.characterControl.originMoveSpeed + value, 0.1f, 100);

    public static void ChangeMoveSpeed(CharacterCom character, float time, float value, string? effect, int iconId) =>
        character.characterBuff.buffMoveSpeed.Start(time, value, effect, iconId);

    protected override void OnUpdateValues() => character.characterControl.ChangeMoveSpeed(Speed, true, 0);
}

/// <summary>
/// Has no OnUpdateValues, because no stat is kept for it: whoever runs a cooldown has to read
/// finalValue. A sum of 0.5 gives 1.5, and without entries it is 1, the normal pace.
/// </summary>
public class BuffSpeedUpCD : BuffBaseOverlayWithEffect
{
    /// <summary>How many times as fast the cooldowns run.</summary>
    public float finalValue => 1 + value;

    /// <summary>
    /// The effect stands between time and value here, so the order differs from the other givers.
    /// </summary>
    public static void SpeedUpCD(CharacterCom character, float time, string? effectObject, float value, int iconId) =>
        character.characterBuff.buffSpeedUpCd.Start(time, value, effectObject, iconId);
}
