/*
 * Sets single coordinates, angles, scales and anchors of scene objects and UI rectangles, and
 * works out where an object lies on the screen. A setter reads the whole vector, replaces one
 * component and writes the vector back, so the other two stay as they were. The screen methods
 * build on each other: ScreenPosRate divides the pixels of ScreenPos by the screen's size, and
 * both need a main camera.
 */
using System.Numerics;
using Engine;

/// <summary>Single coordinates and angles of an object's place.</summary>
public static class TransformExtensionMethods
{
    /// <summary>
    /// Position is a property that hands out a struct, so its X can't be assigned in place; the
    /// changed copy has to be written back whole.
    /// </summary>
    public static void SetPositionX(this SceneObject o, float v) => o.Position = o.Position with { X = v };
    public static void SetPositionY(this SceneObject o, float v) => o.Position = o.Position with { Y = v };
    public static void SetPositionZ(this SceneObject o, float v) => o.Position = o.Position with { Z = v };
    public static void SetLocalPositionX(this SceneObject o, float v) => o.LocalPosition = o.LocalPosition with { X = v };
    public static void SetLocalPositionY(this SceneObject o, float v) => o.LocalPosition = o.LocalPosition with { Y = v };
    public static void SetLocalPositionZ(this SceneObject o, float v) => o.LocalPosition = o.LocalPosition with { Z = v };
    public static void SetEulerAngleX(this SceneObject o, float v) => o.Angles = o.Angles with { X = v };
    public static void SetEulerAngleY(this SceneObject o, float v) => o.Angles = o.Angles with { Y = v };
    public static void SetEulerAngleZ(this SceneObject o, float v) => o.Angles = o.Angles with { Z = v };
    public static void SetLocalEulerAngleX(this SceneObject o, float v) => o.LocalAngles = o.LocalAngles with { X = v };
    public static void SetLocalEulerAngleY(this SceneObject o, float v) => o.LocalAngles = o.LocalAngles with { Y = v };
    public static void SetLocalEulerAngleZ(this SceneObject o, float v) => o.LocalAngles = o.LocalAngles with { Z = v };
    /// <summary>
    /// One number fills X, Y and Z, so any earlier uneven scale is lost.
    /// </summary>
    public static void SetUniformLocalScale(this SceneObject o, float uniformScale) => o.LocalScale = new(uniformScale);

    /// <summary>The object's place, so much higher.</summary>
    public static Vector3 HigherPosition(this SceneObject o, float h) => o.Position + h * Vector3.UnitY;

    /// <summary>Where the main camera sees the object, in pixels.</summary>
    public static Vector2 ScreenPos(this SceneObject o)
    {
        // Without a main camera this throws instead of returning a position that looks valid.
        var point = (Camera.Main ?? throw new InvalidOperationException("There is no main camera.")).WorldToScreen(o.Position);
        return new(point.X, point.Y);
    }

    /// <summary>The same from 0 to 1.</summary>
    public static Vector2 ScreenPosRate(this SceneObject o) => o.ScreenPos() / Screen.Size;

    /// <summary>Gives the object the scale that cancels those of everything above it.</summary>
    public static Vector3 CounteractLocalScale(this SceneObject o)
    {
        // With a parent scaled 2 and a grandparent scaled 4 this gives 1 / 2 / 4 = 0.125, and
        // 0.125 * 2 * 4 is 1 again. The object's own former scale isn't read, just replaced.
        var scale = Vector3.One;
        for (var above = o.Parent; above is not null; above = above.Parent) scale /= above.LocalScale;
        return o.LocalScale = scale;
    }

    /// <summary>The first shown object of that name, itself first, then depth first.</summary>
    public static SceneObject? FindInAllChild(this SceneObject o, string name)
    {
        // A hidden object ends the search for its whole branch, so its children aren't visited.
        if (!o.ActiveInTree) return null;
        if (o.Name == name) return o;
        foreach (var child in o.Children)
            if (child.FindInAllChild(name) is { } found) return found;
        return null;
    }

    /// <summary>
    /// Both anchors fall on one point and the pivot stays, while the overload with a single Vector2
    /// moves the pivot there too.
    /// </summary>
    public static void SetRectAnchors(this UiRect rect, float x, float y) => rect.AnchorMin = rect.AnchorMax = new(x, y);
    public static void SetRectAnchors(this UiRect rect, Vector2 anchor) => rect.SetRectAnchors(anchor, anchor, anchor);

    public static void SetRectAnchors(this UiRect rect, Vector2 min, Vector2 max, Vector2 pivot)
    {
        rect.AnchorMin = min;
        rect.AnchorMax = max;
        rect.Pivot = pivot;
    }
}
