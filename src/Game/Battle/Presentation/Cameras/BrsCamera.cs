using System.Numerics;
using Engine;
using GameClient;

/// <summary>The camera that follows the team from above and behind, and lets it be seen through scenery that is in the way.</summary>
public class BrsCamera : Component, IContactEnter, IContactExit
{
    private const string Opacity = "_AlphaValue";

    /// <summary>Ask <c>Exists()</c> outside of a fight.</summary>
    public static BrsCamera Instance => Newest.Of<BrsCamera>()!;

    [Own] public Camera Cam;
    [Own] public BoxVolume boxcTirgger;
    [Own] public FightFraming? framing;

    /// <summary>Stands rigidly behind the target.</summary>
    public bool InEditMode;

    /// <summary>Follows the target alone and turns slowly, for staged scenes.</summary>
    public bool IsGuide;

    /// <summary>Above and behind the point that it follows.</summary>
    public float Height, Distance = 10, DistanceOnTV = 6;

    /// <summary>Moves that point back along the heading.</summary>
    public float FollowOffset;
    public float Forward = 1;

    /// <summary>Its angles; the yaw is the heading, too.</summary>
    public Vector3 RotOffset;
    public float PositionDamping = 3, RotationDamping = 0.5f;

    /// <summary>Nearer to its goal than this, it stands on it.</summary>
    public float MinFallowDis = 1;
    public float CullingBuildingAlpha = 0.3f;

    [State] public CharacterCom? TargetCharacter;
    [State] public SceneObject? Target;
    [State] public bool isFight;
    [State] public float CurrentAngleY;
    [State] private Vector3 lag, pulled;

    protected override void OnCreated()
    {
        Host.SetLocalEulerAngleZ(0);
        if (Client.Config.IsTVMode) Distance = DistanceOnTV;
    }

    public void SetTarget(CharacterCom targetCharacter, bool lerp)
    {
        TargetCharacter = targetCharacter;
        Target = targetCharacter.Host;
        int way = (int)MathF.Sqrt(Distance * Distance + Height * Height);
        boxcTirgger.size = new(1, 1, way / 2);
        boxcTirgger.centre = new(0, 0, way / 4);
        // Switched off, it has left the camera to a mode's own.
        if (lerp || !IsEnabled) return;
        Host.Position = Behind(Target.Position, RotOffset.Y, Target.Position.Y + Height) + pulled;
        lag = Vector3.Zero;
    }

    public void SetAngleY(float y, bool lerp)
    {
        RotOffset.Y = y;
        if (!lerp) Host.SetEulerAngleY(y);
        CurrentAngleY = Host.Angles.Y;
    }

    protected override void OnLateFrame()
    {
        if (!Target.Exists()) return;
        Host.Position -= pulled;
        if (InEditMode) FallowInEdit(Target);
        else if (TargetCharacter.Exists() && TargetCharacter.characterHealth.isAlive)
        {
            if (IsGuide) GuideUpdate(Target);
            else FollowTeam(Target);
        }
        pulled = framing?.Pullback ?? default;
        Host.Position += pulled;
    }

    private void FallowInEdit(SceneObject target)
    {
        Host.Position = Behind(target.Position, RotOffset.Y, target.Position.Y + Height);
        Host.Angles = RotOffset;
    }

    private void GuideUpdate(SceneObject target)
    {
        float height = Smoothing.Blend(Host.Position.Y, CountOffsetPos(target).Y + Height, PositionDamping * Clock.Delta);
        float turn = MathF.Min(1, RotationDamping * Clock.Delta);
        CurrentAngleY = Smoothing.BlendAngle(CurrentAngleY, RotOffset.Y, turn);
        Host.Position = Behind(target.Position, CurrentAngleY, height);
        Host.Rotation = Quaternion.Slerp(Host.Rotation, Angles3.ToRotation(RotOffset), turn);
    }

    private void FollowTeam(SceneObject target)
    {
        CurrentAngleY = RotOffset.Y;
        bool wasFight = isFight;
        if (CaluTeamPos() is not { } centre) return;
        var goal = Behind(centre, RotOffset.Y, CountOffsetPos(target).Y + Height);
        // On the march it goes rigidly with the team; what it was behind when the fight ended, it makes up gradually.
        if (isFight || wasFight) lag = Host.Position - goal;
        lag = lag.Length() > MinFallowDis ? Smoothing.Blend(lag, Vector3.Zero, PositionDamping * Clock.Delta) : Vector3.Zero;
        Host.Position = goal + lag;
        Host.Angles = RotOffset;
    }

    /// <summary>The middle of the living heroes and of those they attack; null when none lives.</summary>
    private Vector3? CaluTeamPos()
    {
        var sum = Vector3.Zero;
        int count = 0;
        isFight = false;
        foreach (var hero in Hero.HeroList)
        {
            if (!hero.Exists() || !hero.characterHealth.isAlive) continue;
            sum += CountOffsetPos(hero.Host);
            count++;
            var foe = hero.characterAttack.attackTarget;
            if (!foe.Exists()) continue;
            isFight = true;
            sum += CountOffsetPos(foe.Host);
            count++;
        }
        return count > 0 ? sum / count : null;
    }

    private Vector3 CountOffsetPos(SceneObject o) => o.LocalPosition - Heading(RotOffset.Y) * FollowOffset;

    private Vector3 Behind(Vector3 point, float yaw, float height) => (point - Heading(yaw) * Distance) with { Y = height };

    private static Vector3 Heading(float yaw)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        return new(sin, 0, cos);
    }

    public void OnContactEnter(Contact contact) => Fade(contact.Other, CullingBuildingAlpha);
    public void OnContactExit(Contact contact) => Fade(contact.Other, 1);

    private static void Fade(Volume scenery, float opacity)
    {
        if (!scenery.Exists() || scenery.Get<PieceRenderer>() is not { } piece) return;
        foreach (var material in piece.Materials) material.Set(Opacity, opacity);
    }
}
