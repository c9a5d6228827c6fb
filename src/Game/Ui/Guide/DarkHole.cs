namespace Game;

using NorPlugin;

/// <summary>The guide's mask.</summary>
public class DarkHole : QuadMask
{
    /// <summary>The one created last.</summary>
    public static DarkHole? ins;

    protected override void OnCreated()
    {
        base.OnCreated();
        ins = this;
    }

    protected override void OnDestroyed()
    {
        if (ins == this) ins = null;
    }
}
