using System.Numerics;
using Engine;

public interface IDuelCamera
{
    bool IsEnabled { get; set; }

    /// <summary>Null stops it where it is.</summary>
    void Follow(CharacterCom? fighter, bool islerp);
}

/// <summary>Keeps a fixed offset and angle to a point, and goes after it in even steps.</summary>
public abstract class DuelCamera<T>(Vector3 offset, Vector3 angle) : Singleton<T>, IDuelCamera where T : DuelCamera<T>
{
    [Own] public FightFraming? framing;
    public Vector3 OffsetPos = offset, CameraAngle = angle;

    /// <summary>Degrees by which the whole view goes round whom it follows: a wide screen has its room beside the fight, not behind it.</summary>
    public float turn;

    /// <summary>The longest step of a frame.</summary>
    public float smoothMoveSpeed = 0.5f;
    public float MinMoveDistance = 1;

    [State] public SceneObject? target;

    /// <summary>The point slides along z with him.</summary>
    [State] public CharacterCom? CharacterTarget;

    /// <summary>What the framing adds to its place.</summary>
    [State] private Vector3 pulled;

    private Vector3 Offset => Vector3.Transform(OffsetPos, Angles3.ToRotation(new(0, turn, 0)));

    public void SetTarget(SceneObject? target, bool islerp)
    {
        this.target = target;
        if (!islerp && target.Exists()) Host.Position = target.Position + Offset + pulled;
    }

    public void SetCharacterTarget(CharacterCom? characterCom, bool islerp)
    {
        CharacterTarget = characterCom;
        if (!islerp && characterCom.Exists()) Host.Position = characterCom.Host.Position + Offset + pulled;
    }

    /// <summary>Both targets at once.</summary>
    public void Follow(CharacterCom? fighter, bool islerp)
    {
        SetCharacterTarget(fighter, islerp);
        SetTarget(fighter?.Host, islerp);
    }

    protected override void OnLateFrame()
    {
        if (!target.Exists()) return;
        if (CharacterTarget.Exists() && CharacterTarget.Host != target) target.SetPositionZ(CharacterTarget.Host.Position.Z);
        var place = Host.Position - pulled;
        if (Vector3.DistanceSquared(place, target.Position) <= MinMoveDistance * MinMoveDistance) return;
        var next = Smoothing.Towards(place, target.Position + Offset, smoothMoveSpeed);
        framing?.TakeUp(next - place);
        pulled = framing?.Pullback ?? default;
        Host.Position = next + pulled;
        Host.Angles = CameraAngle + new Vector3(0, turn, 0);
    }
}

/// <summary>Arena and mine; the arena's row gives it its offset and angle.</summary>
public class GameModeArenaCamera() : DuelCamera<GameModeArenaCamera>(new(15, 33, -14), new(50, -36, 0));

/// <summary>Conquest, glory and maze. It takes the camera over from the one that follows the team.</summary>
public class GameModeConquestCamera() : DuelCamera<GameModeConquestCamera>(new(20, 25, 0), new(45, -90, 0))
{
    protected override void OnStarted()
    {
        this.Get<BrsCamera>()?.IsEnabled = false;
        this.Get<Camera>()?.IsEnabled = true;
    }
}
