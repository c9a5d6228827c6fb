namespace GameUI;

using Engine;

/// <summary>
/// A part of a screen: the component on the part's root object. A layer keeps one live copy of each part, so screens
/// that name the same part share it.
/// </summary>
[UiElement]
public class BaseItem : Component
{
    public enum StateEnum { None, Hide, Show, Pause }

    /// <summary>Whether the part goes when its screen is released.</summary>
    public bool CanDestroy = true;

    /// <summary>Whether the part disappears when its screen is hidden.</summary>
    public bool CanHide = true;

    [State] public StateEnum State { get; private set; }

    public virtual void ShowItem(Action? onDone = null) => Appear(StateEnum.Show, onDone);

    /// <summary>Something else lies on top now; the part stays visible.</summary>
    public virtual void PauseItem(Action? onDone = null) => Appear(StateEnum.Pause, onDone);

    public virtual void ResumItem(Action? onDone = null) => Appear(StateEnum.Show, onDone);

    public virtual void HideItem(Action? onDone = null)
    {
        if (CanHide)
        {
            State = StateEnum.Hide;
            Host.Active = false;
        }
        onDone?.Invoke();
    }

    public virtual void RemoveItem() => Host.Destroy();

    private void Appear(StateEnum state, Action? onDone)
    {
        State = state;
        Host.Active = true;
        onDone?.Invoke();
    }
}

/// <summary>A part with no behaviour of its own: a background, a frame.</summary>
public sealed class CommonItem : BaseItem;
