namespace NorPlugin.Focus;

using System.Numerics;
using Engine;
using GameUI;

/// <summary>A building of the main city. The city scrolls to it, and a click enters it.</summary>
public class Focus3DItem : FocusItem
{
    public Camera? cam;
    [State] private BackGroundMovement? bgMove;
    [State] private BackGroundRayCast? entrance3D;

    /// <summary>The city comes back a moment after the main screen, which must be able to take the focus again.</summary>
    private protected override bool HoldsFocus => false;

    protected override void OnCreated()
    {
        base.OnCreated();
        bgMove = this.GetAbove<BackGroundMovement>();
        entrance3D = this.Get<BackGroundRayCast>();
    }

    /// <summary>Buildings are there only while the main screen lies open over them.</summary>
    public override bool IsActive
    {
        get => base.IsActive && GameUI.UI.Dialog is { CurrentMenu: UIType.Dialog_MainMenu_Main, CurrentDialog: UIType.None };
        set => base.IsActive = value;
    }

    public override Vector3 GetFocusPos(bool ignorePos) => OnInterface(Host.Position);

    /// <summary>The corners of its sign.</summary>
    internal override bool GetMarkedCorners(Span<Vector3> corners)
    {
        if (Host.Parent?.AllBelow<Image>().FirstOrDefault()?.Host.Rect is not { } sign) return false;
        sign.GetCorners(corners);
        foreach (ref var corner in corners) corner = OnInterface(corner);
        return true;
    }

    /// <summary>Where a point of the city is seen, on the plane of the interface.</summary>
    private Vector3 OnInterface(Vector3 point)
    {
        if ((cam.Exists() ? cam : bgMove?.BgCamera) is not { } city || MainUICamera.instance?.UICamera is not { } ui) return point;
        return ui.ScreenToWorld(city.WorldToScreen(point)) with { Z = 0 };
    }

    /// <summary>About that of its sign.</summary>
    private protected override Vector2 Half => new(0.17f, 0.06f);

    public override void OnFocused()
    {
        if (FocusManager.Ins.ClickEnable) OnGetFocus?.Invoke();
        if (entrance3D.Exists()) bgMove?.SetPositionByTarget(Host, instant: false);
    }

    public override void DoPointerClick()
    {
        // Where a screen offers nothing else the focus may lie on a building behind it.
        if (IsShowEffect && FocusManager.Ins.ClickEnable && entrance3D.Exists() && IsActive) entrance3D.Enter();
        HoldFirst();
    }
}
