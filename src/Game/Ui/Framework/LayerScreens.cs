namespace GameUI;

/// <summary>A small screen above the others: a toast, a question, a mask. Any number can be up.</summary>
public abstract class TipUI : BaseUI
{
    public override void ShowUI() => UI.Tip.ShowItem(Info.ItemNames);
    public override void HideUI() => UI.Tip.HideItem(Info.ItemNames);
}

/// <summary>A screen of a layer that shows one at a time.</summary>
public abstract class SingleUI : BaseUI
{
    protected abstract UIModule Module { get; }

    public override void ShowUI() => Module.ShowItem(Info.ItemNames);
    public override void HideUI() => Module.HideItem(Info.ItemNames);

    /// <summary>Makes room for the next screen; parts that it uses too stay up, so that a common background doesn't flicker.</summary>
    public virtual void HideUI(BaseUI other) => Module.HideItem([.. Info.ItemNames.Except(other.Info.ItemNames)]);
}

/// <summary>A screen before the game proper: update, login, servers, loading.</summary>
public abstract class LoadUI : SingleUI
{
    protected override UIModule Module => UI.Load;
}

/// <summary>A guide or story overlay.</summary>
public abstract class HelpUI : SingleUI
{
    protected override UIModule Module => UI.Help;
}

/// <summary>A mark on the focused element.</summary>
public abstract class FocusUI : SingleUI
{
    protected override UIModule Module => UI.Focus;
}
