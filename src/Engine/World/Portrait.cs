namespace Engine;

using System.Numerics;

public enum PortraitView
{
    /// <summary>Head and shoulders, for icons.</summary>
    Bust,
    /// <summary>All of the figure with its weapon.</summary>
    Whole,
}

/// <summary>Pictures of figures on a clear ground, made without a window.</summary>
public static class Portrait
{
    /// <summary>Each pixel is the mean of this many in both directions.</summary>
    private const int Samples = 4;

    /// <summary>The scene that lends its light.</summary>
    private const string LightScene = "hero";

    /// <summary>Four bytes a pixel, red first, rows from the top; colours aren't multiplied with their opacity.</summary>
    public static byte[] Render(WorldArt art, string figure, int size, PortraitView view)
    {
        var poser = new FigurePoser(art.Figure(figure));
        var clip = poser.Model.Clips["show"];
        poser.Add(clip, clip.Length * .6f);
        var picture = new FigurePicture(poser, PortraitCamera.For(view, poser), art.Light(LightScene), size * Samples, Samples);
        return Shrink(picture.Draw(), size);
    }

    private static byte[] Shrink(Vector4[] samples, int size)
    {
        var pixels = new byte[size * size * 4];
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++)
            {
                var sum = Vector4.Zero;
                for (int row = 0; row < Samples; row++)
                    for (int column = 0; column < Samples; column++)
                        sum += samples[(y * Samples + row) * size * Samples + x * Samples + column];
                if (sum.W == 0) continue;
                var colour = new Vector4(sum.X, sum.Y, sum.Z, 0) / sum.W;
                colour.W = sum.W / (Samples * Samples);
                colour = Vector4.Clamp(colour, Vector4.Zero, Vector4.One) * 255;
                for (int channel = 0; channel < 4; channel++)
                    pixels[(y * size + x) * 4 + channel] = (byte)MathF.Round(colour[channel]);
            }
        return pixels;
    }
}
