namespace Game;

using System.Numerics;
using Engine;

/// <summary>The owner stands dazed and does nothing.</summary>
public class BuffFaint : BuffBaseWithEffect
{
    public const string DefaultEffect = "faintEffect_yellow";

    public static void Faint(CharacterCom character, float time, string? effectObject, int iconId)
    {
        character.characterBuff.buffFaint.Start(time, effectObject, iconId);
        character.characterState.ProcessEvent(CharacterFSM.Event.Faint, null);
    }

    public override void OnRemoveDebuff() => Stop();

    protected override void OnBuffStop()
    {
        base.OnBuffStop();
        // Holding a character uses the same state, and has to outlast the faint.
        if (!character.characterState.isHoldState) character.characterState.ProcessEvent(CharacterFSM.Event.Faint_over, null);
    }
}

/// <summary>The owner flinches, but only until his next attack is due; from then until it lands he can't be stunned.</summary>
public class BuffStun : BuffBaseWithEffect
{
    public float ImmunityTimer;
    public bool Immunity;

    public static void Stun(CharacterCom character, float time, string? effectObject, int iconId)
    {
        var buff = character.characterBuff.BuffStun;
        if (buff.Immunity || character.characterState.IsCurrentState(CharacterFSM.State.Repel)) return;
        buff.Stop();
        buff.Start(time, effectObject, iconId);
        character.characterState.ProcessEvent(CharacterFSM.Event.Stun, null);
    }

    protected override void UpdateIgnoreAffect()
    {
        if (character.characterAttack is not { } attack) return;
        ImmunityTimer += Clock.Delta;
        if (Immunity && ImmunityTimer >= HitMoment(attack)) Immunity = false;
        if (attack.AttackCd <= 0 || attack.AttackCdTimer < attack.AttackCd) return;
        if (isAffect) Stop();
        if (attack.attackTarget.Exists()) character.characterState.ProcessEvent(CharacterFSM.Event.Find_enemy, null);
        ImmunityTimer = 0;
        Immunity = true;
    }

    private static float HitMoment(CharacterAttack attack) =>
        attack.AttackSlots[attack.nowAttackCounter].animation?.Events is [var first, ..] ? first.Time : 0;

    public override void OnRemoveDebuff() => Stop();

    protected override void OnBuffStop()
    {
        base.OnBuffStop();
        character.characterState.ProcessEvent(CharacterFSM.Event.Stun_over, null);
    }
}

/// <summary>The owner is thrown back. The push ends by its time, the state with its clip; neither waits for the other.</summary>
public class BuffRepel : BuffBase
{
    /// <summary>Not of length 1: the ground speed is its length times <see cref="speed"/>.</summary>
    public Vector3 direction;
    public float speed;
    public bool Fly;
    private float gravity, v, originY;

    /// <summary>Lets the next knock-back fly in an arc.</summary>
    public static void Init(CharacterCom character, bool Fly, float height, float time)
    {
        if (time <= 0) return;
        var buff = character.characterBuff.buffRepel;
        float rise = time / 2;
        buff.Fly = Fly;
        buff.gravity = -2 * height / (rise * rise);
        buff.v = 2 * height / rise;
    }

    public static void Repel(CharacterCom character, float time, float speed, Vector3 dir, int iconId)
    {
        var buff = character.characterBuff.buffRepel;
        if (buff.isAffect) return;
        character.characterState.DoRepelEnd = buff.OnRepelLeave;
        buff.Start(time, iconId);
        buff.ShowIcon(time, iconId);
        buff.speed = speed;
        buff.direction = dir;
        buff.originY = character.Host.Position.Y;
        character.characterState.ProcessEvent(CharacterFSM.Event.Repel, null);
    }

    private void OnRepelLeave() => character.characterState.ProcessEvent(CharacterFSM.Event.Repel_over, null);

    protected override void LateUpdateWhenAffect()
    {
        if (!Fly) return;
        float s = timer < time / 2 ? timer : time - timer;
        character.Host.Position = character.Host.Position with { Y = originY + v * s + gravity / 2 * s * s };
    }

    protected override void OnBuffStop()
    {
        // Who dies in the air has no agent left to bring him down.
        if (isAffect && Fly) character.Host.Position = character.Host.Position with { Y = originY };
        if (isAffect && character.characterState.animator?.Find("repel") is null) OnRepelLeave();
        Fly = false;
        base.OnBuffStop();
    }
}

/// <summary>The owner dashes in a straight line until his time is up or he is at the wall.</summary>
public class BuffSprint : BuffBase
{
    public Vector3 wallPos, direction;
    public float speed;

    public static void Sprint(CharacterCom character, float speed, Vector3 dir, Vector3 targetPos, float time, int iconId)
    {
        var buff = character.characterBuff.buffSprint;
        buff.Start(Math.Max(time, 0), iconId);
        buff.ShowIcon(time, iconId);
        buff.speed = speed;
        buff.direction = dir;
        buff.wallPos = targetPos;
    }

    protected override void UpdateWhenAffect()
    {
        if (Vector3.Distance(character.Host.Position, wallPos) < 1) Stop();
    }
}

/// <summary>The owner attacks nobody but the one who taunts him.</summary>
public class BuffSarcasm : BuffBaseWithEffect
{
    public CharacterCom? source;

    public static void Sarcasm(CharacterCom character, CharacterCom sarcasmSource, float time, string? effectObject, int iconId)
    {
        var buff = character.characterBuff.buffSarcasm;
        buff.Start(time, effectObject, iconId);
        buff.source = sarcasmSource;
    }

    public override void OnRemoveDebuff() => Stop();
}

/// <summary>While it runs, the givers of faints, stuns, knock-backs, slows, silences and pulls leave the owner alone.</summary>
public class BuffImmunityControl : BuffBaseWithEffect
{
    public static void ImmunityControl(CharacterCom character, float time, string? effectObject, int iconId) =>
        character.characterBuff.BuffImmunityControl.Start(time, effectObject, iconId);
}

/// <summary>While it runs, skills that swap life or finish off the weak leave the owner alone.</summary>
public class BuffSpecialSkillImmunity : BuffBase;
