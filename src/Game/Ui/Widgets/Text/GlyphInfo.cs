using System.Numerics;

/// <summary>One letter of a font: its box from the pen, the corners of its picture from the upper left clockwise, and its width.</summary>
public class GlyphInfo
{
    public Vector2 v0, v1, u0, u1, u2, u3;
    public float advance;
}
