namespace Desktop;

using Engine;
using GameUI;
using NorPlugin.Pack;

/// <summary>Tells when a screen has finished opening: nothing of the interface moves and nobody waits for an answer.</summary>
internal sealed class Stillness
{
    private const double Least = 0.6, Most = 15;

    private readonly UiDrawList list = new();
    private int picture;
    private double since, start = -1;

    public bool IsReached()
    {
        double now = Clock.RealTime;
        if (start < 0) start = since = now;
        int seen = Look();
        if (seen != picture || Traffic.Running > 0 || IsStarting)
        {
            picture = seen;
            since = now;
        }
        return now - since > Least || now - start > Most;
    }

    /// <summary>The update screen pauses before it makes room for the first one that the player uses.</summary>
    private static bool IsStarting => UI.Ins.Exists() && UI.Load.CurrentLoad == UIType.Load_Update;

    private int Look()
    {
        var hash = new HashCode();
        foreach (var camera in Camera.All)
        {
            UiPainter.Paint(camera, list);
            hash.AddBytes(System.Runtime.InteropServices.MemoryMarshal.AsBytes(list.Vertices));
        }
        return hash.ToHashCode();
    }
}
