using System.Collections;
using Engine;

/// <summary>Hides its element a while after it has appeared.</summary>
public class CommonDisableSelf : Component
{
    public float delyTime = 1;

    protected override void OnEnabled() => this.Delay(DisableSelf, delyTime);
    public void DisableSelf() => Host.Active = false;

    // Also when only its parent was hidden: it must not come back with that.
    protected override void OnDisabled() => Host.Active = false;
}

/// <summary>Shows some elements a while after its own has appeared.</summary>
public class EnableObjectDelay : Component
{
    public float time;
    public List<SceneObject> objects = [];

    protected override void OnEnabled() => this.StartRoutine(Show());

    private IEnumerator Show()
    {
        yield return Wait.Seconds(time);
        foreach (var o in objects) o.Active = true;
    }
}
