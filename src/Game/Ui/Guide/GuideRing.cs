namespace Game;

using System.Numerics;
using Engine;

/// <summary>A ring on the ground that the player is to tap.</summary>
public class GuideRing : Component
{
    private const float RayLength = 1000;

    public static GuideRing? ins => Newest.Of<GuideRing>();

    public LayerMask thisLayer = -1;
    private Action? clickAciton;

    public static void ShowGuideRing(Vector3 pos, Action? clickAction)
    {
        if (!ins.Exists())
        {
            if (UResources.Load<SceneObject>("GuideRing") is not { } ring) return;
            World.Enter(Templates.Copy(ring));
        }
        ins!.Host.Active = true;
        ins.Host.Position = pos;
        ins.clickAciton = clickAction;
    }

    public static void HideGuideRing() => ins.SetShown(false);

    protected override void OnFrame()
    {
        if (Input.IsPointerPressed && GameUI.UpdatePosition.WorldCamera is { } camera
            && Physics.Raycast(camera.ScreenToRay(Input.Pointer), RayLength, thisLayer, out _))
            clickAciton?.Invoke();
    }
}
