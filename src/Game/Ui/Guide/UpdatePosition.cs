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

    /// <summary>The camera of the world that the player sees: of the fight, or of the city, where there is no other.</summary>
    internal static Camera? WorldCamera => Camera.Main ?? BackGroundMovement.instance?.BgCamera;

    /// <summary>Where a point of the world is seen, as a point of the interface.</summary>
    public static Vector3 GetWorldToUI(Vector3 pos) => SeenBy(WorldCamera, pos);

    /// <summary>Where an element is seen, as a point of the interface: in its middle, wherever its pivot lies. The sign of a building is one, too.</summary>
    public static Vector3 PlaceInUi(SceneObject element) =>
        element.GetAbove<Canvas>()?.Camera is var camera && camera == MainUICamera.instance?.UICamera ? element.Middle() : SeenBy(camera, element.Middle());

    private static Vector3 SeenBy(Camera? world, Vector3 pos) =>
        world.Exists() && MainUICamera.instance?.UICamera is { } ui ? ui.ViewportToWorld(world.WorldToViewport(pos)) with { Z = 0 } : pos;

    protected override void OnFrame()
    {
        if (!targetTra.Exists()) return;
        var place = PlaceOf(targetTra);
        Host.Position = isWorld ? GetWorldToUI(place) : place;
    }

    private Vector3 PlaceOf(SceneObject target) => (target.Rect is not null ? PlaceInUi(target) : target.Position) + vecPlus;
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
        if (targetTra.Exists() && darkHole.Exists()) darkHole.SetByWorld(GameUI.UpdatePosition.PlaceInUi(targetTra), ve2);
    }
}
