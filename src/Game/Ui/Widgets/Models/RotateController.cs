using System.Numerics;
using Engine;

/// <summary>
/// Turns a ring of things by drags, swipes and arrows, and lets it come to rest with one of them in front. Screens call it from
/// their events.
/// </summary>
public class RotateController : Component
{
    private const float SwipePixels = 10, Near = 0.1f;

    /// <summary>What turns and carries the ring.</summary>
    public SceneObject center;

    /// <summary>Degrees for each pixel of a drag.</summary>
    public float adjust = 1;

    /// <summary>Seconds: a press that lasted longer is no swipe.</summary>
    public float maxTime = 0.5f;

    /// <summary>Smoothing time of the way to the front.</summary>
    public float duration = 0.1f;

    [State] private RotateItem? front;
    [State] private double lastTime;
    [State] private float lastX, checkSpeed;

    /// <summary>The ring is on its way; by a step, which no press disturbs.</summary>
    [State] private bool doCheck, doNext;

    public RotateItem? Front
    {
        get => front = front.IfExists() ?? GetFrontItem(0);
        set
        {
            if (front.Exists() && front != value) front.SetFront(false);
            value?.SetFront(true);
            front = value;
            doCheck = true;
        }
    }

    /// <summary>The items from the front one on, round the ring.</summary>
    public List<RotateItem> GetSortList()
    {
        var sorted = new List<RotateItem>();
        // Links that don't close would lead round for ever.
        for (var item = RotateItem.rList.MaxBy(static i => i.posZ); item is not null && !sorted.Contains(item); item = item.nextItem) sorted.Add(item);
        return sorted;
    }

    public RotateItem? GetFrontItem(int index) => GetSortList() is var list && index < list.Count ? list[index] : null;

    /// <summary>A drag of the pointer.</summary>
    public void OnMove(float x, float y, float z) => Turn(center.LocalAngles.Y - adjust * x);

    private void Turn(float yaw) => center.LocalAngles = center.LocalAngles with { Y = yaw };

    public void OnButton(bool isButtonDown)
    {
        if (doNext) return;
        if (isButtonDown)
        {
            lastTime = Clock.GameTime;
            lastX = Input.Pointer.X;
            doCheck = false;
            return;
        }
        float way = Input.Pointer.X - lastX;
        if (MathF.Abs(way) > SwipePixels && Clock.GameTime - lastTime < maxTime) ShowNextOne(right: way < 0);
        else if (GetFrontItem(0) is { } nearest) Front = nearest;
    }

    /// <summary>For an arrow.</summary>
    public void ShowNext(bool right)
    {
        doNext = true;
        ShowNextOne(right);
    }

    public void ShowNextOne(bool right)
    {
        var ring = GetSortList();
        if (ring.Count < 2)
        {
            doNext = false;
            return;
        }
        Front = ring.Count == 2 || ring[1].Host.Position.X > 0 == right ? ring[1] : ring[2];
        PassOffsets(ring, right);
    }

    private static void PassOffsets(List<RotateItem> ring, bool right)
    {
        var old = ring.ConvertAll(static item => item.OffsetPos);
        for (int i = 0; i < ring.Count; i++) ring[(i + (right ? 1 : ring.Count - 1)) % ring.Count].OffsetPos = old[i];
    }

    public void ShowItem(RotateItem item) => Front = item;

    public void ShowItemImmediately(RotateItem item)
    {
        Front = item;
        center.LocalAngles = item.frontRot;
        if (!item.IsInit) item.onInit += () => center.LocalAngles = item.frontRot;
    }

    protected override void OnLateFrame() => CheckFrontPos();

    public void CheckFrontPos()
    {
        if (!doCheck && !doNext || Front is not { } item) return;
        float yaw = center.LocalAngles.Y, target = item.frontRot.Y;
        if (MathF.Abs(Smoothing.Turn(yaw, target)) < Near)
        {
            center.LocalAngles = item.frontRot;
            doNext = doCheck = false;
        }
        else Turn(Smoothing.DampAngle(yaw, target, ref checkSpeed, duration, Clock.Delta));
    }
}
