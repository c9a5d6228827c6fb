using System.Numerics;
using Engine;

/// <summary>A picture that can go back to a size of its own.</summary>
public class RowImage : RawImage
{
    public Vector2 OriginSize = new(100);

    public void SetOriginSize()
    {
        var rect = Host.Rect!;
        rect.AnchorMax = rect.AnchorMin;
        rect.SizeOffset = OriginSize;
    }
}
