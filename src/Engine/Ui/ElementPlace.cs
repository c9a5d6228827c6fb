namespace Engine;

using System.Numerics;

public static class ElementPlace
{
    /// <summary>Where the middle of an element lies, whatever its pivot.</summary>
    public static Vector3 Middle(this SceneObject element) => element.PointToWorld(new((element.Rect!.Min + element.Rect.Max) / 2, 0));
}
