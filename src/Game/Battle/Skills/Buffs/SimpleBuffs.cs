/*
 * Changes how a character can be healed, shielded, silenced or struck for a set time. The owner,
 * time and looks have to be filled in before OnStarted, which calls Hold(true), scales the time
 * and plans the end. DestroySelf ends it, called by that delay or by CharacterBuff when the owner
 * dies. Hold(false) then follows from OnDisabled, so a subclass gives only its hold and its time
 * factor.
 */
using Engine;
using Game;

/// <summary>
/// A buff that is a component of its own on the character. It takes hold in the frame after it was added, and removes itself.
/// Of two that overlap, the first to end frees the character from both.
/// </summary>
public abstract class SimpleBuff : Component
{
    [State] public CharacterCom owner;
    public float time;
    public string? buffEffect;
    public int IconId;
    [State] private SceneObject? effectGameObject;

    protected abstract float Toughness { get; }

    protected abstract void Hold(bool holds);

    protected override void OnStarted()
    {
        if (!owner.Lives())
        {
            DestroySelf();
            return;
        }
        Hold(true);
        // A factor of 0.5 turns 4 seconds into 2. Effect, icon and delay come after this line so
        // that all three use the scaled time.
        time *= Toughness;
        effectGameObject = BuffEffect.PutOn(owner, buffEffect, time);
        if (IconId != 0) owner.characterBuff.OnBuffIconAdd?.Invoke(time, IconId);
        this.Delay(DestroySelf, time);
    }

    public void DestroySelf()
    {
        BuffEffect.TakeOff(ref effectGameObject);
        this.Destroy();
    }

    protected override void OnDisabled() => Hold(false);
}

public class SimpleDisableCureBuff : SimpleBuff
{
    protected override float Toughness => GameFormula.CalcTough(owner, false);

    protected override void Hold(bool holds) => owner.characterHealth.disableCure = holds;
}

public class SimpleDisableImmunityBuff : SimpleBuff
{
    protected override float Toughness => GameFormula.CalcTough(owner, false);

    /// <summary>
    /// BuffImmunity.Immunity reads this before it adds an entry; entries that already run stay.
    /// </summary>
    protected override void Hold(bool holds) => owner.characterBuff.disableImmunity = holds;
}

public class SimpleSilenceBuff : SimpleBuff
{
    protected override float Toughness => GameFormula.CalcTough(owner, true);

    protected override void Hold(bool holds)
    {
        if (holds) owner.characterSkill.InteruptSkill();
        owner.characterSkill.silent = holds;
    }
}

public class SimpleReboundBuff : SimpleBuff
{
    public float reboundDamage, percent;

    protected override float Toughness => 1;

    protected override void Hold(bool holds)
    {
        // Each object adds and removes its own handler, so two that overlap both strike back, and
        // each ends by itself.
        if (holds) owner.characterHealth.doHurt += OnCharacterHurt;
        else owner.characterHealth.doHurt -= OnCharacterHurt;
    }

    private void OnCharacterHurt(CharacterCom suffer, float damage, CharacterCom? murderer, bool critical, IReadOnlyDictionary<string, object>? args)
    {
        // A rebound is not rebounded, or two owners of this buff would strike each other without
        // end.
        if (HitMarks.IsRebound(args) || !murderer.Exists()) return;
        // With a flat 10, 20 percent and a hit of 50, the murderer takes 10 + 10 = 20.
        murderer.characterHealth.Damage(critical, reboundDamage + percent / 100 * damage, false, suffer, true, HitMarks.Rebound, false);
    }
}
