using System.Collections;
using System.Numerics;
using Engine;

/// <summary>Shakes the picture all the while the cast lasts; with <see cref="delay"/> only once.</summary>
public class SkillCameraShake : SkillBaseAssist
{
    /// <summary>Seconds after a shake in which no other cast begins to: those of a whole melee would never let the picture rest.</summary>
    private const float Calm = 2;
    private static double calmUntil;

    public bool delay, atSpawned;
    public float delayTime;
    public int numberOfShakes = 4;
    public Vector3 shakeAmount = new(0.2f), rotationAmount;
    public float distance = 0.25f, speed = 50, decay = 0.2f;
    public bool multiplyByTimeScale = true;
    [State] private bool hasShaken;
    private Countdown wait;

    protected override void OnSpawned()
    {
        hasShaken = false;
        wait = new(delayTime);
        if (atSpawned) Shake();
    }

    protected override void OnFrame()
    {
        if (!delay || wait.IsDue()) Shake();
    }

    private void Shake()
    {
        if (Clock.GameTime < calmUntil && !hasShaken) return;
        hasShaken = true;
        calmUntil = Clock.GameTime + Calm;
        CameraShake.Shake(numberOfShakes, shakeAmount, rotationAmount, distance, speed, decay, multiplyByTimeScale);
    }
}

/// <summary>Sends a wave of distortion out from the middle of the screen.</summary>
public class ScreenExploreHolder : Component
{
    [Own] public SkillBase? skillBase;
    public Curve curve;
    public float time = 0.5f, rangeMulti = 1;
    public bool atEnable, atSpawned;

    protected override void OnCreated()
    {
        if (atSpawned) skillBase?.doSkillSpawned += Explore;
    }

    protected override void OnEnabled()
    {
        if (atEnable) Explore();
    }

    private void Explore() => BrsScreenExplore.Explore(curve, new Vector2(0.5f), time, rangeMulti);
}

/// <summary>Hides the one reached once the cast is old enough, if it lasts that long.</summary>
public class SkillHideCharacterDelay : SkillEffectBase
{
    public SkillAffectIndex index;
    public float delayTime;
    [State] private double spawnedAt;

    protected override SkillAffectIndex Channel => index;

    protected override void OnEnabled() => spawnedAt = Clock.SceneTime;

    protected override void HandleOnSkillAffect(CharacterCom target) => this.StartRoutine(Hide(target));

    private IEnumerator Hide(CharacterCom target)
    {
        while (Clock.SceneTime - spawnedAt < delayTime) yield return null;
        if (target.Exists()) target.Host.Active = false;
    }
}

/// <summary>Has the battle page add an icon for the skill, as soon as one listens.</summary>
public class SkillAddIcon : SkillEffect
{
    public int IconId;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (IconId != 0) this.StartRoutine(Add(target.characterSkill));
    }

    private IEnumerator Add(CharacterSkill skills)
    {
        while (skills.OnSkillIconAdd is null) yield return null;
        skills.OnSkillIconAdd(skillBase, IconId);
    }
}

public class SkillChangeIcon : SkillEffect
{
    public int IconId;
    public SkillArg Time;
    public bool WithOutTime;

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (IconId != 0) target.characterSkill.OnSkillIconChanged?.Invoke(skillBase, IconId, WithOutTime ? 0 : Of(Time));
    }
}

/// <summary>Hands the skill's time to the closing clips of an effect, for its next showing.</summary>
public class SkillBuffFadeOut : SkillBaseAssist
{
    public SkillArg Time;

    public void SetFadeTime(SceneObject effect)
    {
        foreach (var closing in effect.Components.OfType<PlayAnimWhenSkillTimesUp>()) closing.SkillTime = Of(Time);
    }
}
