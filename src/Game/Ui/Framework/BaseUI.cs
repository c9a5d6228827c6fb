namespace GameUI;

using Engine;

/// <summary>
/// A screen. It opens through its layer, which shows its parts, lets the caller hand over his arguments and then calls
/// <see cref="SetData"/>. A screen owns nothing lasting; it reads the feature modules whenever it is shown.
/// </summary>
public abstract class BaseUI : BaseItem
{
    [State] public BaseUIInfo Info { get; internal set; }

    public abstract void ShowUI();
    public abstract void HideUI();
    public virtual void PauseUI() { }
    public virtual void ResumeUI() { }

    /// <summary>
    /// Fills the screen, at every show. Arguments may be missing: a step back opens a released screen again without a caller.
    /// </summary>
    public virtual void SetData() { }

    /// <summary>For the screen itself, when it wants to build its content anew.</summary>
    public virtual void ResetData() { }
    public virtual void BeforeShow() { }
    public virtual void BeforeHide() { }

    public virtual void OnShow<T>(IReadOnlyList<BaseItem> parts, Action<T>? onDone) where T : BaseUI
    {
        ShowUI();
        if (onDone is not null) Guard(() => onDone((T)this));
        Guard(SetData);
    }

    /// <summary>A screen that fails to fill itself still stands in its place, so that the player can leave it.</summary>
    private protected void Guard(Action step)
    {
        try
        {
            step();
        }
        catch (Exception e)
        {
            Log.Exception(e, this);
        }
    }
}
