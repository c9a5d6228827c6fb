namespace GameUI;

using Engine;

/// <summary>
/// The flat picture that takes the city's place while a dialog covers it: the city as it was seen last. It is taken when
/// this becomes active, in the first frame that is drawn.
/// </summary>
public class CityPicture : Component
{
    public Camera BgCamera;
    public RawImage picture;

    [State] private RenderTexture? texture;
    [State] private int takenAt = int.MaxValue;

    /// <summary>The city itself is no longer needed.</summary>
    public bool IsTaken => Clock.Frame > takenAt;

    protected override void OnEnabled()
    {
        Take();
        Screen.Resized += Take;
    }

    protected override void OnDisabled()
    {
        Screen.Resized -= Take;
        takenAt = int.MaxValue;
        BgCamera.target = null;
        BgCamera.IsEnabled = true;
    }

    private void Take()
    {
        if (texture is null || texture.Width != Screen.Width || texture.Height != Screen.Height)
        {
            texture = new RenderTexture(Screen.Width, Screen.Height, "City");
            picture.Show(texture);
        }
        BgCamera.target = texture;
        BgCamera.IsEnabled = true;
        // The city may have to come back for it, which takes until the next frame.
        takenAt = Clock.Frame + 1;
    }

    protected override void OnFrame()
    {
        if (IsTaken) BgCamera.IsEnabled = false;
        else Screen.NeedsFrame = true;
    }
}
