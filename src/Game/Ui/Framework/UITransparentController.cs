namespace GameUI;

using Engine;

/// <summary>Makes everything but the guide and the focus mark transparent.</summary>
public class UITransparentController : Component
{
    public CanvasGroup? canRoot, canHelp, canFocus;

    public static UITransparentController? Instance => Newest.Of<UITransparentController>();

    public void ShowHelp(bool setOtherTransparent)
    {
        if (canRoot is null || canHelp is null) return;
        foreach (var group in new[] { canHelp, canFocus })
        {
            if (group is null) continue;
            group.ignoresParents = true;
            group.alpha = 1;
        }
        canRoot.alpha = setOtherTransparent ? 0 : 1;
    }

    public void ResetUITransparent()
    {
        if (canRoot is not null) canRoot.alpha = 1;
    }
}
