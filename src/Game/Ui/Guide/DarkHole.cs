namespace Game;

using Engine;
using NorPlugin;

/// <summary>The guide's mask.</summary>
public class DarkHole : QuadMask
{
    public static DarkHole? ins => Newest.Of<DarkHole>();
}
