using Engine;

/// <summary>Gives an element its sound. What can be pressed has a click without it; None keeps an element silent.</summary>
public class AudioButton : Component, IPointerClick, ISometimesDeaf
{
    public enum AudioEvent { None, OnClick, OnActivate }

    public AudioEvent audioEvent = AudioEvent.OnClick;
    public AudioName audioName = AudioName.Audio_Normal_Button;

    public bool IsDeaf => audioEvent != AudioEvent.OnClick;

    protected override void OnEnabled()
    {
        if (audioEvent == AudioEvent.OnActivate) AudioController.Instance?.PlayAppearance(audioName);
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (audioEvent == AudioEvent.OnClick) PlayOnClick();
    }

    public void PlayOnClick() => AudioController.Instance?.PlayUISfx(audioName);
}
