using System.Collections;
using Engine;
using GameUI;

/// <summary>Switches something on a while after each show, and off again when hidden.</summary>
public abstract class DelayedSwitch : Component
{
    public float DelayTime;

    [State] private Countdown wait;

    protected abstract void Switch(bool isOn);

    protected override void OnEnabled() => wait = new(DelayTime);
    protected override void OnStarted() => Switch(false);

    protected override void OnFrame()
    {
        if (wait.IsDue()) Switch(true);
    }

    protected override void OnDisabled() => Switch(false);
}

/// <summary>Shows an object late.</summary>
public class EffectDelay : DelayedSwitch
{
    public SceneObject EffectNeedDelay;

    protected override void Switch(bool isOn) => EffectNeedDelay.SetShown(isOn);
}

/// <summary>Switches components and volumes on late.</summary>
public class ComponentDelay : DelayedSwitch
{
    public Component[] ComNeedDelay = [];
    public Volume[] colliderNeedDelay = [];

    protected override void Switch(bool isOn)
    {
        foreach (var component in ComNeedDelay) component.IsEnabled = isOn;
        foreach (var volume in colliderNeedDelay) volume.IsEnabled = isOn;
    }
}

/// <summary>Keeps each of several objects shown from its own time on.</summary>
public class EffectsDelay : Component
{
    [Record]
    public class DelayInfo
    {
        public float DelayTime;
        public SceneObject EffectNeedDelay;
    }

    public DelayInfo[] EffectsNeedDelay = [];

    [State] private float delayedTime;

    protected override void OnStarted() => OnDisabled();

    protected override void OnFrame()
    {
        delayedTime += Clock.Delta;
        foreach (var entry in EffectsNeedDelay)
            if (entry.DelayTime <= delayedTime) entry.EffectNeedDelay.SetShown(true);
    }

    protected override void OnDisabled()
    {
        delayedTime = 0;
        foreach (var entry in EffectsNeedDelay) entry.EffectNeedDelay.SetShown(false);
    }
}

/// <summary>Shows objects after a delay, and from then on anew in every round.</summary>
public class EffectLoopPlay : Component
{
    public float LoopTime, DelayTime;
    public SceneObject[] EffectNeedCall = [];

    [State] private float Timer;
    [State] private bool Frist = true;

    protected override void OnStarted() => Show(false);

    protected override void OnFrame()
    {
        if (Timer >= (Frist ? DelayTime : LoopTime))
        {
            Frist = false;
            Timer = 0;
            Show(false);
            Show(true);
        }
        Timer += Clock.Delta;
    }

    protected override void OnDisabled()
    {
        Frist = true;
        Timer = 0;
        Show(false);
    }

    private void Show(bool isShown)
    {
        foreach (var effect in EffectNeedCall) effect.SetShown(isShown);
    }
}

[Record]
public class DelayObject
{
    public SceneObject gameObject;

    /// <summary>Seconds until the next one's turn.</summary>
    public float time;
    public bool disableWhenEnd = true;
}

/// <summary>Shows objects one after another, once in its life: not for pooled effects.</summary>
public class ObjectDelay : Component
{
    public DelayObject[] EffectNeedDelay = [];
    public float timeBefore;

    protected override void OnCreated()
    {
        foreach (var step in EffectNeedDelay) step.gameObject.Active = false;
    }

    protected override void OnStarted() => this.StartRoutine(Play());

    private IEnumerator Play()
    {
        yield return Wait.Seconds(timeBefore);
        foreach (var step in EffectNeedDelay)
        {
            step.gameObject.Active = true;
            yield return Wait.Seconds(step.time);
            if (step.disableWhenEnd) step.gameObject.Active = false;
        }
    }
}

/// <summary>Puts copies of templates into the scene after a while, once in its life.</summary>
public class LoadPrefabDelay : Component
{
    public float time;
    public SceneObject[] Prefabs = [];

    protected override void OnStarted() => this.StartRoutine(Load());

    private IEnumerator Load()
    {
        yield return Wait.Seconds(time);
        foreach (var template in Prefabs) World.Enter(Templates.Copy(template));
    }
}
