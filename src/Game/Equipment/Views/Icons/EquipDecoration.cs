/*
 * Holds three small parts that work independently of each other. EquipDataItem shows a kind of
 * equipment and follows its notify mark from UpdateInfo until it is disabled or given other data.
 * EquipUpgradeEffect starts its particles at a chosen picture whenever it is enabled. RuneButton
 * spreads its stars along an arc.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>A kind of equipment to choose.</summary>
[UiElement]
public class EquipDataItem : Component, IPointerClick
{
    public Image imgIcon;
    public Text txtName;
    public SceneObject goSelect;
    public SceneObject? goRedPoint;
    [State] private EquipData? data;

    [State] public bool isSelected { get; private set; }

    protected override void OnDisabled() => Leave();

    /// <summary>
    /// Removing a handler that isn't attached changes nothing, so this may run before the first
    /// data and more than once.
    /// </summary>
    private void Leave()
    {
        if (data?.NotifyMark is { } mark) mark.OnChange -= ShowRedPoint;
    }

    public void UpdateInfo(EquipData data, int index)
    {
        // Must come before the field is replaced; otherwise the mark of the former kind would go
        // on switching this item's red dot.
        Leave();
        this.data = data;
        if (data.NotifyMark is { } mark) mark.OnChange += ShowRedPoint;
        imgIcon.ShowInFrame(data.Icon);
        txtName.Value = data.Name;
        isSelected = false;
    }

    public void OnClick() => Select();
    public void OnPointerClick(PointerEvent e) => OnClick();
    /// <summary>
    /// Marks this item alone; an item chosen earlier stays marked until its own SetUnSelect is
    /// called.
    /// </summary>
    public void Select() => Mark(true);
    public void SetUnSelect() => Mark(false);

    private void Mark(bool isOn)
    {
        isSelected = isOn;
        goSelect.Active = isOn;
    }

    public void ShowRedPoint(bool show) => goRedPoint.SetShown(show);
}

/// <summary>Sparks that run through the pictures of a sheet, beginning with one of them.</summary>
public class EquipUpgradeEffect : Component
{
    [Own] public Particles particles;
    public int Index;

    public void UpdateInfo(int index)
    {
        // Set before the object is switched on, because OnEnabled reads it to pick the first
        // picture.
        Index = index;
        Host.Active = true;
    }

    protected override void OnEnabled()
    {
        particles.changesPicture = true;
        particles.firstPicture = Index;
        // Above what it stands on.
        if (this.GetAbove<Canvas>() is { } canvas) UIEffect_LoadOnStart.Sort(Host, canvas, 1);
    }

    protected override void OnDisabled() => particles.changesPicture = false;
}

/// <summary>Stars along an arc, the same number to both sides of its middle.</summary>
[UiElement]
public class RuneButton : Component
{
    public SceneObject[] stars = [];
    public float radius = -39;

    /// <summary>Degrees between two stars.</summary>
    public float angle = 30;

    public void IniStars()
    {
        foreach (var star in stars) star.Active = false;
    }

    public void SetStarLayout(int starCount)
    {
        // Hides the stars of the last layout, so that going from 5 to 3 leaves none behind.
        IniStars();
        for (int i = 0; i < Math.Min(starCount, stars.Length); i++)
        {
            // The first star stands half the spread to one side and each next one a step further.
            // Three stars at 30 degrees stand at 30, 0 and -30, which a radius of -39 puts at
            // about (-19.5, -33.8), (0, -39) and (19.5, -33.8).
            var (sin, cos) = MathF.SinCos(((starCount - 1) * angle / 2 - angle * i) * MathF.PI / 180);
            stars[i].Active = true;
            stars[i].LocalPosition = new Vector3(sin * radius, cos * radius, 0);
        }
    }
}
