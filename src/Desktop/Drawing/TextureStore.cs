namespace Desktop.Drawing;

using Engine;
using Raylib_cs;
using SDL;

/// <summary>The pictures that the graphics card holds: uploaded when first drawn, again when they change, and dropped when long unused.</summary>
internal sealed unsafe class TextureStore
{
    /// <summary>Seconds after which an unused picture makes room.</summary>
    private const int Patience = 30;
    private const int LargestFine = 1200;
    private const int LargePicture = 512 * 512;

    private const int MinFilter = 0x2801, MagFilter = 0x2800, WrapX = 0x2802, WrapY = 0x2803;
    private const int Linear = 0x2601, Nearest = 0x2600, LinearInMipmap = 0x2701, Repeat = 0x2901, Clamp = 0x812F;

    private sealed class Upload
    {
        public uint Id;
        public int Version;
        public int LastUsed;
        public bool Repeats;

        /// <summary>For pictures that cameras draw into.</summary>
        public uint Target;
        public int Fineness;
    }

    private readonly Dictionary<Texture, Upload> uploads = [];
    private readonly Dictionary<Texture, Task<PictureFile?>> coming = [];
    private readonly List<Texture> unused = [];

    /// <summary>Pictures that cameras drew can't be made again, so they stay as long as anybody knows them.</summary>
    private readonly List<(WeakReference<Texture> Texture, Upload Upload)> resting = [];
    private int second;
    private bool isHalved;

    /// <summary>Whether it can be drawn without waiting. If its file has yet to be read, that begins now, beside the frame.</summary>
    public bool IsAtHand(Texture? texture)
    {
        if (texture?.OpenFile is null || uploads.ContainsKey(texture)) return true;
        if (!coming.TryGetValue(texture, out var reading)) coming[texture] = reading = Read(texture);
        return reading.IsCompleted;
    }

    /// <summary>On its own: its lambda would cost IsAtHand garbage at every call.</summary>
    private static Task<PictureFile?> Read(Texture texture) => Task.Run(() => PictureFile.Read(texture));

    /// <summary>Everything that is seen was drawn: what else was read isn't wanted any more.</summary>
    public void DropUndrawn()
    {
        foreach (var reading in coming.Values) reading.ContinueWith(static read => read.Result?.Dispose());
        coming.Clear();
    }

    /// <summary>The card's number for a picture; a missing or broken one is a white pixel.</summary>
    public uint Find(Texture? texture)
    {
        texture ??= Texture.White;
        if (!uploads.TryGetValue(texture, out var upload))
            uploads[texture] = upload = texture is RenderTexture target
                ? Wake(target) ?? Create(target)
                : new() { Id = Send(texture), Version = texture.Version };
        else if (upload.Version != texture.Version)
        {
            bool isNext = upload.Version == texture.Version - 1;
            upload.Version = texture.Version;
            if (!isNext || !SendRows(texture, upload.Id))
            {
                Drop(upload.Id);
                upload.Id = Send(texture);
                upload.Repeats = false;
            }
        }
        if (upload.Repeats != texture.Repeats)
        {
            upload.Repeats = texture.Repeats;
            Rlgl.TextureParameters(upload.Id, WrapX, texture.Repeats ? Repeat : Clamp);
            Rlgl.TextureParameters(upload.Id, WrapY, texture.Repeats ? Repeat : Clamp);
        }
        upload.LastUsed = second;
        return upload.Id;
    }

    /// <summary>The card's number for drawing into a picture.</summary>
    public uint FindTarget(RenderTexture texture)
    {
        Find(texture);
        return uploads[texture].Target;
    }

    /// <summary>How many pixels it has for each that was asked for, along each side.</summary>
    public int Fineness(RenderTexture texture)
    {
        Find(texture);
        return uploads[texture].Fineness;
    }

    private static Upload Create(RenderTexture texture)
    {
        // The window has smooth edges by itself, a picture only when it is drawn larger than it is shown.
        int fineness = GameWindow.HasGraphicsCard && Math.Max(texture.Width, texture.Height) <= LargestFine ? 2 : 1;
        int width = texture.Width * fineness, height = texture.Height * fineness;
        uint id = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        SetFilter(id, Linear, Linear);
        uint depth = Rlgl.LoadTextureDepth(width, height, true), target = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(target, id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.FramebufferAttach(target, depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        if (!Rlgl.FramebufferComplete(target)) Log.Error($"The graphics card gives no place for the picture {texture.Name}");
        Rlgl.DisableFramebuffer();
        return new() { Id = id, Target = target, Fineness = fineness };
    }

    public void NextFrame(int now)
    {
        // A small window shows only the smaller copies of large pictures. Without a graphics card, their full size would be most of the program's memory.
        bool wasHalved = isHalved;
        isHalved = !GameWindow.HasGraphicsCard && Screen.IsSmall;
        if (second == now && wasHalved == isHalved) return;
        second = now;
        foreach (var (texture, upload) in uploads)
            if (texture is RenderTexture ? second - upload.LastUsed > 1 : second - upload.LastUsed > Patience || wasHalved != isHalved) unused.Add(texture);
        foreach (var texture in unused)
        {
            uploads.Remove(texture, out var upload);
            if (texture is RenderTexture) resting.Add((new(texture), upload!));
            else Drop(upload!.Id);
        }
        if (unused.Count > 0) NativeHeap.GiveRestBack();
        unused.Clear();
        DropForgotten();
    }

    /// <summary>Pictures that cameras drew and nobody knows any more.</summary>
    private void DropForgotten()
    {
        for (int i = resting.Count - 1; i >= 0; i--)
        {
            if (resting[i].Texture.TryGetTarget(out _)) continue;
            // The depth part goes with its framebuffer.
            Rlgl.UnloadFramebuffer(resting[i].Upload.Target);
            Drop(resting[i].Upload.Id);
            resting.RemoveAt(i);
        }
    }

    private Upload? Wake(RenderTexture texture)
    {
        int at = resting.FindIndex(r => r.Texture.TryGetTarget(out var known) && ReferenceEquals(known, texture));
        if (at < 0) return null;
        var upload = resting[at].Upload;
        resting.RemoveAt(at);
        return upload;
    }

    /// <summary>Only what changed; false when the picture has smaller copies, which would be left behind.</summary>
    private static bool SendRows(Texture texture, uint id)
    {
        if (!texture.HasOneSize || texture.Pixels is not { } pixels || id == Rlgl.GetTextureIdDefault()) return false;
        var (first, count) = texture.ChangedRows;
        fixed (byte* rows = &pixels[first * texture.Width * texture.BytesPerPixel])
            Rlgl.UpdateTexture(id, 0, first, texture.Width, count, FormatOf(texture), rows);
        return true;
    }

    private uint Send(Texture texture)
    {
        if (texture.Pixels is { } pixels)
        {
            if (pixels.Length >= texture.Width * texture.Height * texture.BytesPerPixel)
                fixed (byte* first = pixels) return Send(first, texture.Width, texture.Height, texture);
            Log.Error($"The picture {texture.Name} has fewer pixels than it says");
            return Rlgl.GetTextureIdDefault();
        }
        using var file = coming.Remove(texture, out var reading) ? reading.GetAwaiter().GetResult() : PictureFile.Read(texture);
        var (width, height) = (texture.Width, texture.Height);
        if (file is not null && isHalved && width * height >= LargePicture && Math.Min(width, height) > 1 && !texture.IsSharp)
            return Send(file.Pixels + width * height * 4, width / 2, height / 2, texture, file.Levels - 1);
        if (file is not null) return Send(file.Pixels, width, height, texture, file.Levels);
        Log.Error($"The picture {texture.Name} cannot be read");
        return Rlgl.GetTextureIdDefault();
    }

    /// <param name="levels">How many smaller copies follow the picture, itself included.</param>
    private static uint Send(byte* pixels, int width, int height, Texture texture, int levels = 1)
    {
        bool isSharp = texture.IsSharp, needsCopies = !isSharp && !texture.HasOneSize && width > 1 && height > 1;
        if (!needsCopies) levels = 1;
        uint id = Rlgl.LoadTexture(pixels, width, height, FormatOf(texture), levels);
        if (texture.IsWhite) Whiten(id);
        if (needsCopies && levels == 1) Rlgl.GenTextureMipmaps(id, width, height, PixelFormat.UncompressedR8G8B8A8, &levels);
        SetFilter(id, isSharp ? Nearest : levels > 1 ? LinearInMipmap : Linear, isSharp ? Nearest : Linear);
        return id;
    }

    private static PixelFormat FormatOf(Texture texture) => texture.IsWhite ? PixelFormat.UncompressedGrayscale : PixelFormat.UncompressedR8G8B8A8;

    /// <summary>Lets shaders see the only channel as opacity. Rlgl shows it as grey.</summary>
    private static void Whiten(uint id)
    {
        const int Flat = 0x0DE1, Shown = 0x8E46, One = 1, Red = 0x1903;
        var channels = stackalloc int[] { One, One, One, Red };
        Rlgl.EnableTexture(id);
        ((delegate* unmanaged[Cdecl]<int, int, int*, void>)SDL3.SDL_GL_GetProcAddress("glTexParameteriv"))(Flat, Shown, channels);
    }

    private static void SetFilter(uint id, int smaller, int larger)
    {
        Rlgl.TextureParameters(id, MinFilter, smaller);
        Rlgl.TextureParameters(id, MagFilter, larger);
        Rlgl.TextureParameters(id, WrapX, Clamp);
        Rlgl.TextureParameters(id, WrapY, Clamp);
    }

    private static void Drop(uint id)
    {
        if (id != Rlgl.GetTextureIdDefault()) Rlgl.UnloadTexture(id);
    }
}
