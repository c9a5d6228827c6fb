namespace Engine;

using System.Numerics;

/// <summary>Keeps its object, and all that hangs on it, at a hand, a weapon or another point of the figure above it.</summary>
public sealed class MountPoint : Component
{
    public FigureMount mount;
    [Own] public FigureRenderer? figure;

    protected internal override void OnCreated()
    {
        figure = figure.Exists() ? figure : Host.GetAbove<FigureRenderer>();
        Host.placer = Find;
        Host.MoveDirty();
    }

    protected internal override void OnDestroyed() => Host.placer = null;

    private (Vector3, Quaternion) Find()
    {
        Animators.Asked.Add(Host);
        if (!figure.Exists() || Host.Parent is not { } parent) return (Vector3.Zero, Quaternion.Identity);
        var place = figure.Mount(mount);
        if (Matrix4x4.Invert(parent.ToWorld, out var back)) place *= back;
        return (place.Translation, Matrix4x4.Decompose(place, out _, out var rotation, out _) ? rotation : Quaternion.Identity);
    }
}
