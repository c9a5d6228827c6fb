namespace Game;

using Engine;

/// <summary>Moves the hole of the guide's darkness with the pointer.</summary>
public class DarkHoleTest : Component
{
    /// <summary>Side of the hole in pixels.</summary>
    public float radius = 50;

    protected override void OnFrame()
    {
        var p = Input.Pointer;
        if (DarkHole.ins.Exists()) DarkHole.ins.Set(new(p.X - radius / 2, p.Y - radius / 2, radius, radius));
    }
}
