namespace GameUI;

/// <summary>
/// One entry of the back stack: a menu and the dialogs over it, the oldest first. An entry that was pushed never changes;
/// opening a dialog pushes a changed copy.
/// </summary>
public sealed class UIStack
{
    public UIType Menu { get; }
    public List<UIType> DialogList { get; } = [];

    /// <summary>What gives its screens their arguments again when a step back has to make them anew.</summary>
    internal Dictionary<UIType, Action<BaseUI>> Arguments { get; } = [];

    public UIStack() { }
    public UIStack(UIType menu) => Menu = menu;
    public UIStack(UIType menu, params IEnumerable<UIType> dialogs) : this(menu) => DialogList.AddRange(dialogs);
    public UIStack(UIStack other) : this(other.Menu, other.DialogList) => Arguments = new(other.Arguments);

    /// <summary>The top dialog, or none. Setting it puts one more on top.</summary>
    public UIType Dialog
    {
        get => DialogList.Count > 0 ? DialogList[^1] : UIType.None;
        set => DialogList.Add(value);
    }

    /// <summary>What this entry shows and the other doesn't.</summary>
    public UIStack GetDiffStack(UIStack other) =>
        new(Menu == other.Menu ? UIType.None : Menu, DialogList.Where(d => !other.DialogList.Contains(d)));

    /// <summary>The menu, also when it is none, and then the dialogs: the place in the list is the depth.</summary>
    public List<UIType> GetTypeList() => [Menu, .. DialogList];

    public List<string> GetItemNameList() => [.. GetTypeList().SelectMany(type => BaseUIInfo.Get(type)?.ItemNames ?? [])];

    /// <summary>Whether a way back to the wanted entry ends here. A wanted dialog is looked for over any menu.</summary>
    public bool IsLike(UIStack wanted) =>
        wanted.Dialog == UIType.None ? wanted.Menu == Menu && Dialog == UIType.None : wanted.Dialog == Dialog;

    public override string ToString() => string.Join(" + ", GetTypeList());
}
