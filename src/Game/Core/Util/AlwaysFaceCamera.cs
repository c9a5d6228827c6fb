namespace Vesk;

using Engine;

/// <summary>Turns its object's front to the main camera.</summary>
public class AlwaysFaceCamera : Component
{
    private Camera? seenBy;

    protected override void OnFrame()
    {
        if (seenBy.Exists()) Host.LookAt(seenBy.Host.Position);
        else seenBy = Camera.Main;
    }
}
