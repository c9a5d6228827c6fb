namespace GameUI;

using Engine;

/// <summary>The pointer on the city: a drag scrolls, a fling lets it glide on, a tap enters a building.</summary>
public partial class BackGroundMovement
{
    private const float RayLength = 1000;
    private static readonly int CityMask = LayerNames.Mask("13_MenuBGScene");

    /// <summary>Distance in the city for one design pixel of the pointer.</summary>
    public float MoveRate = 1;

    /// <summary>Seconds in which the city follows: while it is held, and after it was let go.</summary>
    public float SmoothTime = 0.05f, InertiaTime = 0.3f;

    /// <summary>How far a fling carries, for its speed.</summary>
    public float Inertia = 10;

    /// <summary>Pixels that a press may wander sideways and still be a tap.</summary>
    public float MoveTolerance = 2;

    [State] private bool isMoving, isButtonDown;
    [State] private float startInputPos, lastInputPos, velocity, inertiaVelocity;
    private Ray tempRay;

    private void FollowPointer()
    {
        if (Input.IsPointerPressed && IsPressOnCity) StartMove();
        if (!isButtonDown) return;
        if (Input.IsPointerHeld) Move();
        else if (Input.IsPointerReleased) EndMove();
        else isButtonDown = isMoving = false;
    }

    private static bool IsPressOnCity
    {
        get
        {
            if (MainUICamera.instance is not { IsEnableTouchUI: true } main || main.IfTouchUI()) return false;
            var seen = main.UICamera!.ScreenToViewport(new(Input.Pointer, 0));
            return seen is { X: > 0 and < 1, Y: > 0 and < 1 };
        }
    }

    private static float PointerX => Math.Clamp(Input.Pointer.X, 0, Screen.Width);

    public void StartMove()
    {
        Position = currentPosition;
        isButtonDown = true;
        isMoving = false;
        startInputPos = lastInputPos = PointerX;
        velocity = inertiaVelocity = 0;
        // A tap means what lay under the finger when it came down.
        if (BgCamera.Exists()) tempRay = BgCamera.ScreenToRay(Input.Pointer);
    }

    public void Move()
    {
        float x = PointerX;
        if (MathF.Abs(x - startInputPos) > MoveTolerance) isMoving = true;
        float way = MoveRate * (x - lastInputPos) * (MainUICamera.instance!.UIWidth / Screen.Width);
        if (Clock.RealDelta > 0)
        {
            float speed = way / Clock.RealDelta;
            inertiaVelocity = inertiaVelocity == 0 ? speed : (inertiaVelocity + speed) / 2;
        }
        if (way == 0) return;
        lastInputPos = x;
        MoveByDistance(-way);
    }

    public void EndMove()
    {
        if (isMoving)
        {
            MoveByDistance(-inertiaVelocity * Inertia);
            isMoving = false;
        }
        else EntranceAt(tempRay)?.Enter();
        isButtonDown = false;
    }

    /// <summary>Signs are drawn over all buildings, so they come first.</summary>
    private BackGroundRayCast? EntranceAt(Ray ray) =>
        this.AllBelow<CitySign>().FirstOrDefault(sign => sign.IsHitBy(ray))?.GetAbove<BackGroundRayCast>()
        ?? (Physics.Raycast(ray, RayLength, CityMask, out var hit) ? hit.Object.Get<BackGroundRayCast>() : null);
}
