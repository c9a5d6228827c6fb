/*
 * Each late frame a tab compares its own type and its inner menus with the current menu and sets
 * isSelected accordingly. A change runs SetGoActive, which picks the target scale, swaps the lit
 * and unlit objects and, on selection, deselects the other tabs. The tabs find each other through
 * a static list that creation and destruction keep up to date.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>A tab of the bottom bar. The one whose menu is up is larger and lit.</summary>
public class MainButton : Component, IPointerClick
{
    private static List<MainButton>? mainButtonList;

    public UIType type = UIType.Dialog_MainMenu_Main;

    /// <summary>Menus further in, during which the tab stays lit.</summary>
    public UIType[] inner = [];
    public Vector3 iScale = new(1.2f);
    public float smoothTime = 0.1f;
    public SceneObject[] goActive = [], goDisactive = [];
    public Image? sprButton;

    [State] private Vector3 scale = Vector3.One, scaleSpeed;
    [State] private bool iValue;

    public static IReadOnlyList<MainButton> All => mainButtonList ??= [];

    public bool isSelected
    {
        get => iValue;
        set
        {
            // This runs every frame, so only a real change may go on to toggle objects.
            if (iValue == value) return;
            iValue = value;
            SetGoActive(value);
        }
    }

    protected override void OnCreated()
    {
        (mainButtonList ??= []).Add(this);
        if (!sprButton.Exists()) sprButton = this.Get<Image>();
    }

    protected override void OnDestroyed() => mainButtonList?.Remove(this);

    protected override void OnEnabled() => SetButtonActive();

    public void SetButtonActive()
    {
        if (sprButton.Exists()) sprButton.Color = Color.White;
        // Goes round the setter, which would ignore an unchanged value, to bring scale target and
        // objects in line with the stored state.
        SetGoActive(iValue);
    }

    protected override void OnLateFrame() => CheckScale(type);

    public void CheckScale(UIType type)
    {
        // The speed is carried from frame to frame by the damping, so it has to live in a field.
        if (Host.LocalScale != scale) Host.LocalScale = Smoothing.Damp(Host.LocalScale, scale, ref scaleSpeed, smoothTime, Clock.Delta);
        isSelected = type == UI.Dialog.CurrentMenu || Array.IndexOf(inner, UI.Dialog.CurrentMenu) >= 0;
    }

    public void SetGoActive(bool selected)
    {
        scale = selected ? iScale : Vector3.One;
        // Deselecting another tab comes back here with false and skips this loop, so the recursion
        // ends after one step.
        if (selected)
            foreach (var other in mainButtonList!)
                if (other != this) other.isSelected = false;
        foreach (var o in goActive) o.Active = selected;
        foreach (var o in goDisactive) o.Active = !selected;
    }

    /// <summary>Opens nothing by itself; the next frame selects the tab of the menu that is up.</summary>
    public void OnPointerClick(PointerEvent e)
    {
        // A function that is missing doesn't match the pattern, so only one that exists and is
        // locked blocks the tab.
        if (type == UIType.Menu_Adventure && Client.Campaign.GetFunc() is { Unlocked: false } func) TextTip.Show(func.Description);
        else if (type == UIType.None) TextTip.Show("该功能尚未开启");
        else isSelected = true;
    }
}
