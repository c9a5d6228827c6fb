using System.Numerics;
using Engine;
using Game;
using GameUI;

/// <summary>Flashes at the edge of the screen, the faster the less health the first living hero has left.</summary>
public class UIHPWarning : Component
{
    public Tween tweAlpha;

    /// <summary>With none, it watches the heroes themselves.</summary>
    public HUDProgressBase[] huds = [];
    public float showWarningHP = 0.25f;

    /// <summary>Seconds of a flash at the threshold, and at an empty bar.</summary>
    public float minSpeed = 1, maxSpeed = 0.2f;

    protected override void OnFrame()
    {
        if (Array.Find(huds, static hud => hud.ForeSlider.Value > 0) is { } watched) CheckHUD(watched);
        else Check(huds.Length == 0 && Hero.CurrentAliveLeader?.characterHealth is { } health ? health.HP / health.HPMax : 1);
    }

    public void CheckHUD(HUDProgressBase hud) => Check(hud.ForeSlider.Value);

    private void Check(float left)
    {
        tweAlpha.Host.Active = left < showWarningHP;
        if (left < showWarningHP) tweAlpha.duration = Smoothing.Blend(maxSpeed, minSpeed, left / showWarningHP);
    }
}

/// <summary>Marks a point of the ground for a moment.</summary>
public class HitPoint : Singleton<HitPoint>
{
    public float hideTime = 0.3f;

    [State] private float timer;

    protected override void OnCreated() => Hide();

    public void ShowAt(Vector3 point)
    {
        Hide();
        timer = 0;
        Host.Position = point;
        Host.Active = true;
    }

    public void Hide() => Host.Active = false;

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        if (hideTime < timer) Hide();
    }
}

/// <summary>An effect that is shown once in a scene.</summary>
public class IndicateShowEffect : Component
{
    public static IndicateShowEffect? ins => Newest.Of<IndicateShowEffect>();

    public float autoDisactiveTime = 3;

    [State] private float timer;

    public static void Show()
    {
        if (!ins.Exists()) GameObjectUtility.LoadAndIns("IndicatorShowUp");
    }

    public static void Hide() => ins.SetShown(false);

    protected override void OnEnabled() => timer = 0;

    protected override void OnFrame()
    {
        timer += Clock.Delta;
        if (autoDisactiveTime <= timer) Host.Active = false;
    }
}

/// <summary>Holds marks for enemies out of sight, and keeps them hidden.</summary>
public class GUIEnemyIndicator : Singleton<GUIEnemyIndicator>
{
    public static bool isTargetVisible(Vector3 viewportPoint) => UIFollowTarget.isTargetVisible(viewportPoint);

    protected override void OnEnabled() => Host.Active = false;
}
