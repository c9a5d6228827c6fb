namespace NorPlugin.UI;

using System.Numerics;
using Engine;

/// <summary>An element that the player drags where he likes. It is found there again.</summary>
[UiElement]
public class UIFingerMove : Component, IDragBegin, IDrag, IDragEnd
{
    private static Vector3 localPosition;

    public SceneObject draggingIcon;

    /// <summary>A drag is under way, so its end is no click.</summary>
    [State] public bool IsMoving { get; private set; }

    protected override void OnEnabled()
    {
        if (localPosition != Vector3.Zero) draggingIcon.LocalPosition = localPosition;
    }

    public void OnDragBegin(PointerEvent e) => Place(e);

    public void OnDrag(PointerEvent e)
    {
        IsMoving = true;
        Place(e);
    }

    public void OnDragEnd(PointerEvent e) => IsMoving = false;

    private void Place(PointerEvent e)
    {
        if (e.Camera is not { } camera || e.Position is not { X: > 0, Y: > 0 } at || at.X >= Screen.Width || at.Y >= Screen.Height) return;
        float depth = camera.WorldToScreen(draggingIcon.Position).Z;
        draggingIcon.Position = camera.ScreenToWorld(new(at, depth));
        localPosition = draggingIcon.LocalPosition;
    }
}
