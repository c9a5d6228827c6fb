using System.Numerics;
using Engine;

/// <summary>Goes with the marching group, or to a place that a script names. It can't share its object with an enabled <see cref="BrsCamera"/>.</summary>
public class GameModeCampaignCamera : Singleton<GameModeCampaignCamera>
{
    /// <summary>Metres a second for a step factor of 1.</summary>
    private const float Pace = 50;

    public Vector3 OffsetPos, CameraAngle;

    [State] private SceneObject? heroGroup;

    /// <summary>Where it goes instead of following.</summary>
    [State] private Vector3? worldPosition;

    /// <summary>Further from the group than this, it catches up twice as fast.</summary>
    [State] private float limitDistance;
    [State] private float maxDelta = 0.5f;

    protected override void OnStarted()
    {
        if (HeroGroup.instance.Exists()) SetTarget(HeroGroup.instance, false);
        limitDistance = 1.5f * OffsetPos.Length();
    }

    public void SetTarget(HeroGroup target, bool islerp)
    {
        heroGroup = target.Host;
        if (!islerp) Host.Position = heroGroup.Position + OffsetPos;
    }

    public void EnableFollowGroup() => worldPosition = null;

    public void SmoothMoveToWorldPosition(Vector3 pos, float maxDelta)
    {
        worldPosition = pos;
        this.maxDelta = maxDelta;
    }

    /// <summary>Looks at the group from the front.</summary>
    public void ReverseCamera()
    {
        OffsetPos = new(-15, 29, 1);
        CameraAngle = new(50, 144, 0);
        if (heroGroup.Exists()) Host.Position = heroGroup.Position + OffsetPos;
    }

    protected override void OnLateFrame()
    {
        float step = maxDelta * Pace * Clock.Delta;
        if (worldPosition is { } place) Host.Position = Smoothing.Towards(Host.Position, place, step);
        else if (heroGroup.Exists())
        {
            if (Vector3.Distance(Host.Position, heroGroup.Position) > limitDistance) step *= 2;
            Host.Position = Smoothing.Towards(Host.Position, heroGroup.Position + OffsetPos, step);
            Host.Angles = CameraAngle;
        }
    }
}
