namespace Vesk;

using Engine;

/// <summary>Destroys its object after a while.</summary>
public class AutoDestroySelfForAMoment : Component
{
    public float duration = 5;

    protected override void OnStarted() => this.Delay(Host.Destroy, duration);
}

/// <summary>Its object outlives every scene.</summary>
public class DontDestroyThis : Component
{
    protected override void OnCreated() => Host.SurvivesScenes = true;
}

/// <summary>Copies its templates once a run; the copies outlive every scene.</summary>
public class LoadTemplatesDontDestroy : Component
{
    private static HashSet<SceneObject>? copied;

    public List<SceneObject> templates = [];

    /// <summary>The copies hang below this object.</summary>
    public bool asParent;

    protected override void OnCreated()
    {
        foreach (var template in templates)
        {
            // The first one known stands for the whole list: another object has copied it before.
            if (!(copied ??= []).Add(template)) return;
            var copy = Templates.Copy(template);
            copy.GetOrAdd<DontDestroyThis>();
            World.Enter(copy, asParent ? Host : null);
        }
    }
}
