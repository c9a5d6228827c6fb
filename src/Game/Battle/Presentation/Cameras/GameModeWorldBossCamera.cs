using System.Numerics;
using Engine;

/// <summary>Circles the middle of the boss's room as the player drags. Without a middle it stays where it is.</summary>
public class GameModeWorldBossCamera : Singleton<GameModeWorldBossCamera>
{
    [Own] public Camera cameraThis;
    public Color BackColor = Color.Black;

    /// <summary>Unturned, the camera stands in front of it.</summary>
    public SceneObject? target;
    public float Radius = 10;

    /// <summary>Degrees to either side and upwards, and for each pixel of a drag.</summary>
    public float XAngleLimit = 30, YAngleLimit = 60, XMoveFactor = 0.1f, YMoveFactor = 0.1f;
    public bool canDrag = true;

    /// <summary>Yaw and pitch; a negative pitch looks from above.</summary>
    public Vector2 nowAngle;

    [State] private Vector2 lastAngle, recordStartPositon;
    [State] private bool isTouch;

    public void SetTarget(SceneObject target)
    {
        this.target = target;
        if (IsEnabled) Place(nowAngle);
    }

    protected override void OnEnabled()
    {
        cameraThis.background = BackColor;
        Place(nowAngle);
    }

    protected override void OnStarted() => cameraThis.IsEnabled = true;

    protected override void OnFrame()
    {
        // A drag that begins on a button belongs to it: that is how skills are aimed.
        if (Input.IsPointerPressed)
        {
            isTouch = !UiInput.IsOverUi(Input.Pointer);
            recordStartPositon = Input.Pointer;
            lastAngle = nowAngle;
        }
        isTouch &= canDrag && Input.IsPointerHeld;
        if (isTouch) Place(lastAngle + (Input.Pointer - recordStartPositon) * new Vector2(XMoveFactor, YMoveFactor));
    }

    private void Place(Vector2 angle)
    {
        nowAngle = Vector2.Clamp(angle, new(-XAngleLimit, -YAngleLimit), new(XAngleLimit, 0));
        if (!target.Exists()) return;
        var turn = target.Rotation * Angles3.ToRotation(new(nowAngle.Y, 0, 0)) * Angles3.ToRotation(new(0, nowAngle.X, 0));
        Host.Position = target.Position + Vector3.Transform(Vector3.UnitZ, turn) * Radius;
        Host.LookAt(target.Position);
    }
}
