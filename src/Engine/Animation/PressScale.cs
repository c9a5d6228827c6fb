namespace Engine;

using System.Numerics;

/// <summary>Makes an element shrink a little while it is held and grow a little under a resting pointer.</summary>
[UiElement]
public class PressScale : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit
{
    public float pressed = 0.94f;
    public float hovered = 1.02f;
    public float duration = 0.08f;

    [State] private Vector3 normal;
    [State] private float shown = 1;
    [State] private bool isPressed, isHovered;

    public void OnPointerDown(PointerEvent e) => isPressed = true;
    public void OnPointerUp(PointerEvent e) => isPressed = false;
    public void OnPointerEnter(PointerEvent e) => isHovered = true;
    public void OnPointerExit(PointerEvent e) => isHovered = false;

    protected internal override void OnFrame()
    {
        float wanted = isPressed ? pressed : isHovered ? hovered : 1;
        if (shown == wanted) return;
        // At rest the scale belongs to others, who may have changed it since.
        if (shown == 1) normal = Host.LocalScale;
        shown = Smoothing.Towards(shown, wanted, Clock.RealDelta * 0.06f / MathF.Max(duration, 0.001f));
        Host.LocalScale = shown == 1 ? normal : normal * shown;
    }

    protected internal override void OnDisabled()
    {
        if (shown != 1) Host.LocalScale = normal;
        shown = 1;
        isPressed = isHovered = false;
    }
}
