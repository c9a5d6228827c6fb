using System.Numerics;
using Engine;

/// <summary>A creature of the scenery that stirs now and then.</summary>
public class MainMenuDragon : Component
{
    private const float IdleSeconds = 8;

    [Own] public Animator animator;

    /// <summary>Seconds until it first stirs, and from one time to the next.</summary>
    public float time, repeatRate;

    protected override void OnStarted() => this.Repeat(PlayIdle, time, repeatRate);

    public void PlayIdle()
    {
        animator.SetBool("idle", true);
        this.Delay(PlayStand, IdleSeconds);
    }

    public void PlayStand() => animator.SetBool("idle", false);
}

/// <summary>Now and then throws sparks, each time of another strength.</summary>
public class SparkController : Singleton<SparkController>
{
    /// <summary>It tries in every so many frames, and succeeds once in so many tries.</summary>
    private const int Rarity = 20;

    [Own] public Particles spark;
    public float randomSizeStartValue = 0.5f, randomSizeEndValue = 1.5f;

    [State] private Spread originalSpeed, originalSize;

    protected override void OnCreated()
    {
        originalSpeed = spark.startSpeed;
        originalSize = spark.startSize;
    }

    protected override void OnFrame()
    {
        if (Clock.SceneFrame % Rarity != 0 || Whim.Range(0, Rarity) != Rarity - 1 || spark.IsPlaying) return;
        float randomValue = Whim.Range(randomSizeStartValue, randomSizeEndValue);
        spark.startSpeed = originalSpeed * randomValue;
        spark.startSize = originalSize * randomValue;
        spark.Play();
    }
}

/// <summary>Drifts from one place to another in real time, and starts over.</summary>
public class CloudMove : Component
{
    public Vector3 StartPos, EndPos;

    /// <summary>A factor of the speed; below 0 it goes backwards.</summary>
    public float Direction = 1;

    /// <summary>How far it has come, from 0 to 1.</summary>
    public float Pos;
    public float LoopTime;
    public bool canMove;

    public void StartMove() => canMove = true;

    protected override void OnFrame()
    {
        if (!canMove || LoopTime <= 0) return;
        Pos += Clock.RealDelta * Direction / LoopTime;
        if (Pos is > 1 or < 0) Pos -= MathF.Floor(Pos);
        Host.LocalPosition = Smoothing.Blend(StartPos, EndPos, Pos);
    }
}

/// <summary>Turns a model into its golden form.</summary>
public class SpecialDealWhenGold : Component
{
    public SceneObject[] objsHide = [], restTrans = [];
    public Renderer[] renderers = [];
    public Material[] matRepalce = [];

    public void Effect()
    {
        foreach (var part in objsHide) part.Active = false;
        foreach (var (renderer, material) in renderers.Zip(matRepalce)) renderer.Material = material;
        foreach (var part in restTrans) part.LocalPosition = Vector3.Zero;
    }
}
