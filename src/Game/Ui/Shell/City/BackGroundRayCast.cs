namespace GameUI;

using Engine;

/// <summary>A building that does something when it is tapped.</summary>
public class BackGroundRayCast : Component
{
    public readonly UiEvent OnRayCast = new();
    public AudioButton? audioButton;

    public void Enter()
    {
        OnRayCast.Invoke();
        if (audioButton.Exists()) audioButton.PlayOnClick();
    }
}
