namespace Engine;

using System.Numerics;
using System.Text.Json;

/// <summary>Distances from the edges of a rectangle, in the order top, right, bottom, left.</summary>
public readonly record struct Edges(float Top, float Right, float Bottom, float Left) : IParsable<Edges>
{
    /// <summary>One number for all sides or "top right bottom left".</summary>
    public static Edges Parse(string text, IFormatProvider? provider = null) => TemplateValues.Numbers(text) switch
    {
        [var all] => new(all, all, all, all),
        [var t, var r, var b, var l] => new(t, r, b, l),
        _ => throw new FormatException("edges are one number or \"top right bottom left\""),
    };

    public static bool TryParse(string? text, IFormatProvider? provider, out Edges result)
    {
        try { result = Parse(text ?? "", provider); return true; }
        catch (FormatException) { result = default; return false; }
    }

    public bool IsZero => Top == 0 && Right == 0 && Bottom == 0 && Left == 0;
    public float Width => Left + Right;
    public float Height => Top + Bottom;
}

/// <summary>A named part of a texture.</summary>
public sealed class Sprite : Asset
{
    public required Texture Texture { get; init; }

    /// <summary>In pixels of the texture, from its upper left corner.</summary>
    public required (float X, float Y, float Width, float Height) Area { get; init; }

    /// <summary>The same in shares of the texture: left, top, right, bottom.</summary>
    public Vector4 Uv => new(
        Area.X / Texture.Width, Area.Y / Texture.Height, (Area.X + Area.Width) / Texture.Width, (Area.Y + Area.Height) / Texture.Height);

    /// <summary>What does not stretch when the sprite is drawn larger or smaller.</summary>
    public Edges Slice { get; init; }

    /// <summary>How far the drawing reaches beyond the logical box (shadows, bevels).</summary>
    public Edges Pad { get; init; }

    /// <summary>The logical size in design pixels.</summary>
    public Vector2 Size => new(Area.Width - Pad.Width, Area.Height - Pad.Height);

    public static Sprite Whole(Texture texture) => new() { Name = texture.Name, Texture = texture, Area = (0, 0, texture.Width, texture.Height) };
}

/// <summary>Sprites that share pages of texture, by name.</summary>
public sealed class Atlas : Asset
{
    private readonly Dictionary<string, Sprite> sprites = [];

    public IReadOnlyDictionary<string, Sprite> Sprites => sprites;

    public Sprite? Get(string name) => sprites.GetValueOrDefault(name);

    private sealed record Description(string[] pages, Dictionary<string, Entry> sprites);
    private sealed record Entry(int page, float x, float y, float w, float h, float[]? slice, float[]? pad);

    internal static Atlas? Read(AssetSource source, string path, byte[] json)
    {
        var d = JsonSerializer.Deserialize<Description>(json);
        if (d?.sprites is null) return null;
        var folder = path[..(path.LastIndexOf('/') + 1)];
        var pages = d.pages.Select(p => Resources.TextureOf(source, folder + Path.GetFileNameWithoutExtension(p))
            ?? throw new FileNotFoundException($"the page {p} is missing")).ToArray();
        var atlas = new Atlas { Name = path[folder.Length..] };
        foreach (var (name, e) in d.sprites)
            atlas.sprites[name] = new Sprite
            {
                Name = name,
                Texture = pages[e.page],
                Area = (e.x, e.y, e.w, e.h),
                Slice = EdgesOf(e.slice),
                Pad = EdgesOf(e.pad),
            };
        return atlas;

        static Edges EdgesOf(float[]? v) => v is { Length: 4 } ? new(v[0], v[1], v[2], v[3]) : default;
    }
}
