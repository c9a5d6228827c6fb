namespace Desktop.Drawing;

using System.Numerics;
using System.Runtime.InteropServices;
using Engine;
using Raylib_cs;

/// <summary>The pixels of a picture file with all its smaller copies, one behind the other.</summary>
internal sealed unsafe class PictureFile : IDisposable
{
    /// <summary>Red, green, blue, opacity.</summary>
    public byte* Pixels { get; private set; }
    public int Levels { get; private set; }

    /// <summary>Without data when the file is gone, broken, or no longer the picture that the engine knows. The caller unloads it.</summary>
    public static Raylib_cs.Image Decode(Texture texture)
    {
        byte* bytes = null;
        try
        {
            using var file = texture.OpenFile!();
            int length = (int)file.Length;
            // As arrays, the large files would bring on one full collection after another.
            bytes = (byte*)NativeMemory.Alloc((nuint)length);
            file.ReadExactly(new Span<byte>(bytes, length));
            using var kind = ".png".ToAnsiBuffer();
            var image = Raylib.LoadImageFromMemory(kind.AsPointer(), bytes, length);
            if ((image.Width, image.Height) == (texture.Width, texture.Height)) return image;
            Raylib.UnloadImage(image);
            return default;
        }
        catch (IOException)
        {
            return default;
        }
        finally
        {
            NativeMemory.Free(bytes);
        }
    }

    /// <summary>Null when the file is no picture. To be disposed of once it is on the card.</summary>
    public static PictureFile? Read(Texture texture)
    {
        var image = Decode(texture);
        if (image.Data == null) return null;
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        var made = new PictureFile();
        made.Copy((byte*)image.Data, image.Width, image.Height);
        Raylib.UnloadImage(image);
        return made;
    }

    private void Copy(byte* picture, int width, int height)
    {
        Levels = 1 + BitOperations.Log2((uint)Math.Max(width, height));
        int bytes = 0;
        for (int level = 0; level < Levels; level++) bytes += Math.Max(1, width >> level) * Math.Max(1, height >> level) * 4;
        Pixels = (byte*)NativeMemory.Alloc((nuint)bytes);
        NativeMemory.Copy(picture, Pixels, (nuint)(width * height * 4));
        var from = Pixels;
        for (int i = 1; i < Levels; i++)
        {
            var to = from + width * height * 4;
            Shrink(from, width, height, to);
            from = to;
            width = Half(width);
            height = Half(height);
        }
    }

    private static int Half(int length) => Math.Max(1, length / 2);

    /// <summary>Each pixel is the average of up to four.</summary>
    private static void Shrink(byte* from, int width, int height, byte* to)
    {
        int right = width > 1 ? 4 : 0, below = height > 1 ? width * 4 : 0;
        for (int y = 0; y < Half(height); y++)
        {
            var row = from + y * 2 * width * 4;
            for (int x = 0; x < Half(width); x++, row += 8)
                for (int c = 0; c < 4; c++)
                    *to++ = (byte)((row[c] + row[c + right] + row[c + below] + row[c + right + below] + 2) / 4);
        }
    }

    public void Dispose()
    {
        NativeMemory.Free(Pixels);
        Pixels = null;
    }
}
