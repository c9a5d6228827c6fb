namespace ContentBuilder.Sprites;

using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using Engine;

/// <summary>
/// Sprites that need no file of their own, because their name says what they show: a text and a kind (剑-weapon, 世界-label,
/// 侠-seal), or a figure and the ground behind it (spear-human).
/// </summary>
public sealed class MadeSprites(SourceTree files)
{
    private const int PortraitSize = 200;

    private readonly Lazy<JsonObject> kinds = new(() => JsonSource.Read(files, "sprites/tiles/kinds.json"));
    private readonly Lazy<WorldArt> world = new(() => new(files.Full("world")));

    // Two atlases show the same people, and drawing one takes longer than anything else here.
    private readonly ConcurrentDictionary<string, Lazy<byte[]>> figures = new();

    public static bool IsPortrait(string name) => name.Split('-') is [_, "human" or "monster" or "immortal"];

    /// <summary>What the sprite is made from.</summary>
    public IEnumerable<FileInfo> Sources(string name) => files.Below("sprites/tiles").Select(f => f.File)
        .Concat(IsPortrait(name) ? files.Below("world", ".xml").Where(f => !f.Path.StartsWith("scenes/", StringComparison.Ordinal) || f.Path == "scenes/hero")
            .Select(f => f.File).Append(Ground(name)) : []);

    /// <summary>Null when the name is none of the forms above.</summary>
    public Pixels? Make(string name)
    {
        if (name.Split('-', 2) is not [{ Length: > 0 } subject, var kind])
            return null;
        if (IsPortrait(name))
            return world.Value.HasFigure(subject) ? Portrait(name, subject) : null;
        if (kind == "seal")
            return Draw("seal", svg => svg.Replace("{GLYPH}", Glyphs.Outline(subject, subject.Length == 1 ? 62 : 38, 49, 49).Path));
        if (kind == "label")
        {
            var width = (int)MathF.Ceiling(Glyphs.Outline(subject, 44, 0, 0).Width) + 12;
            return Draw("label", svg => svg.Replace("{WIDTH}", width.ToString()).Replace("{GLYPH}", Glyphs.Outline(subject, 44, width / 2f, 30).Path));
        }
        if (kinds.Value[kind] is not JsonValue emblem)
            return null;
        return Draw("tile", svg => svg.Replace("{FRAME}", "").Replace("{EMBLEM}", (string?)emblem)
            .Replace("{GLYPH}", Glyphs.Outline(subject, 94, 80, 80).Path));
    }

    private Pixels Draw(string template, Func<string, string> fill)
    {
        var file = new FileInfo(files.Full($"sprites/tiles/{template}.svg"));
        return SvgPicture.Parse(fill(File.ReadAllText(file.FullName)), files.Show(file));
    }

    private FileInfo Ground(string name) => new(files.Full($"sprites/UI_Atlas_Menu/hero-ground-{name.Split('-')[1]}.svg"));

    private Pixels Portrait(string name, string figure)
    {
        var ground = SvgPicture.Load(Ground(name).FullName, files.Show(Ground(name)), PortraitSize);
        var picture = figures.GetOrAdd(figure, f => new(() => Engine.Portrait.Render(world.Value, f, PortraitSize, PortraitView.Bust))).Value;
        for (var i = 0; i < picture.Length; i += 4)
            for (var c = 0; c < 4; c++)
            {
                int alpha = picture[i + 3], colour = c == 3 ? 255 : picture[i + c];
                ground.Data[i + c] = (byte)((colour * alpha + ground.Data[i + c] * (255 - alpha) + 127) / 255);
            }
        return ground;
    }
}
