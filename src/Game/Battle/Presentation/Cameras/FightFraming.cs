using System.Numerics;
using Engine;
using Game;

/// <summary>
/// Opens the view while fighters stand at its edge or under the controls, and closes it again afterwards. It works with whichever component
/// places the camera, and so is written below them.
/// </summary>
public class FightFraming : Component
{
    private const float HeadHeight = 2.2f, OpenTime = 0.35f, CloseTime = 1.6f;

    [Own] public Camera camera;
    [Own] public FOVTween zoom;

    /// <summary>What the controls leave free: left, bottom, right and top as shares of the screen.</summary>
    public Vector4 free = new(0.07f, 0.25f, 0.93f, 0.88f);

    /// <summary>The most degrees that it opens to.</summary>
    public float widest = 76;

    /// <summary>Who would need the view so many times wider belongs to another fight, and isn't waited for.</summary>
    public float hopeless = 2.2f;

    [State] private float narrowest, speed;

    protected override void OnCreated() => narrowest = camera.fieldOfView;

    protected override void OnLateFrame()
    {
        if (!camera.IsEnabled || zoom.IsEnabled || !GameManager.ins.Exists() || GameManager.ins.gameIsOver) return;
        float goal = GameManager.ins.NotInBattle ? narrowest : Math.Clamp(Degrees(NeededSlope()), narrowest, widest);
        camera.fieldOfView = Smoothing.Damp(camera.fieldOfView, goal, ref speed, goal > camera.fieldOfView ? OpenTime : CloseTime, Clock.Delta);
    }

    /// <summary>Half the height of the view, for each metre ahead, that brings everybody in.</summary>
    private float NeededSlope()
    {
        var view = camera.View;
        float needed = 0, most = hopeless * MathF.Tan(float.DegreesToRadians(narrowest / 2));
        foreach (var side in CharacterManager.allCharacters.Values)
            foreach (var fighter in side)
            {
                if (!fighter.Exists() || !fighter.Host.ActiveInTree || !fighter.characterHealth.isAlive) continue;
                float slope = MathF.Max(SlopeFor(fighter.Position, view), SlopeFor(fighter.Position + Vector3.UnitY * HeadHeight, view));
                if (slope <= most) needed = MathF.Max(needed, slope);
            }
        return needed;
    }

    private float SlopeFor(Vector3 point, in Matrix4x4 view)
    {
        var seen = Vector3.Transform(point, view);
        if (seen.Z <= 0) return float.PositiveInfinity;
        var edges = free * 2 - Vector4.One;
        return MathF.Max(seen.X / camera.Aspect / (seen.X < 0 ? edges.X : edges.Z), seen.Y / (seen.Y < 0 ? edges.Y : edges.W)) / seen.Z;
    }

    private static float Degrees(float slope) => float.RadiansToDegrees(MathF.Atan(slope)) * 2;
}
