/*
 * Turns the hero by a horizontal drag. A pointer press records the starting angles and X, and
 * while HeroViewer keeps isPress set, each frame eases the anchors of the choosing scene and of
 * the stage towards the yaw that the distance gives.
 */
using System.Numerics;
using Engine;
using GameUI;

/// <summary>Shows a hero inside a screen and turns him when he is dragged.</summary>
public class CharacterRotate : HeroViewer
{
    private const float DegreesPerPixel = 0.5f, SmoothTime = 0.1f;

    [State] private Vector3 iniRotation;
    [State] private float iniRotateX, currentSpeed;

    protected override void OnFrame()
    {
        var (choice, stage) = (ChooseHeroCamera.instance?.posHero, CharacterShow.Instance?.characterPos);
        if (Input.IsPointerPressed)
        {
            iniRotation = (stage ?? choice)?.LocalAngles ?? Vector3.Zero;
            iniRotateX = Input.Pointer.X;
        }
        if (!isPress) return;
        // Dragging 100 pixels to the right lowers the yaw by 50 degrees.
        float yaw = iniRotation.Y + (iniRotateX - Input.Pointer.X) * DegreesPerPixel;
        Turn(choice, yaw);
        Turn(stage, yaw);
    }

    private void Turn(SceneObject? anchor, float yaw)
    {
        if (anchor.Exists())
            anchor.LocalAngles = iniRotation with { Y = Smoothing.DampAngle(anchor.LocalAngles.Y, yaw, ref currentSpeed, SmoothTime, Clock.RealDelta) };
    }
}
