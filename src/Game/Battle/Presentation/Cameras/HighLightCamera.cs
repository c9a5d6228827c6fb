/*
 * Moves a caster onto a highlight layer that is taken from the parent's camera and left to a
 * second one. StartHighLight decides who qualifies, and HighLight sets up layers, masks and tint
 * and may be called again while it runs. OnFrame then drives the time scale and looks for casting
 * heroes; StopHighLight puts everything back. OnCreated has to run first, because it stores the
 * mask that is restored at the end.
 */
using Engine;
using Game;

/// <summary>
/// Sets off whoever casts a skill: a second camera draws him and the skills over the tinted rest, in slow motion, until no hero casts any more.
/// It hangs below the fight's camera.
/// </summary>
public class HighLightCamera : Component
{
    /// <summary>Any time above that of the curve keeps the tint until it is taken away.</summary>
    private const float TintReserve = 10;

    public static HighLightCamera? ins => Newest.Of<HighLightCamera>();

    public float duringTime = 0.5f;
    public Curve timeScaleCurve = new(new CurveKey(0, 1));
    public Gradient gradient = new();
    public bool Enable, enableEnemyEffect;

    [State] private readonly List<CharacterCom> currentHighLightCharacters = [];
    [State] private Camera _hostCamera, _thisCamera;
    [State] private int _originLayer, originalHostCullingMask;
    [State] private float timer;

    [State] public bool highLighting { get; private set; }

    public static void StartHighLight(CharacterCom g)
    {
        if (ins.Exists() && ins.Enable && (ins.enableEnemyEffect || g.Host.Tag == LayerManager.ins.playerTag)) ins.HighLight(g);
    }

    protected override void OnCreated()
    {
        _hostCamera = Host.Parent!.Get<Camera>()!;
        _thisCamera = this.Get<Camera>()!;
        timer = duringTime;
        originalHostCullingMask = _hostCamera.cullingMask;
        _thisCamera.IsEnabled = false;
    }

    public void HighLight(CharacterCom g)
    {
        // Whoever is in the list already may carry the highlight layer by now, so his layer isn't
        // read a second time.
        if (!currentHighLightCharacters.Contains(g))
        {
            currentHighLightCharacters.Add(g);
            _originLayer = g.Host.Layer;
        }
        highLighting = true;
        // Each new caster starts the slow motion from the beginning.
        timer = 0;
        _hostCamera.cullingMask &= ~(LayerManager.ins.highLight | LayerManager.ins.skill);
        _thisCamera.IsEnabled = true;
        _thisCamera.viewport = _hostCamera.viewport;
        g.Host.SetLayerBelow(LayerManager.GetLayerIndex(LayerManager.ins.highLight));
        BrsScreenColorMultiHolder.ins?.StartAnim(duringTime, gradient, duringTime + TintReserve);
    }

    protected override void OnFrame()
    {
        if (!highLighting) return;
        _thisCamera.fieldOfView = _hostCamera.fieldOfView;
        if (timer < duringTime)
        {
            // At a standstill the curve mustn't write its value, or time would start again; the
            // highlight holds until time runs.
            if (Clock.TimeScale == 0) return;
            timer += Clock.Delta;
            // The timer counts game time, so slow motion stretches it: at a steady scale of 0.5, a
            // duringTime of 0.5 lasts one real second.
            Clock.TimeScale = timeScaleCurve.At(timer / duringTime);
        }
        // Checked during the curve too, so a short cast ends the slow motion early.
        foreach (var hero in Hero.HeroList)
            if (hero.Exists() && hero.Host.ActiveInTree && hero.IsEnabled && hero.characterState.IsCurrentState(CharacterFSM.State.Skill)) return;
        StopHighLight();
    }

    public void StopHighLight()
    {
        foreach (var character in currentHighLightCharacters)
            if (character.Exists()) character.Host.SetLayerBelow(_originLayer);
        currentHighLightCharacters.Clear();
        if (GameManager.ins.Exists()) Clock.TimeScale = GameManager.ins.TimeScale;
        _thisCamera.IsEnabled = false;
        _hostCamera.cullingMask = originalHostCullingMask;
        highLighting = false;
        BrsScreenColorMultiHolder.ins?.DisableEffect();
    }
}
