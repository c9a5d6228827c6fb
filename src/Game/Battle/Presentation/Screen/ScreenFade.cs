/*
 * Fades a full-screen image to or from a colour. Ins finds the newest instance or makes one, whose
 * OnCreated builds the canvas and a clear cover. FadeOut and FadeIn both start a new Fade through
 * Begin, replacing one still running.
 */
using Engine;

/// <summary>Covers the whole screen with a colour, or uncovers it, over some time.</summary>
public class ScreenFade : Component
{
    private const int AboveAll = 100;

    [State] private Image? cover;
    [State] private Color colour;
    [State] private Fade fade;

    public static ScreenFade Ins => Newest.OrNew<ScreenFade>();

    protected override void OnCreated()
    {
        var canvas = Host.Add<Canvas>();
        canvas.sortingLayer = AboveAll;
        canvas.takesPointer = false;
        cover = Host.Add<Image>();
        cover.Color = Color.Clear;
        IsEnabled = false;
    }

    public void FadeOut(Color colour, float seconds) => Begin(colour, seconds, toColour: true);
    public void FadeIn(Color colour, float seconds) => Begin(colour, seconds, toColour: false);
    public void TestFadeOut() => FadeOut(Color.Black, 2);
    public void TestFadeIn() => FadeIn(Color.Black, 2);

    private void Begin(Color colour, float seconds, bool toColour)
    {
        this.colour = colour;
        fade = new(seconds, toColour);
        IsEnabled = true;
    }

    protected override void OnFrame()
    {
        // Step advances the time, so it's called once a frame and before IsOver is read.
        cover!.Color = colour.WithAlpha(fade.Step());
        // The cover keeps its last colour: opaque after FadeOut, transparent after FadeIn.
        if (fade.IsOver) IsEnabled = false;
    }
}
