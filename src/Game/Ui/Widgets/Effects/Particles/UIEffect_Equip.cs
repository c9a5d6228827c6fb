/*
 * Runs a timed show in which lights appear on the active slots, sparks fly from there to one point
 * and a result flashes at it. InitEffect makes the copies once, Play restarts the lights and
 * schedules the later steps, and OnFinish tells the caller. Each spark carries a
 * UIEffect_EquipFly, which runs the tween and hides the picture when the flight is over.
 */
using System.Numerics;
using Engine;

/// <summary>Lights up some slots, lets a spark fly from each to one point, and flashes there.</summary>
public class UIEffect_Equip : Component
{
    /// <summary>
    /// Seconds counted from the call of Play, not from the step before: sparks at 0.5, result at 1,
    /// end at 2.
    /// </summary>
    private const float FlyAfter = 0.5f, ResultAfter = 1, EndAfter = 2;

    public SceneObject posResult;
    public SceneObject[] posFly = [];
    public SceneObject preResult, preLight;
    public UIEffect_EquipFly preFly;

    /// <summary>Left out, the nearest one above.</summary>
    public Canvas? panel;

    /// <summary>
    /// Both lists run parallel to posFly: entry i belongs to slot i, so inactive slots get their
    /// copies too.
    /// </summary>
    [State] private readonly List<SceneObject> lightList = [];
    [State] private readonly List<UIEffect_EquipFly> flyList = [];
    [State] private SceneObject? goResult;
    private Action? onFinish;

    [State] public bool isPlaying { get; private set; }

    protected override void OnStarted() => InitEffect();

    public void InitEffect()
    {
        // OnStarted and Play both come here, in either order; an existing result shows that the
        // copies are made.
        if (goResult.Exists()) return;
        panel ??= this.GetAbove<Canvas>();
        goResult = Hidden(preResult, posResult);
        foreach (var slot in posFly)
        {
            lightList.Add(Hidden(preLight, slot));
            var spark = UIEffect_LoadOnStart.Place(preFly.Host, slot).Get<UIEffect_EquipFly>()!;
            spark.SetData(slot, posResult);
            SetEffectOrder(spark.Host);
            flyList.Add(spark);
        }
    }

    private SceneObject Hidden(SceneObject template, SceneObject place)
    {
        var effect = UIEffect_LoadOnStart.Place(template, place);
        effect.Active = false;
        SetEffectOrder(effect);
        return effect;
    }

    public void SetEffectOrder(SceneObject effect)
    {
        if (panel.Exists()) UIEffect_LoadOnStart.Sort(effect, panel, 1);
    }

    public void Play(Action? onDone)
    {
        InitEffect();
        isPlaying = true;
        onFinish = onDone;
        PlayLight();
        this.Delay(PlayFly, FlyAfter);
        this.Delay(PlayResult, ResultAfter);
        this.Delay(OnFinish, EndAfter);
    }

    public void PlayLight()
    {
        for (int i = 0; i < posFly.Length; i++)
            if (posFly[i].ActiveInTree) Restart(lightList[i]);
    }

    public void PlayFly()
    {
        // Looks at the slots again, so one that was hidden after its light came on sends no spark.
        for (int i = 0; i < posFly.Length; i++)
            if (posFly[i].ActiveInTree) flyList[i].Play();
    }

    public void PlayResult() => Restart(goResult!);

    /// <summary>An effect that has ended may still be active.</summary>
    private static void Restart(SceneObject effect)
    {
        effect.Active = false;
        effect.Active = true;
    }

    public void OnFinish()
    {
        if (!isPlaying) return;
        isPlaying = false;
        var done = onFinish;
        // Cleared before the call, so that a callback which starts Play again keeps the new one it
        // passes.
        onFinish = null;
        done?.Invoke();
    }
}

/// <summary>A spark that flies from one place to another.</summary>
public class UIEffect_EquipFly : Component
{
    public TweenTransform twePos;

    /// <summary>What is seen of it.</summary>
    public SceneObject goEffect;

    [State] public bool isPlaying { get; private set; }

    public void SetData(SceneObject posParent, SceneObject target)
    {
        twePos.from = posParent;
        twePos.to = target;
    }

    public void Play()
    {
        isPlaying = true;
        twePos.ResetToBeginning();
        twePos.PlayForward();
        goEffect.Active = true;
    }

    /// <summary>For the end of the flight.</summary>
    public void OnFinish()
    {
        if (!isPlaying) return;
        // Cleared before the picture is hidden: if that disables this component too, OnDisabled
        // comes back here and must find nothing to do.
        isPlaying = false;
        goEffect.Active = false;
        twePos.ResetToBeginning();
    }

    protected override void OnDisabled() => OnFinish();
}
