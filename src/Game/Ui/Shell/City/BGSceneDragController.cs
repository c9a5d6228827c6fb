namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>Lets a large picture be dragged a little beyond its edges and no further.</summary>
public class BGSceneDragController : Component
{
    public static BGSceneDragController? instance => Newest.Of<BGSceneDragController>();

    public ScrollView rectContent;

    /// <summary>How far beyond the edges, as shares of the way.</summary>
    public float verticalPlus, horizontalPlus;

    public static BGSceneDragController? Instance => instance.Exists() ? instance : null;

    protected override void OnStarted() => rectContent.change.Add(Hold);

    private void Hold(Vector2 place)
    {
        var held = Vector2.Clamp(place, new(-horizontalPlus, -verticalPlus), new(1 + horizontalPlus, 1 + verticalPlus));
        // Going back is a change too.
        if (Vector2.DistanceSquared(held, place) > 1e-8f) rectContent.Position = held;
    }

    public void SetBGRectPos(float posX, float posY) => rectContent.Position = new(posX, posY);
}
