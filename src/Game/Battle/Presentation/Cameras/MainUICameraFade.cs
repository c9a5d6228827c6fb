/*
 * Begin sets the sprite to the starting alpha and switches this component on, OnFrame steps the
 * alpha, and the end of the fade switches both off again. FadeIn goes from the full colour to
 * clear, FadeOut from clear to the full colour.
 */
using Engine;

/// <summary>Fades a sprite in front of a camera between a colour and nothing. Either way it ends hidden.</summary>
public class MainUICameraFade : Component
{
    public static MainUICameraFade? instance => Newest.Of<MainUICameraFade>();

    public SpriteRenderer blackBK;

    [State] private Color color;
    [State] private Fade fade;

    protected override void OnCreated()
    {
        blackBK.color = Color.Clear;
        IsEnabled = blackBK.IsEnabled = false;
    }

    public void FadeIn(Color color, float time) => Begin(color, time, toColour: false);
    public void FadeOut(Color color, float time) => Begin(color, time, toColour: true);

    private void Begin(Color color, float time, bool toColour)
    {
        this.color = color;
        fade = new(time, toColour);
        // A call during a running fade replaces it and jumps to the new starting alpha.
        blackBK.color = color.WithAlpha(toColour ? 0 : 1);
        IsEnabled = blackBK.IsEnabled = true;
    }

    protected override void OnFrame()
    {
        blackBK.color = color.WithAlpha(fade.Step());
        if (fade.IsOver) IsEnabled = blackBK.IsEnabled = false;
    }
}
