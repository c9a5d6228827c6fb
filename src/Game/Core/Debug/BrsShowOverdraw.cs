namespace Game;

using Engine;

/// <summary>While it is on, its camera shows how often each pixel is drawn: where it is bright, drawing takes long.</summary>
public class BrsShowOverdraw : Component
{
    /// <summary>Counts what is hidden, too.</summary>
    public bool fullOverdraw;

    [Own] public Camera camera;
    [State] private (Color Background, CameraClear Clear) old;

    protected override void OnEnabled()
    {
        old = (camera.background, camera.clear);
        camera.background = Color.Clear;
        camera.clear = CameraClear.Colour;
        camera.overdraw = fullOverdraw ? OverdrawView.All : OverdrawView.Seen;
    }

    protected override void OnDisabled()
    {
        (camera.background, camera.clear) = old;
        camera.overdraw = OverdrawView.Off;
    }
}
