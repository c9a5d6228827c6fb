/*
 * Plans one job for each atlas that a table or a drawing folder names, and builds its pages when
 * the job runs. Jobs matches the wishes from the tables with the drawings at hand; what has no
 * drawing is left to MadeSprites. Build then loads or makes the pictures, packs them, writes an
 * entry for each and copies them into pages. Pictures and places are two lists joined by index, so
 * their order must not change after packing.
 */
namespace ContentBuilder.Sprites;

using System.Text;
using System.Text.Json.Nodes;
using ContentBuilder.Tables;

/// <summary>
/// Makes the atlases. An atlas holds the drawings of its folder and whatever the icon table and names.csv want from it; it is a
/// JSON file with the place of every sprite, and its pages.
/// </summary>
public sealed class AtlasBuilder(SourceTree files)
{
    private const int Edge = 2;

    /// <summary>A name that the game uses for a sprite, and where it is written.</summary>
    private sealed record Wish(string Atlas, string Name, string Sprite, string Place, int Line);

    private sealed record Picture(string Name, Pixels Pixels, JsonNode? Layout);

    /// <summary>
    /// Shared by all jobs, so that a figure drawn for one atlas is reused in the next.
    /// </summary>
    private readonly MadeSprites made = new(files);

    public IEnumerable<Job> Jobs()
    {
        var wishes = Wishes("tables/Icon.csv", "AtlasName", "SpriteName", "SpriteName")
            .Concat(Wishes("sprites/names.csv", "Atlas", "Name", "Sprite")).ToLookup(w => w.Atlas);
        var drawings = files.Below("sprites").Where(f => f.Path.StartsWith("UI_Atlas", StringComparison.Ordinal)).ToLookup(f => f.Path.Split('/')[0]);
        foreach (var atlas in wishes.Select(w => w.Key).Union(drawings.Select(d => d.Key)))
        {
            // Subfolders are flattened here, and ToDictionary throws when two drawings of one
            // atlas have the same file name.
            var own = drawings[atlas].Where(f => f.File.Extension == ".svg").ToDictionary(f => Path.GetFileName(f.Path), f => f.File);
            // The first wish for a name wins, so Icon.csv goes before names.csv.
            var wanted = wishes[atlas].DistinctBy(w => w.Name).ToList();
            var toMake = wanted.Where(w => !own.ContainsKey(w.Sprite)).DistinctBy(w => w.Sprite).ToList();
            var sources = drawings[atlas].Select(f => f.File).Concat(toMake.SelectMany(w => made.Sources(w.Sprite))).DistinctBy(f => f.FullName).ToList();
            // The tables are not among the sources. A row that gives a sprite another name would
            // touch no source file, so the pairs go into the settings.
            var names = string.Join('|', wanted.Select(w => w.Name + "=" + w.Sprite));
            var job = new Job("atlas " + atlas, sources, () => Build(atlas, own, wanted, toMake)) { Settings = names };
            yield return toMake.Any(w => MadeSprites.IsPortrait(w.Sprite)) ? job with { Version = "1" } : job;
        }
    }

    private IEnumerable<Wish> Wishes(string path, string atlas, string name, string sprite)
    {
        var file = new FileInfo(files.Full(path));
        if (!file.Exists) return [];
        var table = new Table("", files.Show(file), File.ReadAllText(file.FullName));
        // Columns are found by name, so their order in the table is free; -1 marks a missing one.
        var columns = new[] { atlas, name, sprite }.Select(c => table.Columns.ToList().FindIndex(t => t.Name == c)).ToList();
        if (columns.Contains(-1))
            throw new ContentException(files.Show(file), 1, $"expected the columns {atlas}, {name} and {sprite}");
        return table.Rows.Select(r => new Wish(r.Cells[columns[0]] ?? "", r.Cells[columns[1]] ?? "", r.Cells[columns[2]] ?? "", files.Show(file), r.Line))
            .Where(w => w.Atlas.Length > 0 && !IsLoose(w));
    }

    /// <summary>A row may name a large picture, with its folder in the place of the atlas.</summary>
    private bool IsLoose(Wish wish) => File.Exists(files.Full($"pictures/UI_NotAtlas_Resources/{wish.Atlas}/{wish.Sprite}.svg"));

    private List<Product> Build(string atlas, Dictionary<string, FileInfo> own, List<Wish> wanted, List<Wish> toMake)
    {
        var layout = JsonSource.Read(files, $"sprites/{atlas}/slices.json");
        // Threads finish in any order, so the ordinal sort is what gives the same packing each
        // time. Names are unique, as toMake leaves out what has a drawing.
        var pictures = own.AsParallel().Select(d => new Picture(d.Key, SvgPicture.Load(d.Value.FullName, files.Show(d.Value)), layout[d.Key]))
            .Concat(toMake.AsParallel().Select(w => new Picture(w.Sprite, made.Make(w.Sprite) ?? throw new ContentException(w.Place, w.Line,
                $"expected a sprite in {atlas} or a text and a kind, such as 剑-weapon, or a thing, such as pill:red; found {w.Sprite}"), null)))
            .OrderBy(p => p.Name, StringComparer.Ordinal).ToList();

        // Cells start and end at multiples of 4, so that the first two mip levels never mix neighbours either.
        var places = Packer.Pack([.. pictures.Select(s => (Cell(s.Pixels.Width), Cell(s.Pixels.Height)))]);
        var pages = places.Select(p => p.Page).Distinct().Order().ToList();
        var entries = new JsonObject();
        for (int i = 0; i < pictures.Count; i++)
            entries[pictures[i].Name] = Entry(pictures[i], places[i]);
        // The other names get a copy of their sprite's entry and no second picture. A picture of
        // the same name goes before the wish. The copy is needed because a JSON node can have only
        // one parent.
        foreach (var wish in wanted.Where(w => !entries.ContainsKey(w.Name)))
            entries[wish.Name] = entries[wish.Sprite]!.DeepClone();
        var json = new JsonObject { ["pages"] = new JsonArray([.. pages.Select(p => (JsonNode)$"{atlas}-{p}.png")]), ["sprites"] = entries };

        var products = pages.AsParallel().AsOrdered().Select(page =>
        {
            var mine = Enumerable.Range(0, pictures.Count).Where(i => places[i].Page == page).ToList();
            // A page is just as large as its outermost cells need. It has at least one, since the
            // page numbers come from the places themselves.
            var width = mine.Max(i => places[i].X + Cell(pictures[i].Pixels.Width));
            var height = mine.Max(i => places[i].Y + Cell(pictures[i].Pixels.Height));
            var pixels = new Pixels(width, height, new byte[width * height * 4]);
            foreach (var i in mine)
                pictures[i].Pixels.CopyInto(pixels, places[i].X + Edge, places[i].Y + Edge, Edge);
            return new Product($"Resources/Atlas/{atlas}-{page}.png", pixels.ToPng());
        }).ToList();
        products.Add(new($"Resources/Atlas/{atlas}.json", Encoding.UTF8.GetBytes(json.ToJsonString())));
        return products;
    }

    private static JsonObject Entry(Picture picture, (int Page, int X, int Y) place)
    {
        var entry = new JsonObject
        {
            ["page"] = place.Page,
            ["x"] = place.X + Edge,
            ["y"] = place.Y + Edge,
            ["w"] = picture.Pixels.Width,
            ["h"] = picture.Pixels.Height,
        };
        // Keys from slices.json come last, so one called x or w would replace the value above.
        foreach (var (key, value) in picture.Layout as JsonObject ?? [])
            entry[key] = value!.DeepClone();
        return entry;
    }

    /// <summary>
    /// Adds the edge on both sides and rounds up to a multiple of 4: 60 gives 64, and 61 gives 68.
    /// </summary>
    private static int Cell(int size) => (size + 2 * Edge + 3) / 4 * 4;
}
