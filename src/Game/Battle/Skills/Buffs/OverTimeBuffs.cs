/*
 * Heals or hurts a character bit by bit. The static givers build an object, start it, and list it
 * with his CharacterBuff only if the start succeeded, so the dead get none. While he lives,
 * CharacterBuff updates the listed objects each frame and drops those that have stopped. A running
 * object counts up to its interval and then calls Tick, which gets a fresh amount from
 * GameFormula.
 */
namespace Game;

using Engine;

/// <summary>Acts after each interval. Every application is an object of its own, which its holder drops when it has stopped.</summary>
public abstract class BuffOverTime : BuffBaseWithEffect
{
    public float power, interval, earning;

    /// <summary>Divides each tick.</summary>
    public int damageSeparate = 1;
    private float timerInterval;

    public bool isStoped => !isAffect;

    protected abstract void Tick();

    protected override void UpdateWhenAffect()
    {
        timerInterval += Clock.Delta;
        // The first tick comes after a whole interval, not at the start. The excess is lost: with
        // an interval of 1 and frames of 0.4 s, ticks fall at 1.2 s and 2.4 s. BuffBase checks the
        // end after this, so a tick due in the last frame still lands.
        if (timerInterval < interval) return;
        timerInterval = 0;
        Tick();
    }
}

public class BuffHoldCure : BuffOverTime
{
    public CharacterCom? curer;

    public static void HoldCure(CharacterCom character, CharacterCom? curer, float power, float interval, float time, float earning, int separate,
        string? effect, int iconId)
    {
        // The character must be set before Start, which reads his health. Tick divides by the
        // separate count, hence at least 1.
        var buff = new BuffHoldCure
        {
            character = character, curer = curer, power = power, interval = interval, earning = earning, damageSeparate = Math.Max(separate, 1),
        };
        if (buff.Start(time, effect, iconId)) character.characterBuff.buffHoldCures.Add(buff);
    }

    protected override void Tick()
    {
        if (!curer.Exists()) return;
        float amount = GameFormula.CalcCure(curer, earning, power, character, out bool critical);
        character.characterHealth.Cure(amount / damageSeparate, curer, critical);
    }
}

public class BuffHoldDamage : BuffOverTime
{
    public CharacterCom? murderer;

    public static void HoldDamage(CharacterCom character, CharacterCom? murderer, float power, float interval, float time, float earning, int separate,
        string? effect, int iconId)
    {
        var buff = new BuffHoldDamage
        {
            character = character, murderer = murderer, power = power, interval = interval, earning = earning, damageSeparate = Math.Max(separate, 1),
        };
        if (buff.Start(time, effect, iconId)) character.characterBuff.buffHoldDamages.Add(buff);
    }

    protected override void Tick()
    {
        // The formulas need the murderer, so once he is gone the buff runs out its time without
        // hurting.
        if (!murderer.Exists()) return;
        bool critical = GameFormula.CalcCriticalRate(murderer, character, false);
        float amount = GameFormula.CalcDamage(critical, murderer, earning, power, character, false);
        character.characterHealth.Damage(critical, amount / damageSeparate, true, murderer, false, null, false);
    }

    /// <summary>
    /// This only marks it as stopped; the holder unlists it in its next update.
    /// </summary>
    public override void OnRemoveDebuff() => Stop();
}
