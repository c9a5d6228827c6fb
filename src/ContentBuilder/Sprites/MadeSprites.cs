namespace ContentBuilder.Sprites;

using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using Engine;

/// <summary>
/// Sprites that need no file of their own, because their name says what they show: a text and a kind (剑-weapon, 世界-label,
/// VIP3-badge, 侠-seal), a figure and the ground behind it (spear-human), or a thing with its tint and the character in its corner (page:red:剑).
/// </summary>
public sealed class MadeSprites(SourceTree files)
{
    private const int PortraitSize = 200;

    private readonly Lazy<JsonObject> kinds = new(() => JsonSource.Read(files, "sprites/tiles/kinds.json"));
    private readonly Lazy<JsonObject> tints = new(() => JsonSource.Read(files, "sprites/things/tints.json"));
    private readonly Lazy<WorldArt> world = new(() => new(files.Full("world")));

    // Two atlases show the same people, and drawing one takes longer than anything else here.
    private readonly ConcurrentDictionary<string, Lazy<byte[]>> figures = new();

    public static bool IsPortrait(string name) => name.Split('-') is [_, "human" or "monster" or "immortal"];

    /// <summary>What the sprite is made from.</summary>
    public IEnumerable<FileInfo> Sources(string name) => files.Below("sprites/tiles").Select(f => f.File).Concat(Glyphs.Fonts.Take(1))
        .Concat(ThingFile(name) is { Exists: true } thing ? [thing, new(files.Full("sprites/things/tints.json"))] : [])
        .Concat(SkillFrame(name) is { } frame ? [frame] : [])
        .Concat(IsPortrait(name) ? files.Below("world", ".xml").Where(f => !f.Path.StartsWith("scenes/", StringComparison.Ordinal) || f.Path == "scenes/hero")
            .Select(f => f.File).Append(Ground(name)) : []);

    /// <summary>Null when the name is none of the forms above.</summary>
    public Pixels? Make(string name)
    {
        if (ThingFile(name) is { Exists: true } thing) return Thing(thing, name.Split(':'));
        if (name.Split('-', 2) is not [{ Length: > 0 } subject, var kind]) return null;
        if (IsPortrait(name)) return world.Value.HasFigure(subject) ? Portrait(name, subject) : null;
        if (kind == "seal") return Draw("seal", svg => svg.Replace("{GLYPH}", Glyphs.Outline(subject, subject.Length == 1 ? 62 : 38, 49, 49).Path));
        if (kind is "label" or "badge")
        {
            var width = (int)MathF.Ceiling(Glyphs.Outline(subject, 44, 0, 0).Width) + (kind == "badge" ? 28 : 12);
            return Draw(kind, svg => svg.Replace("{WIDTH}", width.ToString()).Replace("{GLYPH}", Glyphs.Outline(subject, 44, width / 2f, 30).Path));
        }
        if (kinds.Value[kind] is not JsonValue emblem) return null;
        var tile = Draw("tile", svg => svg.Replace("{FRAME}", "").Replace("{EMBLEM}", (string?)emblem)
            .Replace("{GLYPH}", Glyphs.Outline(subject, 94, 80, 80).Path));
        return SkillFrame(name) is { } frame ? Over(SvgPicture.Load(frame.FullName, files.Show(frame), tile.Width), tile) : tile;
    }

    private Pixels Draw(string template, Func<string, string> fill)
    {
        var file = new FileInfo(files.Full($"sprites/tiles/{template}.svg"));
        return SvgPicture.Parse(fill(File.ReadAllText(file.FullName)), files.Show(file));
    }

    private FileInfo ThingFile(string name) => new(files.Full($"sprites/things/{name.Split(':')[0]}.svg"));

    /// <summary>Null when the drawing wants a tint and the name gives none that is known.</summary>
    private Pixels? Thing(FileInfo file, string[] name)
    {
        var svg = File.ReadAllText(file.FullName);
        if (name.Length > 1 && tints.Value[name[1]] is JsonObject tint)
            svg = svg.Replace("{MAIN}", (string?)tint["MAIN"]).Replace("{DEEP}", (string?)tint["DEEP"]);
        if (svg.Contains('{')) return null;
        var thing = SvgPicture.Parse(svg, files.Show(file));
        if (name is not [_, _, var corner]) return thing;
        // Drawn apart, so that the fill rule of the thing doesn't reach the character.
        return Over(thing, Draw("corner-seal", drawing => drawing.Replace("{GLYPH}", Glyphs.Outline(corner, 94, 80, 80).Path)));
    }

    /// <summary>Lays one picture on another of its size.</summary>
    private static Pixels Over(Pixels below, Pixels above)
    {
        for (int i = 0; i < below.Data.Length; i++)
            below.Data[i] = (byte)(above.Data[i] + below.Data[i] * (255 - above.Data[i | 3]) / 255);
        return below;
    }

    /// <summary>A skill has no grade that would colour it, so its kind does.</summary>
    private FileInfo? SkillFrame(string name) => name.Split('-') is [_, "skill", var kind]
        ? new(files.Full($"sprites/UI_Atlas_Menu/item-frame-{kind switch { "attack" => 5, "heal" => 1, _ => 2 }}.svg"))
        : null;

    private FileInfo Ground(string name) => new(files.Full($"sprites/UI_Atlas_Menu/hero-ground-{name.Split('-')[1]}.svg"));

    private Pixels Portrait(string name, string figure)
    {
        var ground = SvgPicture.Load(Ground(name).FullName, files.Show(Ground(name)), PortraitSize);
        var picture = figures.GetOrAdd(figure, f => new(() => Engine.Portrait.Render(world.Value, f, PortraitSize, PortraitView.Bust))).Value;
        for (int i = 0; i < picture.Length; i += 4)
            for (int c = 0; c < 4; c++)
            {
                int alpha = picture[i + 3], colour = c == 3 ? 255 : picture[i + c];
                ground.Data[i + c] = (byte)((colour * alpha + ground.Data[i + c] * (255 - alpha) + 127) / 255);
            }
        return ground;
    }
}
