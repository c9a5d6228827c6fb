namespace Engine;

/// <summary>Something to press.</summary>
[UiElement]
public class Button : Component, IPointerClick
{
    public readonly UiEvent click = new();
    bool interactable = true;

    public bool Interactable
    {
        get => interactable && !IsBlocked(Host);
        set => interactable = value;
    }

    internal static bool IsBlocked(SceneObject o)
    {
        for (SceneObject? at = o; at is not null; at = at.Parent)
            if (at.Get<CanvasGroup>() is { } group)
            {
                if (!group.interactable) return true;
                if (group.ignoresParents) return false;
            }
        return false;
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (Interactable) click.Invoke();
    }
}
