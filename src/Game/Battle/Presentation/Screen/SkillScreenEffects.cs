using System.Collections;
using System.Numerics;
using Engine;
using GameClient;
using GameUI;

/// <summary>A part of a skill that does something to the whole picture, when the skill is cast or when its object is shown.</summary>
public abstract class SkillScreenEffect : SkillBaseAssist
{
    public bool atEnable, atSpawned;

    /// <summary>Each draws the whole picture once more, which only the highest quality affords.</summary>
    protected static bool IsWanted => Client.System.EffectLevel >= (int)EffectLevel.High;

    protected override void OnEnabled()
    {
        if (atEnable && IsWanted) Play();
    }

    protected override void OnSpawned()
    {
        if (atSpawned && IsWanted) Play();
    }

    protected abstract void Play();
}

/// <summary>Smears the picture towards its middle.</summary>
public class ExploreRadiaBlurHolder : SkillScreenEffect
{
    public Curve curve = new();
    public float time, disableTime;

    protected override void Play() => BrsRadialBlur.StartAnimation(curve, time, disableTime, null, new(0.5f));
}

/// <summary>Tints the picture for some seconds.</summary>
public class ScreenColorMultiEffect : SkillScreenEffect
{
    public Gradient gradient = new();
    public float time;

    protected override void Play()
    {
        if (BrsScreenColorMultiHolder.ins.Exists()) BrsScreenColorMultiHolder.ins.StartAnim(time, gradient, -1);
    }
}

/// <summary>Sends a shock wave over the picture from where it stands.</summary>
public class MFExplosion : SkillScreenEffect
{
    public MFExplosionPostFX.S_WaveParams param = new();

    public MFExplosion() => atSpawned = true;

    protected override void OnEnabled()
    {
        if (atEnable && IsWanted) this.StartRoutine(PlayWhenPlaced());
    }

    private IEnumerator PlayWhenPlaced()
    {
        yield return null;
        Play();
    }

    protected override void Play()
    {
        if (Camera.Main is { } camera) MFExplosionPostFX.Ins?.EmitGrenadeExplosionWave(camera.WorldToViewport(Host.Position).AsVector2(), param);
    }
}
