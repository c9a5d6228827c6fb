using System.Numerics;
using Engine;
using GameClient;
using GameUI;

/// <summary>Shows a hero and turns the view of the first choice's stage around him, wherever the player drags.</summary>
public class CameraRotate : HeroViewer
{
    private const float Speed = 10;

    /// <summary>Degrees to either side of the middle: up and down, then left and right.</summary>
    public Vector2 Limit = new(20, 60);

    /// <summary>What is left of a drag at an angle, when it leads further away from the middle.</summary>
    public Curve DampX = new(new CurveKey(0, 1)), DampY = new(new CurveKey(0, 1));

    [State] private bool press;
    [State] private Vector2 lastPos;

    public void ShowSingleHero(HeroData data) => ShowSingleHero(data.Data);

    protected override void OnFrame()
    {
        if (Input.IsPointerPressed)
        {
            press = true;
            lastPos = Input.Pointer;
        }
        if (!Input.IsPointerHeld) press = false;
        else if (press && ChooseHeroCamera.instance?.Focus is { } focus) Turn(focus);
    }

    private void Turn(SceneObject focus)
    {
        var way = Input.Pointer - lastPos;
        lastPos = Input.Pointer;
        var angles = focus.Angles;
        float pitch = AngleNormal180(angles.X), yaw = AngleNormal180(angles.Y);
        if (way.X * yaw > 0) way.X *= DampX.At(yaw);
        if (way.Y * pitch < 0) way.Y *= DampY.At(pitch);
        float share = Speed * Clock.Delta;
        pitch = Math.Clamp(Smoothing.BlendAngle(pitch, pitch - way.Y, share), -Limit.X, Limit.X);
        yaw = Math.Clamp(Smoothing.BlendAngle(yaw, yaw + way.X, share), -Limit.Y, Limit.Y);
        focus.Angles = new(pitch, yaw, angles.Z);
    }

    /// <summary>The same angle from -180 to 180.</summary>
    public static float AngleNormal180(float n)
    {
        float rest = n % 360;
        return rest > 180 ? rest - 360 : rest < -180 ? rest + 360 : rest;
    }
}
