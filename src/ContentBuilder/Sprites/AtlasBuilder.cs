namespace ContentBuilder.Sprites;

using System.Text.Json.Nodes;

/// <summary>
/// Makes the atlases: every folder of sprites is one. An atlas is a JSON file with the place of every sprite, and its pages.
/// </summary>
public static class AtlasBuilder
{
    private const int Edge = 2;

    private sealed record Sprite(string Name, Pixels Pixels, JsonNode? Layout);

    public static Job Job(SourceTree files)
    {
        var sources = files.Below("sprites").Select(f => f.File).ToList();
        return new("sprites", sources, () =>
        {
            var atlases = files.Below("sprites", ".svg").Where(f => f.Path.StartsWith("UI_Atlas")).GroupBy(f => f.Path.Split('/')[0]);
            return atlases.SelectMany(atlas => Build(files, atlas.Key, [.. atlas])).ToList();
        });
    }

    private static List<Product> Build(SourceTree files, string atlas, List<(FileInfo File, string Path)> pictures)
    {
        var layout = JsonSource.Read(files, $"sprites/{atlas}/slices.json");
        var sprites = pictures.AsParallel().AsOrdered().Select(p =>
        {
            var name = Path.GetFileName(p.Path);
            return new Sprite(name, SvgPicture.Load(p.File.FullName, files.Show(p.File)), layout[name]);
        }).ToList();

        // Cells start and end at multiples of 4, so that the first two mip levels never mix neighbours either.
        var places = Packer.Pack([.. sprites.Select(s => (Cell(s.Pixels.Width), Cell(s.Pixels.Height)))]);
        var pages = places.Select(p => p.Page).Distinct().Order().ToList();
        var entries = new JsonObject();
        for (var i = 0; i < sprites.Count; i++)
        {
            var (sprite, place) = (sprites[i], places[i]);
            var entry = new JsonObject
            {
                ["page"] = place.Page, ["x"] = place.X + Edge, ["y"] = place.Y + Edge,
                ["w"] = sprite.Pixels.Width, ["h"] = sprite.Pixels.Height,
            };
            foreach (var (key, value) in sprite.Layout as JsonObject ?? [])
                entry[key] = value!.DeepClone();
            entries[sprite.Name] = entry;
        }
        var json = new JsonObject
        {
            ["pages"] = new JsonArray([.. pages.Select(p => (JsonNode)$"{atlas}-{p}.png")]),
            ["sprites"] = entries,
        };
        var products = pages.AsParallel().AsOrdered().Select(page =>
        {
            var mine = Enumerable.Range(0, sprites.Count).Where(i => places[i].Page == page).ToList();
            var width = mine.Max(i => places[i].X + Cell(sprites[i].Pixels.Width));
            var height = mine.Max(i => places[i].Y + Cell(sprites[i].Pixels.Height));
            var pixels = new Pixels(width, height, new byte[width * height * 4]);
            foreach (var i in mine)
                sprites[i].Pixels.CopyInto(pixels, places[i].X + Edge, places[i].Y + Edge, Edge);
            return new Product($"Resources/Atlas/{atlas}-{page}.png", pixels.ToPng());
        }).ToList();
        products.Add(new($"Resources/Atlas/{atlas}.json", System.Text.Encoding.UTF8.GetBytes(json.ToJsonString())));
        return products;
    }

    private static int Cell(int size) => (size + 2 * Edge + 3) / 4 * 4;
}
