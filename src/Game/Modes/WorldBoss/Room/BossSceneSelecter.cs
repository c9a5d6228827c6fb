using System.Numerics;
using Engine;
using GameClient;
using GameUI;

/// <summary>Opens the room's scene with the boss's entrance at the first visit, and with the fight ever after. Both begin hidden.</summary>
public class BossSceneSelecter : Singleton<BossSceneSelecter>
{
    private const string SeenKey = "BossCGReaded";
    private const float FadeSeconds = 1.5f;

    public SceneObject cgSceneObj, gameSceneObj;

    public static bool isBossCGReaded => Preferences.GetText(SeenKey) == "true";

    public static void SetBossCGReaded() => Preferences.SetText(SeenKey, "true");

    protected override void OnStarted()
    {
        if (isBossCGReaded) EnterGameScene();
        else EnterCGScene();
    }

    /// <summary>The board first: the fight looks for it when it begins.</summary>
    public void EnterGameScene()
    {
        WorldBossPlayBoard.Show();
        cgSceneObj.Active = false;
        gameSceneObj.Active = true;
        MainUICameraFade.instance?.FadeIn(Color.Black, FadeSeconds);
    }

    public void EnterCGScene()
    {
        gameSceneObj.Active = false;
        cgSceneObj.Active = true;
    }
}

/// <summary>The boss's entrance: the ground shakes, the seal sinks, he appears and is named. Times are seconds from its beginning.</summary>
public class CGWorldBoss : Component
{
    private const float RevealDelay = 0.5f;

    public SceneObject BossModel;
    public Animator BossAnimator;
    public TweenPosition dropTween;
    public float beforeTime = 21, shakeDelay = 17, openNameBoardDelay = 22;

    /// <summary>Counts from <see cref="beforeTime"/>.</summary>
    public float shakeDelay4 = 2.8f;

    protected override void OnStarted()
    {
        WorldBossNameBoard.Show(openNameBoardDelay, "太古邪神");
        this.Delay(BreakSeal, shakeDelay);
        this.Delay(Reveal, beforeTime + RevealDelay);
        this.Delay(Shake, beforeTime + shakeDelay4);
        this.Delay(Freeze, openNameBoardDelay);
    }

    private void BreakSeal()
    {
        Shake();
        dropTween.IsEnabled = true;
    }

    private void Reveal()
    {
        BossModel.Active = true;
        BossAnimator.Play("show");
    }

    private void Shake() => CameraShake.Shake(6, Vector3.One, Vector3.Zero, distance: 0.3f, speed: 50, decay: 0.2f);
    private void Freeze() => BossAnimator.IsEnabled = false;
}
