using System.Numerics;
using Engine;
using GameUI;

/// <summary>Keeps an element of the interface over a point of the fight.</summary>
public class UIFollowTarget : Component
{
    [State] public SceneObject? target;

    /// <summary>Hidden while the target is out of sight, if <see cref="disableIfInvisible"/>.</summary>
    public SceneObject? goHide;
    public bool disableIfInvisible;

    public static bool isTargetVisible(Vector3 viewportPoint) => viewportPoint is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 };

    /// <summary>Puts an element over a point once.</summary>
    public static void SetToUIPos(SceneObject? target, SceneObject hud)
    {
        if (target.Exists() && Camera.Main is { } camera) Place(hud, camera.WorldToViewport(target.Position));
    }

    public void Move(Vector3 viewportPoint) => Place(Host, viewportPoint);

    private static void Place(SceneObject element, Vector3 viewportPoint)
    {
        if (MainUICamera.instance?.UICamera is not { } camera || element.Parent is not { } parent) return;
        var local = parent.PointToLocal(camera.ViewportToWorld(viewportPoint));
        element.LocalPosition = new(MathF.Floor(local.X), MathF.Floor(local.Y), 0);
    }

    protected override void OnLateFrame()
    {
        if (!target.Exists() || !BrsCamera.Instance.Exists()) return;
        var point = BrsCamera.Instance.Cam.WorldToViewport(target.Position);
        bool follows = isTargetVisible(point) || !disableIfInvisible;
        goHide.SetShown(follows);
        if (follows) Move(point);
    }
}
