using System.Numerics;
using Engine;

/// <summary>Lets an element take the pointer only inside a polygon.</summary>
[UiElement]
public class PolygonButton : Component, IHitFilter
{
    /// <summary>Corners in the element's own space. Without any the whole element counts.</summary>
    public List<Vector2> vertices = [];

    public bool IsHit(Vector2 screenPoint, Camera? camera)
    {
        if (vertices.Count == 0 || camera is null) return true;
        var at = Host.PointToLocal(camera.ScreenToUi(screenPoint));
        return ImageUtil.Contains(new(at.X, at.Y), vertices);
    }
}
