using System.Numerics;
using Engine;
using Game;

/// <summary>
/// Works out how the camera has to step aside, and if that isn't enough back, so that no fighter stands at the edge or under the controls.
/// Whichever component places the camera adds <see cref="Pullback"/>; switched off, it asks for none. Trees that would hide them aren't drawn.
/// </summary>
public class FightFraming : Component
{
    private const float AwayTime = 0.35f, ReturnTime = 1.2f;
    private const float CornerRamp = 0.08f;

    /// <summary>Metres: what is no higher hides nobody.</summary>
    private const float LowGrowth = 0.6f;

    [Own] public Camera camera;

    /// <summary>What the controls leave free: left, bottom, right and top as shares of the screen.</summary>
    public Vector4 free = new(0.1f, 0.35f, 0.9f, 0.84f);

    /// <summary>What a list at the upper left takes besides: its right edge and its lower one. Nothing when 0.</summary>
    public Vector2 corner;

    /// <summary>The most metres that it steps back.</summary>
    public float furthest = 8;

    /// <summary>Who stands further than this from the line of sight belongs to another fight, and isn't waited for.</summary>
    public float reach = 13;

    /// <summary>Along the camera's own axes.</summary>
    [State] private Vector3 offset, speed;

    public Vector3 Pullback => Vector3.Transform(offset, Host.Rotation);

    /// <summary>The camera goes after somebody who leaps: the picture stays, and moves on only as the fight does.</summary>
    public void TakeUp(Vector3 step)
    {
        if (IsEnabled) offset -= Vector3.Transform(step, Quaternion.Conjugate(Host.Rotation));
    }

    protected override void OnDisabled() => offset = speed = Vector3.Zero;

    protected override void OnLateFrame()
    {
        if (!camera.IsEnabled || !GameManager.ins.Exists()) return;
        camera.clearing = Foreground();
        var goal = Needed(out bool isCut);
        offset = Smoothing.Damp(offset, goal, ref speed, isCut ? AwayTime : ReturnTime, Clock.Delta);
    }

    /// <summary>What stands between the camera and the nearest fighter, as <see cref="Camera.clearing"/> wants it.</summary>
    private Vector4? Foreground()
    {
        var ahead = Vector3.Normalize(Host.Forward with { Y = 0 });
        float nearest = float.MaxValue, level = 0;
        foreach (var side in CharacterManager.allCharacters.Values)
            foreach (var fighter in side)
            {
                if (!Counts(fighter)) continue;
                float way = Vector3.Dot(fighter.Position, ahead) - fighter.characterHealth.skinRadius;
                if (way >= nearest) continue;
                nearest = way;
                level = fighter.Position.Y;
            }
        return nearest == float.MaxValue ? null : new(-ahead.X, -ahead.Z, nearest, level + LowGrowth);
    }

    /// <param name="isCut">Somebody isn't in the free area yet.</param>
    private Vector3 Needed(out bool isCut)
    {
        // The edges of the free area, as metres aside for each metre ahead.
        var slope = MathF.Tan(float.DegreesToRadians(camera.fieldOfView / 2)) * new Vector2(camera.Aspect, 1);
        Vector2 low = (new Vector2(free.X, free.Y) * 2 - Vector2.One) * slope, high = (new Vector2(free.Z, free.W) * 2 - Vector2.One) * slope;

        // The least and the most that the camera may step aside without stepping back.
        Vector2 least = new(-reach), most = new(reach);
        var view = camera.View;
        foreach (var side in CharacterManager.allCharacters.Values)
            foreach (var fighter in side)
            {
                if (!Counts(fighter)) continue;
                float wide = fighter.characterHealth.skinRadius;
                Include(fighter.Position, wide);
                Include(fighter.characterSkill.MountOf(MountPointType.Head).Position, wide);
            }

        Vector2 leastNow = least + high * offset.Z, mostNow = most + low * offset.Z;
        isCut = Vector2.Clamp(offset.AsVector2(), leastNow, mostNow) != offset.AsVector2();
        // The end is seen from so close that not all of them fit.
        if (GameManager.ins.gameIsOver) return new((leastNow + mostNow) / 2, offset.Z);
        var lacking = (least - most) / (high - low);
        float back = Math.Clamp(MathF.Max(lacking.X, lacking.Y), 0, furthest);
        least -= high * back;
        most -= low * back;
        var middle = (least + most) / 2;
        return new(Vector2.Clamp(Vector2.Zero, Vector2.Min(least, middle), Vector2.Max(most, middle)), -back);

        // Whoever comes up to the height of the list moves aside more and more.
        Vector2 LowFor(Vector3 point)
        {
            if (corner == Vector2.Zero) return low;
            float into = Math.Clamp((camera.WorldToViewport(point).Y - corner.Y) / CornerRamp + 1, 0, 1);
            return low with { X = low.X + MathF.Max(0, corner.X - free.X) * 2 * slope.X * into };
        }

        void Include(Vector3 point, float wide)
        {
            var seen = Vector3.Transform(point, view) + offset;
            if (seen.AsVector2().Length() > reach) return;
            least = Vector2.Max(least, seen.AsVector2() + new Vector2(wide, 0) - high * seen.Z);
            most = Vector2.Min(most, seen.AsVector2() - new Vector2(wide, 0) - LowFor(point) * seen.Z);
        }
    }

    /// <summary>On the march only the heroes do.</summary>
    private static bool Counts(CharacterCom fighter) => fighter.Exists() && fighter.Host.ActiveInTree && fighter.characterHealth.isAlive
        && !fighter.IsDestructible && (!GameManager.ins.NotInBattle || fighter.characterState.union == CharacterUnion.Union_2);
}
