/*
 * Draws a small round texture from a formula on first use and keeps it for later calls.
 */
namespace Engine;

/// <summary>A white dot that fades towards its rim: what glows and smoke are made of.</summary>
internal static class SoftDot
{
    private const int Size = 32;

    private static Texture? texture;

    internal static Texture Texture => texture ??= Draw();

    private static Texture Draw()
    {
        var pixels = new byte[Size * Size * 4];
        for (int y = 0; y < Size; y++)
            for (int x = 0; x < Size; x++)
            {
                float dx = (x + 0.5f) / Size * 2 - 1, dy = (y + 0.5f) / Size * 2 - 1;
                // 1 in the middle, 0 from the rim outwards, corners included.
                float light = MathF.Max(0, 1 - MathF.Sqrt(dx * dx + dy * dy));
                int at = (y * Size + x) * 4;
                pixels[at] = pixels[at + 1] = pixels[at + 2] = 255;
                // Eases both ends: a light of 0.5 gives 0.25 * 2 = 0.5, stored as 127.
                pixels[at + 3] = (byte)(light * light * (3 - 2 * light) * 255);
            }
        return Texture.FromPixels(Size, Size, pixels, "soft dot");
    }
}
