namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>Keeps an element on something that moves, in the interface or in the world.</summary>
public class UpdatePosition : Component
{
    public Vector3 vecPlus;
    [State] private SceneObject? targetTra;
    [State] private bool isWorld;

    public SceneObject? TargetTra
    {
        set
        {
            targetTra = value;
            if (!value.Exists()) return;
            isWorld = false;
            Host.Position = PlaceOf(value);
        }
    }

    public void isWorldSpace(bool isWorld) => this.isWorld = isWorld;

    /// <summary>Where a point of the world is seen, as a point of the interface.</summary>
    public static Vector3 GetWorldToUI(Vector3 pos)
    {
        if (Camera.Main is not { } world || MainUICamera.instance?.UICamera is not { } ui) return pos;
        var seen = ui.ViewportToWorld(world.WorldToViewport(pos));
        return seen with { Z = 0 };
    }

    protected override void OnFrame()
    {
        if (!targetTra.Exists()) return;
        var place = PlaceOf(targetTra);
        Host.Position = isWorld ? GetWorldToUI(place) : place;
    }

    /// <summary>An element of the interface is pointed at in its middle, wherever its pivot lies.</summary>
    private Vector3 PlaceOf(SceneObject target) => (target.Rect is not null ? target.Middle() : target.Position) + vecPlus;
}

/// <summary>Keeps the hole of a mask on something that moves.</summary>
public class UpdateDarkHolePosition : Component
{
    [Own] public NorPlugin.QuadMask darkHole;

    /// <summary>Width and height of the hole in pixels of the screen.</summary>
    public Vector2 ve2;
    [State] private SceneObject? targetTra;

    public void UpdatePosition(SceneObject tra, Vector2 ve2)
    {
        targetTra = tra;
        this.ve2 = ve2;
        OnFrame();
    }

    protected override void OnFrame()
    {
        if (targetTra.Exists() && darkHole.Exists()) darkHole.SetByWorld(targetTra.Middle(), ve2);
    }
}
