/*
 * Turns a text into a QR code and paints it into a square texture, with a block of equal pixels
 * for each module.
 */
namespace NorPlugin.UI;

using Engine;
using QRCoder;

/// <summary>Texts, mostly addresses, as pictures that a phone can read.</summary>
public static class QRGenerator
{
    private const int PIXELS_PER_MODULE = 20;

    public static Texture EncodeString(string text) => EncodeString(text, Color.Black, Color.White);

    public static Texture EncodeString(string text, Color darkColor, Color lightColor,
        QRCodeGenerator.ECCLevel errorCorrectionLevel = QRCodeGenerator.ECCLevel.L)
    {
        using var code = QRCodeGenerator.GenerateQrCode(text, errorCorrectionLevel, forceUtf8: true);
        var modules = code.ModuleMatrix;
        var size = modules.Count * PIXELS_PER_MODULE;
        // Four bytes a pixel: 29 modules a side make 580 pixels and 1,345,600 bytes.
        var pixels = new byte[size * size * 4];
        for (int y = 0; y < size; y++)
            for (int x = 0; x < size; x++)
            {
                // Whole-number division gives pixels 0 to 19 module 0, and pixel 20 module 1.
                var color = modules[y / PIXELS_PER_MODULE][x / PIXELS_PER_MODULE] ? darkColor : lightColor;
                BitConverter.TryWriteBytes(pixels.AsSpan((y * size + x) * 4), color.Packed);
            }
        return Texture.FromPixels(size, size, pixels, "QR");
    }
}
