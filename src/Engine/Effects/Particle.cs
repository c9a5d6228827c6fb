namespace Engine;

using System.Numerics;

/// <summary>One of many. Its colour and size when new are multiplied by what its particle system gives for its age.</summary>
public struct Particle
{
    public Vector3 position, velocity;
    public float age, life;
    public float startSize;
    /// <summary>Degrees, and degrees per second.</summary>
    public float rotation, spin;
    public Color startColor;
}

public enum ParticleFacing
{
    Camera,
    /// <summary>In the plane of the object's x and z, like a ring on the ground.</summary>
    Ground,
    /// <summary>Drawn out along its way, like a spark.</summary>
    Way,
}
