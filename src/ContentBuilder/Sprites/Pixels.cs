namespace ContentBuilder.Sprites;

using SkiaSharp;

/// <summary>A picture in memory: rows of red, green, blue, alpha, the colours multiplied by alpha.</summary>
public sealed record Pixels(int Width, int Height, byte[] Data)
{
    /// <summary>
    /// Copies the picture into another and repeats its outermost pixels around it, so that filtering at the edge never reads a
    /// neighbour.
    /// </summary>
    public void CopyInto(Pixels page, int x, int y, int edge)
    {
        for (int row = -edge; row < Height + edge; row++)
        {
            var from = Data.AsSpan(Math.Clamp(row, 0, Height - 1) * Width * 4, Width * 4);
            var to = page.Data.AsSpan(((y + row) * page.Width + x - edge) * 4, (Width + 2 * edge) * 4);
            from.CopyTo(to[(edge * 4)..]);
            for (int i = 0; i < edge; i++)
            {
                from[..4].CopyTo(to[(i * 4)..]);
                from[^4..].CopyTo(to[((Width + edge + i) * 4)..]);
            }
        }
    }

    /// <summary>
    /// The PNG, with plain colours. Clear pixels beside visible ones take their colour, since a texture filter mixes it in.
    /// </summary>
    public byte[] ToPng()
    {
        var plain = new byte[Data.Length];
        for (int i = 0; i < Data.Length; i += 4)
            if (Data[i + 3] is var alpha and > 0)
            {
                for (int c = 0; c < 3; c++)
                    plain[i + c] = (byte)Math.Min(255, (Data[i + c] * 255 + alpha / 2) / alpha);
                plain[i + 3] = alpha;
            }
        for (int y = 0; y < Height; y++)
            for (int x = 0; x < Width; x++)
                if (plain[(y * Width + x) * 4 + 3] == 0)
                    TakeNeighbour(plain, x, y);
        using var image = SKImage.FromPixelCopy(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul), plain);
        using var pixmap = image.PeekPixels()!;
        using var png = pixmap.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub | SKPngEncoderFilterFlags.Up, 6));
        return png!.ToArray();
    }

    private void TakeNeighbour(byte[] plain, int x, int y)
    {
        for (int dy = -1; dy <= 1; dy++)
            for (int dx = -1; dx <= 1; dx++)
                if ((uint)(x + dx) < (uint)Width && (uint)(y + dy) < (uint)Height && plain[((y + dy) * Width + x + dx) * 4 + 3] > 0)
                {
                    plain.AsSpan(((y + dy) * Width + x + dx) * 4, 3).CopyTo(plain.AsSpan((y * Width + x) * 4));
                    return;
                }
    }
}
