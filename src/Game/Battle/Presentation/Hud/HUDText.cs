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
    protected virtual float Size => 1;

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
        txtHUD.Value = text;
        OnHUDTextSpawned(target);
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
        Host.SetUniformLocalScale(scaleCurve.At(t) * Size);
        Host.LocalPosition = new(originX + offsetXCurve.At(t) * Drift, originY + offsetYCurve.At(t), 0);
        if (!dontHide && time <= timer) Pool.DespawnHUD(Host);
    }
}

/// <summary>
/// Starts over its target where no other of its kind stands, and waits while there is no room. All of them rise at one pace, so what starts
/// apart stays apart. It draws no dice: a fight goes the same way whether it is watched or not.
/// </summary>
public class HUDTextRandomX : HUDText
{
    private const float Gap = 6, SlightShare = 0.1f, SlightSize = 0.73f;

    /// <summary>While so many are up, there is no room for another, or for a slight one.</summary>
    private const int Most = 12, MostForSlight = 6;

    /// <summary>A share of the way from the middle of the screen to its top. Over tall figures texts start lower, or the head panel would hide them.</summary>
    private const float Highest = 0.45f;

    /// <summary>What the buttons down the right edge need, and the least from the left one.</summary>
    private const float RightMargin = 150, LeftMargin = 16;

    private static List<HUDTextRandomX>? shown;
    private static float lastShare;

    /// <summary>Above the target, the lowest place comes first; those at both ends of the range beside it are the last.</summary>
    public RangeFloat RangeXMove = new(-1, 1), RangeXStart = new(0, 0), RangeYStart = new(0, 0);

    /// <summary>Seconds for which it waits. Then it isn't shown at all.</summary>
    public float patience = 0.3f;

    [State] private SceneObject? target;
    [State] private List<Text>? words;
    [State] private Vector2 half;
    [State] private float drift, waited, amount;
    [State] private bool isPlaced, isSlight;

    protected override float Drift => drift;
    protected override float Size => isSlight ? SlightSize : 1;

    /// <summary>Before it is spawned: a number far below others that are on the screen is small, and gives way.</summary>
    public void Weigh(float value)
    {
        amount = value;
        foreach (var other in shown ??= []) isSlight |= value < other.amount * SlightShare;
    }

    public override void OnHUDTextSpawned(SceneObject target)
    {
        this.target = target;
        lastShare = (lastShare + 0.618034f) % 1;
        drift = Smoothing.Between(RangeXMove.min, RangeXMove.max, lastShare);
        float width = 0;
        foreach (var word in words ??= this.AllBelow<Text>(hiddenToo: true)) width += word.PreferredWidth;
        half = new Vector2(width, txtHUD.FontSize) * Size / 2;
        isPlaced = TakePlace();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        waited = amount = 0;
        isPlaced = isSlight = false;
    }

    protected override void OnDisabled()
    {
        shown?.Remove(this);
        target = null;
    }

    protected override void OnFrame()
    {
        // A menu has covered the fight meanwhile: the blow is long past.
        if (target is null)
        {
            Pool.DespawnHUD(Host);
            return;
        }
        if (!isPlaced) isPlaced = TakePlace();
        if (isPlaced)
        {
            base.OnFrame();
            return;
        }
        waited += Clock.Delta;
        if (isSlight || patience <= waited) Pool.DespawnHUD(Host);
    }

    private bool TakePlace()
    {
        if (!target.Exists() || (shown ??= []).Count >= (isSlight ? MostForSlight : Most)) return false;
        base.OnHUDTextSpawned(target);
        Vector2 over = new(originX, MathF.Min(originY, Host.Parent!.Rect!.Max.Y * Highest));
        return TakeColumn(over, 0) || (RangeXStart.min < 0 && TakeColumn(over, RangeXStart.min)) || (RangeXStart.max > 0 && TakeColumn(over, RangeXStart.max));
    }

    private bool TakeColumn(Vector2 over, float aside)
    {
        var screen = Host.Parent!.Rect!;
        float x = Math.Max(screen.Min.X + LeftMargin + half.X, Math.Min(over.X + aside, screen.Max.X - RightMargin - half.X));
        for (float up = RangeYStart.min; up <= RangeYStart.max; up += half.Y)
        {
            var place = new Vector2(x, over.Y + up);
            if (!IsFree(place)) continue;
            originX = place.X;
            originY = place.Y;
            Host.LocalPosition = new(place, 0);
            (shown ??= []).Add(this);
            return true;
        }
        return false;
    }

    private bool IsFree(Vector2 place)
    {
        foreach (var other in shown ??= [])
        {
            var apart = Vector2.Abs(other.Host.LocalPosition.AsVector2() - place) - other.half - half;
            if (apart is { X: < Gap, Y: < Gap }) return false;
        }
        return true;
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
