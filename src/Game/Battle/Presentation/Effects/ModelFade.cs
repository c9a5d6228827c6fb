using Engine;

[Record]
public class FadeInfo
{
    public Renderer renderer;

    /// <summary>The value of its material that says how much of it is seen.</summary>
    public string property = "_AlphaValue";
}

/// <summary>Lets a character appear or vanish slowly, with the name over him.</summary>
public class ModelFade : Component
{
    private const int SparksAboveScore = 60;

    /// <summary>Set to ask for a fade; appearing comes first.</summary>
    public bool fadeIn, fadeOut;
    public FadeInfo[] fadeInfos = [];
    public float fadeInTime = 3, fadeOutTime;
    [Own] public CharacterRenderer? characterRenderer;

    [State] public HUDText? hud;
    [State] private float timer = -1;

    public void FadeIn()
    {
        foreach (var info in fadeInfos) info.renderer.IsEnabled = false;
        characterRenderer?.ShowWeaponPartical = false;
        if (hud.Exists()) hud.groText.alpha = 0;
        fadeIn = true;
        timer = -1;
    }

    protected override void OnFrame()
    {
        if (!fadeIn && !fadeOut) return;
        if (timer < 0) Begin();
        else timer += Clock.Delta;

        float time = fadeIn ? fadeInTime : fadeOutTime, share = timer < time ? timer / time : 1;
        Show(fadeIn ? share : 1 - share);
        if (share < 1) return;
        if (fadeIn && DeviceLevel.Score > SparksAboveScore) characterRenderer?.ShowWeaponPartical = true;
        if (fadeIn) fadeIn = false;
        else fadeOut = false;
        timer = -1;
    }

    private void Begin()
    {
        timer = 0;
        characterRenderer?.ShowWeaponPartical = false;
        foreach (var info in fadeInfos) info.renderer.IsEnabled = true;
    }

    private void Show(float opacity)
    {
        foreach (var info in fadeInfos) info.renderer.Material.Set(info.property, opacity);
        if (hud.Exists()) hud.groText.alpha = opacity;
    }
}
