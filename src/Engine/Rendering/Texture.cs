namespace Engine;

using System.Buffers.Binary;

/// <summary>A picture. The renderer decodes and uploads it at first use; the game only needs its size.</summary>
public class Texture : Asset
{
    public int Width { get; protected set; }
    public int Height { get; protected set; }

    /// <summary>Opens the encoded picture file; null when <see cref="Pixels"/> holds the picture.</summary>
    [ClosedToScripts]
    public Func<Stream>? OpenFile { get; private init; }

    /// <summary>Rows from the top, four bytes a pixel (red, green, blue, opacity), or only the last when it <see cref="IsWhite"/>.</summary>
    public byte[]? Pixels { get; private set; }

    /// <summary>All white, in different opacities, as letters are before they are tinted.</summary>
    public bool IsWhite { get; private init; }

    public int BytesPerPixel => IsWhite ? 1 : 4;

    /// <summary>Grows with every change of the pixels, so that the renderer knows when to upload again.</summary>
    public int Version { get; private set; }

    public bool Repeats { get; set; }
    public bool IsSharp { get; set; }

    /// <summary>Never drawn much smaller than it is, so it needs no smaller copies.</summary>
    public bool HasOneSize { get; set; }

    public static Texture? FromPng(byte[] png) => FromPng(() => new MemoryStream(png, writable: false));

    /// <summary>Reads no more than the size: the rest stays where it is until the picture is drawn.</summary>
    internal static Texture? FromPng(Func<Stream> open)
    {
        Span<byte> head = stackalloc byte[24];
        using (var png = open())
            if (png.ReadAtLeast(head, head.Length, throwOnEndOfStream: false) < head.Length || head is not [0x89, (byte)'P', ..]) return null;
        return new Texture
        {
            OpenFile = open,
            Width = BinaryPrimitives.ReadInt32BigEndian(head[16..]),
            Height = BinaryPrimitives.ReadInt32BigEndian(head[20..]),
        };
    }

    public static Texture FromPixels(int width, int height, byte[] rgba, string name = "") =>
        new() { Name = name, Width = width, Height = height, Pixels = rgba };

    public static Texture FromOpacity(int width, int height, byte[] opacity, string name) =>
        new() { Name = name, Width = width, Height = height, Pixels = opacity, IsWhite = true };

    /// <summary>The rows that differ from the version before this one; a renderer that is further behind needs them all.</summary>
    public (int First, int Count) ChangedRows { get; private set; }

    /// <summary>Some rows of <see cref="Pixels"/> were written in place.</summary>
    public void RowsChanged(int first, int count)
    {
        ChangedRows = (first, count);
        Version++;
    }

    public static Texture White => white ??= FromPixels(1, 1, [255, 255, 255, 255], "white");
    private static Texture? white;
}

/// <summary>A picture that a camera draws into.</summary>
public sealed class RenderTexture : Texture
{
    public RenderTexture(int width, int height, string name = "")
    {
        Width = width;
        Height = height;
        Name = name;
        GC.AddMemoryPressure(Bytes);
    }

    // The object is small, but the graphics card keeps colour and depth for it until it is collected.
    private long Bytes => Math.Max(1, 8L * Width * Height);

    ~RenderTexture() => GC.RemoveMemoryPressure(Bytes);
}
