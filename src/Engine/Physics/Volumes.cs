namespace Engine;

using System.Numerics;

/// <summary>
/// Room that rays hit and that others enter. It never moves anything. The scale of its object counts; a turned parent of
/// uneven scale isn't followed exactly.
/// </summary>
public abstract class Volume : Component
{
    /// <summary>Tells the components on its object, and on its body's object, who enters, stays and leaves. See <see cref="IContactEnter"/>.</summary>
    public bool trigger;
    public Vector3 centre;

    /// <summary>What it belongs to: the body on its object or the nearest one above.</summary>
    public Body? Body => Host.GetAbove<Body>();

    internal abstract Shape Shape { get; }

    /// <summary>The shape at the present physics step.</summary>
    internal Shape now;
    internal int switches;

    protected internal override void OnEnabled() => Contacts.Add(this);
    protected internal override void OnDisabled() => Contacts.Remove(this);

    private protected (Vector3 centre, Quaternion turn, Vector3 scale) Place =>
        (Host.PointToWorld(centre), Host.Rotation, Vector3.Abs(Host.Scale));
}

public sealed class BoxVolume : Volume
{
    public Vector3 size = Vector3.One;

    internal override Shape Shape
    {
        get
        {
            var (at, turn, scale) = Place;
            return Shape.Box(at, turn, size * scale / 2);
        }
    }
}

public sealed class SphereVolume : Volume
{
    public float radius = 0.5f;

    internal override Shape Shape
    {
        get
        {
            var (at, _, scale) = Place;
            return Shape.Capsule(at, at, radius * MathF.Max(scale.X, MathF.Max(scale.Y, scale.Z)));
        }
    }
}

/// <summary>Upright, round at both ends; the height counts from end to end.</summary>
public sealed class CapsuleVolume : Volume
{
    public float radius = 0.5f, height = 2;

    internal override Shape Shape
    {
        get
        {
            var (at, turn, scale) = Place;
            float wide = radius * MathF.Max(scale.X, scale.Z);
            var half = Vector3.Transform(new Vector3(0, MathF.Max(0, height * scale.Y / 2 - wide), 0), turn);
            return Shape.Capsule(at - half, at + half, wide);
        }
    }
}

/// <summary>Marks a thing that moves as one, with all volumes on it and below it.</summary>
public sealed class Body : Component;
