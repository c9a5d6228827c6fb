using Engine;

/// <summary>Takes the colour out of the picture.</summary>
public class BrsLuminance : ScreenEffect
{
    public static BrsLuminance? ins => Newest.Of<BrsLuminance>();

    public float saturation = 1;

    /// <summary>How much each colour counts in the grey.</summary>
    public float R = 0.22f, G = 0.707f, B = 0.071f;

    protected override string Shader => "luminance";

    protected override void SetValues(Material material)
    {
        material.Set("_Saturation", saturation);
        material.Set("_R", R);
        material.Set("_G", G);
        material.Set("_B", B);
    }
}

/// <summary>Leads the saturation along a curve: the world turns grey when a fight is lost.</summary>
public class BrsLuminanceHolder : CurveRun
{
    public static BrsLuminanceHolder ins => Newest.Of<BrsLuminanceHolder>()!;

    [Own] public BrsLuminance luminance;

    [State] private bool disableAfterAnim;

    public void StartAnim(Curve curve, float time, bool disableAfterAnim)
    {
        this.disableAfterAnim = disableAfterAnim;
        StartAnim(curve, time);
        luminance.IsEnabled = true;
    }

    protected override void Show(float value) => luminance.saturation = value;

    protected override void OnEnd()
    {
        if (disableAfterAnim) luminance.IsEnabled = false;
    }
}
