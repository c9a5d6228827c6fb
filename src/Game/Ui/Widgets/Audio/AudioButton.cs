using Engine;

/// <summary>Gives an element its sound.</summary>
public class AudioButton : Component, IPointerClick
{
    public enum AudioEvent { None, OnClick, OnActivate }

    public AudioEvent audioEvent;
    public AudioName audioName;

    protected override void OnEnabled()
    {
        if (audioEvent == AudioEvent.OnActivate) AudioController.Instance?.PlayUISfx(audioName);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (audioEvent == AudioEvent.OnClick) PlayOnClick();
    }

    public void PlayOnClick() => AudioController.Instance?.PlayUISfx(audioName);
}
