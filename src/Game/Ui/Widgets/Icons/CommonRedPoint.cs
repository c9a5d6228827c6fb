namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>A red dot that shows one mark, drawn in the interface or as a sprite of the 3D scene.</summary>
public class CommonRedPoint : Component
{
    public SceneObject? goRedPoint;
    public Image? sprRedPoint;
    public SpriteRenderer? rendRedPoint;

    /// <summary>Wiggles the dot while it is shown.</summary>
    public TweenRotation? twnRotation;

    private NotifyMark? mark;
    [State] private bool hasAdd;
    [State] private Vector3 originRotation;

    public void SetRedPoint(bool isShow)
    {
        goRedPoint.SetShown(isShow);
        sprRedPoint.SetShown(isShow);
        rendRedPoint.SetShown(isShow);
        if (!twnRotation.Exists()) return;
        if (isShow) twnRotation.PlayForward();
        else
        {
            twnRotation.IsEnabled = false;
            twnRotation.Host.LocalAngles = originRotation;
        }
    }

    protected override void OnEnabled()
    {
        originRotation = Host.LocalAngles;
        if (mark is null) SetRedPoint(false);
        else Attach();
    }

    protected override void OnDisabled()
    {
        Detach();
        mark = null;
    }

    /// <summary>Follows a mark until the dot becomes inactive. Null hides the dot.</summary>
    public void SetData(NotifyMark? mark)
    {
        Detach();
        this.mark = mark;
        // A mark outlives the screens. Whoever was never shown would never leave it.
        if (mark is null || !Host.ActiveInTree) SetRedPoint(mark);
        else Attach();
    }

    private void Attach()
    {
        if (hasAdd) return;
        hasAdd = true;
        mark!.OnChange += SetRedPoint;
    }

    private void Detach()
    {
        if (hasAdd) mark!.OnChange -= SetRedPoint;
        hasAdd = false;
    }
}
