namespace Engine;

/// <summary>On or off. Changing it by code raises its event too; setting the same value doesn't.</summary>
[UiElement]
public class Toggle : Component, IPointerClick
{
    private bool isOn;
    private bool interactable = true;
    /// <summary>Shown while on, such as a tick or the look of the chosen tab.</summary>
    public SceneObject? mark;
    /// <summary>Hidden while on.</summary>
    public SceneObject? offMark;
    /// <summary>A page that is active exactly while on.</summary>
    public SceneObject? page;
    [Own] public ToggleGroup? group;
    public readonly UiEvent<bool> change = new();

    public bool IsOn { get => isOn; set => Set(value, raise: true); }

    public bool Interactable { get => interactable && !Button.IsBlocked(Host); set => interactable = value; }

    public void Set(bool value, bool raise)
    {
        if (isOn == value) return;
        if (!value && raise && group.Exists() && !group.allowsNone && group.IsLast(this)) return;
        isOn = value;
        Show();
        if (value && group.Exists()) group.Chosen(this);
        if (raise) change.Invoke(value);
    }

    protected internal override void OnEnabled()
    {
        group?.Join(this);
        Show();
    }

    protected internal override void OnDisabled() => group?.Leave(this);

    public void SetGroup(ToggleGroup? value)
    {
        group?.Leave(this);
        group = value;
        if (Host.ActiveInTree) value?.Join(this);
    }

    private void Show()
    {
        if (mark.Exists()) mark.Active = isOn;
        if (offMark.Exists()) offMark.Active = !isOn;
        if (page.Exists()) page.Active = isOn;
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (Interactable) IsOn = !isOn;
    }
}

/// <summary>Keeps at most one of its toggles on.</summary>
[UiElement]
public sealed class ToggleGroup : Component
{
    public bool allowsNone;
    [State] private readonly List<Toggle> members = [];

    public IReadOnlyList<Toggle> Members => members;

    /// <summary>The one that is on, or null.</summary>
    public Toggle? Active => members.Find(t => t.IsOn);

    internal void Join(Toggle t)
    {
        if (!members.Contains(t)) members.Add(t);
        if (t.IsOn) Chosen(t);
    }

    internal void Leave(Toggle t) => members.Remove(t);

    internal bool IsLast(Toggle t) => t.Host.ActiveInTree && members.TrueForAll(m => m == t || !m.IsOn);

    internal void Chosen(Toggle chosen)
    {
        for (int i = 0; i < members.Count; i++)
            if (members[i] != chosen && members[i].IsOn) members[i].IsOn = false;
    }

    public void AllOff()
    {
        bool allowed = allowsNone;
        allowsNone = true;
        foreach (var t in members.ToArray()) t.IsOn = false;
        allowsNone = allowed;
    }
}
