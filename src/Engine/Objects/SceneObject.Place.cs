namespace Engine;

using System.Numerics;

/// <summary>Place, turn and size in space. Left-handed, y up, +z forward, angles in degrees (pitch, yaw, roll).</summary>
public sealed partial class SceneObject
{
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Matrix4x4 toWorld = Matrix4x4.Identity;
    private bool placeIsStale = true;

    /// <summary>Says where the object is as soon as somebody asks, in place of what was set.</summary>
    internal Func<(Vector3 position, Quaternion rotation)>? placer;

    /// <summary>The interface rectangle, or null for an object of the 3D world.</summary>
    public UiRect? Rect { get; internal set; }

    public UiRect AddRect() => Rect ??= new UiRect(this);

    /// <summary>Relative to the parent; for interface elements the pivot relative to the parent's pivot.</summary>
    public Vector3 LocalPosition
    {
        get
        {
            if (placer is not null) AskPlacer();
            return Rect is null ? localPosition : new Vector3(Rect.LocalPivot, localPosition.Z);
        }
        set
        {
            // Of a change of X and Y the rectangle tells by itself.
            bool isLevel = Rect is not null && value.Z == localPosition.Z;
            localPosition = value;
            if (Rect is not null) Rect.LocalPivot = new Vector2(value.X, value.Y);
            if (!isLevel) Moved();
        }
    }

    public Quaternion LocalRotation
    {
        get
        {
            if (placer is not null) AskPlacer();
            return localRotation;
        }
        set { localRotation = value; Moved(); }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set { localScale = value; Moved(); }
    }

    public Vector3 LocalAngles
    {
        get => Angles3.From(LocalRotation);
        set => LocalRotation = Angles3.ToRotation(value);
    }

    public Vector3 Position
    {
        get => ToWorld.Translation;
        set => LocalPosition = Parent is null ? value : Parent.PointToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? LocalRotation : Quaternion.Normalize(Parent.Rotation * LocalRotation);
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    public Vector3 Angles
    {
        get => Angles3.From(Rotation);
        set => Rotation = Angles3.ToRotation(value);
    }

    /// <summary>The product of all scales from here to the top.</summary>
    public Vector3 Scale => Parent is null ? localScale : Parent.Scale * localScale;

    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);
    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    public Matrix4x4 ToWorld
    {
        get
        {
            if (Rect is not null) UiLayout.Resolve(this);
            if (placeIsStale)
            {
                // Read first: it asks the placer, which sets the rotation, too.
                var position = LocalPosition;
                var local = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
                local.Translation = position;
                toWorld = Parent is null ? local : local * Parent.ToWorld;
                placeIsStale = false;
            }
            return toWorld;
        }
    }

    private void AskPlacer()
    {
        if (placeIsStale) (localPosition, localRotation) = placer!();
    }

    public Vector3 PointToWorld(Vector3 local) => Vector3.Transform(local, ToWorld);

    public Vector3 PointToLocal(Vector3 world) => TryPointToLocal(world, out var local) ? local : world - Position;

    /// <summary>False for an object that is shrunk to nothing: no point lies on it.</summary>
    internal bool TryPointToLocal(Vector3 world, out Vector3 local)
    {
        var place = ToWorld;
        // Without depth the third axis is 0 and the matrix has no inverse: one at right angles to the others takes its place.
        if (place.GetRow(2) == Vector4.Zero)
            place = place.WithRow(2, new(Vector3.Cross(new(place.M11, place.M12, place.M13), new(place.M21, place.M22, place.M23)), 0));
        bool exists = Matrix4x4.Invert(place, out var back);
        local = exists ? Vector3.Transform(world, back) : default;
        return exists;
    }

    public void LookAt(Vector3 point)
    {
        var d = point - Position;
        if (d.LengthSquared() > 1e-10f) Rotation = Angles3.Look(d);
    }

    private void Place(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        Rotation = rotation;
        var above = Parent?.Scale ?? Vector3.One;
        LocalScale = new Vector3(Part(scale.X, above.X), Part(scale.Y, above.Y), Part(scale.Z, above.Z));
        Position = position;

        static float Part(float whole, float above) => above == 0 ? whole : whole / above;
    }

    /// <summary>Everything below stands elsewhere in the world; sizes are as they were.</summary>
    internal void Moved()
    {
        if (placeIsStale) return;
        placeIsStale = true;
        foreach (var child in children) child.Moved();
    }

    /// <summary>Everything below has to work out its place and its size anew when next asked.</summary>
    internal void MoveDirty()
    {
        if (placeIsStale && Rect is null or { IsStale: true }) return;
        placeIsStale = true;
        Rect?.MakeStale();
        foreach (var child in children) child.MoveDirty();
    }

    internal void CopyPlace(SceneObject from)
    {
        localPosition = from.localPosition;
        localRotation = from.localRotation;
        localScale = from.localScale;
        if (from.Rect is not null) Rect = new UiRect(this, from.Rect);
        MoveDirty();
    }
}
