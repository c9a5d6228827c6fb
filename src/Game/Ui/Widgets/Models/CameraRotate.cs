using Engine;

/// <summary>Turns the view of a hero by dragging.</summary>
public class CameraRotate : Component
{
    [State] public CharacterUIShow? iCharacterUIShow { get; set; }
}
