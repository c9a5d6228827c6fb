namespace Engine;

using System.Numerics;

/// <summary>One press of the pointer, from down to up, or the pointer passing by.</summary>
public sealed class PointerEvent
{
    /// <summary>Pixels from the lower left.</summary>
    public Vector2 Position { get; internal set; }
    public Vector2 PressPosition { get; internal set; }
    public Vector2 Delta { get; internal set; }
    /// <summary>The topmost element under the pointer, or null.</summary>
    public SceneObject? Hit { get; internal set; }
    /// <summary>The element that took the press.</summary>
    public SceneObject? Pressed { get; internal set; }
    public SceneObject? Dragged { get; internal set; }
    /// <summary>The camera that showed the pressed element.</summary>
    public Camera? Camera { get; internal set; }
    public bool IsDragging { get; internal set; }
    public Vector2 Wheel { get; internal set; }

    /// <summary>Where the pointer is in the space of an element, or null when no camera shows it.</summary>
    public Vector2? PointOn(SceneObject element)
    {
        if (Camera is null) return null;
        var p = element.PointToLocal(Camera.ScreenToUi(Position));
        return new(p.X, p.Y);
    }
}

public interface IPointerDown { void OnPointerDown(PointerEvent e); }
/// <summary>Goes to the pressed element wherever the pointer is lifted, and before the click.</summary>
public interface IPointerUp { void OnPointerUp(PointerEvent e); }
/// <summary>Press and release on one element, without a drag between.</summary>
public interface IPointerClick { void OnPointerClick(PointerEvent e); }
public interface IPointerEnter { void OnPointerEnter(PointerEvent e); }
public interface IPointerExit { void OnPointerExit(PointerEvent e); }
public interface IDragBegin { void OnDragBegin(PointerEvent e); }
public interface IDrag { void OnDrag(PointerEvent e); }
public interface IDragEnd { void OnDragEnd(PointerEvent e); }
public interface IDrop { void OnDrop(PointerEvent e); }
public interface IWheel { void OnWheel(PointerEvent e); }
/// <summary>The element that typed text and keys go to.</summary>
public interface ISelectable { void OnSelected(); void OnDeselected(); }

/// <summary>A handler that at times lets everything pass to those above it.</summary>
public interface ISometimesDeaf { bool IsDeaf { get; } }
