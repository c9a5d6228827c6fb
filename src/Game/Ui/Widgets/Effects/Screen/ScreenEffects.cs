using System.Collections;
using System.Numerics;
using Engine;

/// <summary>A line at the edge of a picture that doesn't fill the screen.</summary>
public class ScreenBlackLine : Component
{
    public Camera camera;
    public SceneObject line;

    /// <summary>1 for the upper side, -1 for the lower one.</summary>
    public int pos = 1;

    protected override void OnStarted()
    {
        if (camera.viewport.Y != 0) line.LocalPosition = line.LocalPosition with { Y = (camera.viewport.Y * -2 + 1.12f) * pos };
    }
}

/// <summary>A panel at the side that a toggle lets in and out.</summary>
[UiElement]
public class ShrinkWindow : Component
{
    public SceneObject Context;

    /// <summary>Takes the taps beside the panel.</summary>
    public SceneObject Shiled;

    /// <summary>Where the panel stands when it is in.</summary>
    public float moveX = -780;
    public float moveTime = 0.2f;
    public Toggle showButton;

    [State] private bool isShow;
    [State] private float tempSpeed, toPosX;

    /// <summary>For a button.</summary>
    public void CloseWindow() => showButton.IsOn = false;

    protected override void OnFrame()
    {
        if (showButton.IsOn != isShow)
        {
            isShow = showButton.IsOn;
            Shiled.Active = isShow;
            toPosX = isShow ? moveX : 0;
        }
        var place = Context.LocalPosition;
        if (place.X != toPosX) Context.LocalPosition = place with { X = Smoothing.Damp(place.X, toPosX, ref tempSpeed, moveTime, Clock.Delta) };
    }
}

/// <summary>Shakes an element when it appears.</summary>
[UiElement]
public class UIShakeEffect : Component
{
    public SceneObject? shakeItem;
    public float shakeDuration = 1, shakeMagnitude = 2;

    protected override void OnEnabled() => this.StartRoutine(Shake());

    private IEnumerator Shake()
    {
        // The caller may name the element right after he has shown this.
        if (!shakeItem.Exists()) yield return null;
        if (shakeItem?.Rect is not { } rect) yield break;
        var origin = rect.AnchoredPosition;
        for (float elapsed = 0; elapsed < shakeDuration; elapsed += Clock.Delta)
        {
            rect.AnchoredPosition = origin + new Vector2(Whim.Range(-1, 1), Whim.Range(-1, 1)) * shakeMagnitude;
            yield return null;
        }
        rect.AnchoredPosition = origin;
    }
}

/// <summary>Lets an element wander about its place.</summary>
[UiElement]
public class UIRandomMove : Component
{
    /// <summary>How far, when it counts as arrived, and how fast.</summary>
    public float Radius = 10, offset = 0.1f, Speed = 1;

    [State] private Vector3 originPos, startPos, destination;
    [State] private float distance, Timer;

    protected override void OnStarted() => originPos = startPos = destination = Host.LocalPosition;

    protected override void OnFrame()
    {
        if (Vector3.Distance(Host.LocalPosition, destination) < offset)
        {
            startPos = Host.LocalPosition;
            var (sin, cos) = MathF.SinCos(Whim.Range(0, 360) * MathF.PI / 180);
            destination = originPos + new Vector3(sin, cos, 0) * Radius;
            distance = Vector3.Distance(startPos, destination);
            Timer = 0;
            return;
        }
        Timer += Clock.Delta;
        Host.LocalPosition = Smoothing.Blend(startPos, destination, Timer * Speed / distance);
    }
}
