using Engine;

/// <summary>Is heard each time its element goes, as a dialog does at a close button, a tap beside it or an answer.</summary>
public class ClosingSound : Component
{
    public AudioName audioName;

    protected override void OnDisabled() => AudioController.Instance?.PlayUISfx(audioName);
}
