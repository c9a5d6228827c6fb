using System.Numerics;
using Engine;
using Game;
using GameUI;
using RangeFloat = BrsUtility.RangeFloat;

/// <summary>A number or a word that rises from a character, fades, and goes back to its pool.</summary>
public class HUDText : Component
{
    private static readonly Curve Full = new(new CurveKey(0, 1)), Flat = new();

    /// <summary>With one, the text stays over its target instead of moving along the curves.</summary>
    [Own] public UIFollowTarget? followTargetCom;
    public Text txtHUD;
    [Own] public CanvasGroup groText;
    public TweenCanvasGroupAlpha? tweText;

    /// <summary>Stays as at the end of its curves until its owner takes it away.</summary>
    public bool dontHide;

    /// <summary>Isn't animated at all.</summary>
    public bool isMenu;

    /// <summary>Seconds of life; the curves run from 0 to 1 over it.</summary>
    public float time = 1;
    public Curve alphaCurve = Full, scaleCurve = Full, offsetYCurve = Flat, offsetXCurve = Flat;

    [State] protected float originX, originY;
    [State] private float timer;

    /// <summary>While no fight is on the screen, texts aren't even made.</summary>
    public static bool AreShown => UI.Ins.Exists() && UI.HUD.Host.ActiveInTree;

    /// <summary>How much of the sideways curve counts.</summary>
    protected virtual float Drift => 1;

    public static HUDText? SpawnHUDText(SceneObject? template)
    {
        if (!AreShown || template is null) return null;
        var copy = Pool.SpawnHUD(template, UI.HUD.Host);
        copy.LocalScale = Vector3.Zero;
        return copy.Get<HUDText>();
    }

    public static void Spawn(SceneObject? template, SceneObject target) => SpawnHUDText(template)?.OnHUDTextSpawned(target);
    public static void Spawn(SceneObject? template, SceneObject target, string text) => SpawnHUDText(template)?.OnHUDTextSpawned(target, text);

    /// <param name="color">Not applied: the template's colour holds.</param>
    public static SceneObject? Spawn(SceneObject? template, SceneObject target, string text, Color color)
    {
        var spawned = SpawnHUDText(template);
        spawned?.OnHUDTextSpawned(target, text);
        return spawned?.Host;
    }

    public static void SpawnBuff(CharacterCom c, string text) => Spawn(GameObjectManager.Ins.hud_buff_prefab, c.characterHealth.hud.target, text);
    public static void SpawnDeBuff(CharacterCom c, string text) => Spawn(GameObjectManager.Ins.hud_debuff_prefab, c.characterHealth.hud.target, text);

    public virtual void OnHUDTextSpawned(SceneObject target)
    {
        followTargetCom?.target = target;
        UIFollowTarget.SetToUIPos(target, Host);
        originX = Host.LocalPosition.X;
        originY = Host.LocalPosition.Y;
        if (isMenu) Host.LocalScale = Vector3.One;
    }

    public void OnHUDTextSpawned(SceneObject target, string text)
    {
        OnHUDTextSpawned(target);
        txtHUD.Value = text;
    }

    public void OnHUDTextSpawned(SceneObject target, string text, Color color)
    {
        OnHUDTextSpawned(target, text);
        txtHUD.Color = color;
    }

    public void FadeIn()
    {
        tweText?.ResetToBeginning();
        tweText?.PlayForward();
    }

    public void FadeOut() => tweText?.PlayReverse();

    protected override void OnEnabled() => timer = 0;

    protected override void OnFrame()
    {
        if (isMenu) return;
        timer += Clock.Delta;
        float t = dontHide ? 1 : timer / time;
        groText.alpha = alphaCurve.At(t);
        Host.SetUniformLocalScale(scaleCurve.At(t));
        Host.LocalPosition = new(originX + offsetXCurve.At(t) * Drift, originY + offsetYCurve.At(t), 0);
        if (!dontHide && time <= timer) Pool.DespawnHUD(Host);
    }
}

/// <summary>
/// Starts where it is furthest from others of its kind and drifts to one side, so that numbers which come together can be read. It draws
/// no dice: a fight goes the same way whether it is watched or not.
/// </summary>
public class HUDTextRandomX : HUDText
{
    private const int Tries = 8;

    /// <summary>A number is about so many times wider than high.</summary>
    private const float Oblong = 2.6f;

    /// <summary>Steps of this length, wrapped round, fill a square evenly.</summary>
    private static readonly Vector2 Stride = new(0.7548777f, 0.5698403f);

    private static List<HUDTextRandomX>? shown;
    private static Vector2 lastTry;

    public RangeFloat RangeXMove = new(-1, 1), RangeXStart = new(0, 0), RangeYStart = new(0, 0);

    [State] private float drift;

    protected override float Drift => drift;

    protected override void OnDisabled() => shown?.Remove(this);

    public override void OnHUDTextSpawned(SceneObject target)
    {
        base.OnHUDTextSpawned(target);
        Vector2 middle = new(originX, originY), best = middle;
        float mostRoom = -1;
        for (int i = 0; i < Tries; i++)
        {
            lastTry = new((lastTry.X + Stride.X) % 1, (lastTry.Y + Stride.Y) % 1);
            var place = middle + new Vector2(At(RangeXStart, lastTry.X), At(RangeYStart, lastTry.Y));
            if (RoomAt(place) is var room && room > mostRoom)
            {
                best = place;
                mostRoom = room;
                drift = At(RangeXMove, lastTry.X);
            }
        }
        originX = best.X;
        originY = best.Y;
        Host.LocalPosition = new(best, 0);
        (shown ??= []).Add(this);

        static float At(RangeFloat range, float share) => Smoothing.Between(range.min, range.max, share);
    }

    private static float RoomAt(Vector2 place)
    {
        float room = float.MaxValue;
        foreach (var other in shown ??= [])
        {
            var apart = Vector2.Abs(other.Host.LocalPosition.AsVector2() - place);
            room = MathF.Min(room, MathF.Max(apart.X / Oblong, apart.Y));
        }
        return room;
    }
}

/// <summary>A small bar over a character that runs down.</summary>
public class HUDSkillTimer : Component
{
    [Own] public UIFollowTarget followTargetCom;
    public Slider ForeSlider;

    [State] private float timer, time;

    public void Show(SceneObject target, float totalTime)
    {
        followTargetCom.target = target;
        time = totalTime;
    }

    protected override void OnEnabled()
    {
        timer = 0;
        ForeSlider.Value = 1;
    }

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        if (time <= timer) Pool.DespawnHUD(Host);
        else ForeSlider.Value = 1 - timer / time;
    }
}
