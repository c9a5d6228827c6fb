using System.Numerics;
using Engine;

/// <summary>Throws a dying character backwards, once, and shakes the picture.</summary>
public class DeathAnimation : Component
{
    private const float Time = 0.15f;

    /// <summary>The way of a frame at sixty a second, along his own axes.</summary>
    public Vector3 speed = new(0, 0, -0.4f);

    [State] public CharacterCom? Character;
    [State] private float timer;

    protected override void OnEnabled() => CameraShake.Shake(2, new(0.5f), new(0.5f), 0.02f, 50, 0.5f);

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        if (timer >= Time) IsEnabled = false;
        else Host.Position += Vector3.Transform(speed * (Clock.Delta * 60), Host.Rotation);
    }
}
