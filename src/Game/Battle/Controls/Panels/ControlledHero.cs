using Engine;

/// <summary>A mark on the ground that goes wherever its target does.</summary>
public class ControlledHero : Singleton<ControlledHero>
{
    [State] private SceneObject? _target;

    protected override void OnCreated() => Host.Active = false;

    public void SetTarget(SceneObject trans)
    {
        Host.Active = false;
        _target = trans;
        Host.Active = true;
    }

    protected override void OnLateFrame()
    {
        if (_target.Exists())
        {
            Host.Position = _target.Position;
            Host.Rotation = _target.Rotation;
        }
    }
}
