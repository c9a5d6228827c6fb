/*
 * Turns a scene's XML into a Scenery. Read first merges in the scene that the like attribute
 * names, gathers palette, outlines and spawns, and then goes through the elements in order: shapes
 * go to meshers, blocks and the view to their small readers. Light and air come last, from the
 * merged elements. A scene without light, fog or sky is an error.
 */
namespace Engine;

using System.Numerics;
using System.Xml.Linq;

/// <summary>Reads a scene file and builds its meshes.</summary>
internal static class SceneryReader
{
    private const float CellSize = 7;
    private const int CircleSides = 32;

    public static Scenery Read(string file, WorldArt art)
    {
        var scene = ArtReader.Load(file);
        if (scene.Name != "scene")
            throw scene.Fault($"<scene>; found <{scene.Name}>");
        // The other file is looked up in the same folder. Merging has to come first, since
        // palette, terrain, light and air are read from the merged scene.
        if (scene.Text("like") is { } other)
            AddBelow(scene, ArtReader.Load(Path.Combine(Path.GetDirectoryName(file)!, other + ".xml")));
        // Element returns the first match and merged elements are appended, so the scene's own pal
        // goes before that of the other file.
        var around = new Surroundings(Matrix4x4.Identity, 0, art.Palette.With(scene.Element("pal")));
        List<Vector2[]> walkable = [.. scene.Elements("walk").Select(ReadOutline)];
        List<SceneSpawn> spawns = [.. scene.Elements("spawn").Select(ReadSpawn)];
        // The terrain takes the outlines and spawns, so they are gathered ahead of the loop; a
        // shape may then stand before them in the file.
        var mesher = new Mesher(art, null, CellSize, isShaded: true, new Terrain(walkable, spawns, scene.Element("bank")));
        var fading = new List<MeshData>();
        var blocks = new List<SceneBlock>();
        var landmarks = new List<Landmark>();
        SceneView? view = null;
        var groundHeight = 0f;
        foreach (var element in scene.Elements())
            switch (element.Name.LocalName)
            {
                case "light" or "fog" or "sky" or "pal" or "bank" or "spawn":
                    break;
                case "walk":
                    // A walk without y keeps the height found so far, so the last y wins.
                    groundHeight = element.Number("y", groundHeight);
                    break;
                case "block":
                    blocks.Add(ReadBlock(element));
                    break;
                case "view":
                    view = ReadView(element);
                    break;
                default:
                    // Names that the cases above don't handle end up here, and a misspelt one
                    // throws before anything of it is drawn.
                    ShapeKinds.Check(element);
                    // Fade is asked first: a named group that fades goes to Fading and doesn't
                    // become a landmark.
                    if (element.Flag("fade"))
                        fading.AddRange(DrawApart(element, around, art));
                    else if (element.Name == "g" && element.Text("name") is { } name)
                        landmarks.Add(new Landmark(name, DrawApart(element, around, art)));
                    else
                        mesher.Draw(element, around);
                    break;
            }
        return new Scenery
        {
            Name = Path.GetFileNameWithoutExtension(file),
            Meshes = mesher.ToMeshes(),
            Fading = fading,
            Light = ReadLight(scene, art.Palette),
            Air = ReadAir(scene, art.Palette),
            View = view,
            Walkable = walkable,
            GroundHeight = groundHeight,
            Blocks = blocks,
            Spawns = spawns,
            Landmarks = landmarks,
        };
    }

    /// <summary>A place at another hour: everything of the first scene but the light, air and named groups that the new one brings.</summary>
    private static void AddBelow(XElement scene, XElement from)
    {
        var own = scene.Elements().Select(Key).ToHashSet();
        // Elements without a key are kept from both files. One with a key is added only if the
        // scene lacks that key, so its own light or its own spawn of the same name replaces the
        // other's. Add copies elements that already have a parent, which leaves the other tree
        // whole.
        scene.Add(from.Elements().Where(element => Key(element) is not { } key || !own.Contains(key)));

        static string? Key(XElement element) => element.Name.LocalName is "light" or "fog" or "sky" ? element.Name.LocalName : element.Text("name");
    }

    private static MeshData[] DrawApart(XElement element, in Surroundings around, WorldArt art)
    {
        // A mesher of its own keeps these faces out of the scene's common meshes. It is given
        // neither the cell size nor the terrain.
        var mesher = new Mesher(art, isShaded: true);
        mesher.Draw(element, around);
        return mesher.ToMeshes();
    }

    /// <summary>
    /// Power scales the sun, fill the sky and bounce, and edge the rim. Without a rim attribute the
    /// rim borrows the sky's colour but not its fill: by default the sky counts .5 and the rim .3
    /// of that colour.
    /// </summary>
    public static SceneLight ReadLight(XElement scene, Colours palette)
    {
        var light = scene.Element("light") ?? throw scene.Fault("<light> in <scene>");
        float power = light.Number("power", 1), fill = light.Number("fill", .5f);
        return new SceneLight(
            Vector3.Transform(-Vector3.UnitZ, Angles3.ToRotation(light.Vector("rot", new Vector3(50, 30, 0)))),
            palette.Read(light, "sun", "#ffffff") * power,
            palette.Read(light, "sky", "#ffffff") * fill,
            palette.Read(light, "bounce", "#808080") * fill,
            palette.Read(light, light.Has("rim") ? "rim" : "sky", "#ffffff") * light.Number("edge", .3f));
    }

    private static SceneAir ReadAir(XElement scene, Colours palette)
    {
        // The elements themselves are required, while their attributes have defaults, so an empty
        // fog element gives fog from 20 to 60.
        var fog = scene.Element("fog") ?? throw scene.Fault("<fog> in <scene>");
        var sky = scene.Element("sky") ?? throw scene.Fault("<sky> in <scene>");
        return new SceneAir(
            palette.Read(fog, "c", "#cccccc"), fog.Number("near", 20), fog.Number("far", 60),
            palette.Read(sky, "top", "hill"), palette.Read(sky, "low", "paper"));
    }

    /// <summary>A circle becomes an outline too, so that readers know one kind only.</summary>
    private static Vector2[] ReadOutline(XElement walk)
    {
        if (!walk.Has("circle"))
        {
            var points = walk.Numbers("p", 6, 2);
            return [.. Enumerable.Range(0, points.Length / 2).Select(i => new Vector2(points[i * 2], points[i * 2 + 1]))];
        }
        // X and Y are the middle in x and z, and Z is the radius. Point 8 of 32 is a quarter turn
        // on, at X, Y + Z.
        var circle = walk.Vector("circle");
        return
        [
            .. Enumerable.Range(0, CircleSides).Select(i =>
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / CircleSides);
                return new Vector2(circle.X + cos * circle.Z, circle.Y + sin * circle.Z);
            }),
        ];
    }

    private static SceneSpawn ReadSpawn(XElement spawn) => new(spawn.Required("name"), spawn.Vector("at"), spawn.Number("face", 0), spawn.Number("radius", 0));

    private static SceneView ReadView(XElement view) => new(
        view.Vector("at"), view.Number("pitch", 0), view.Number("yaw", 0), view.Number("distance", 10), view.Number("fov", 46));

    private static SceneBlock ReadBlock(XElement block)
    {
        // The two corners may come in either order: from 5 1 to 2 4 gives Min 2 1 and Max 5 4.
        float[] from = block.Numbers("from", 2), to = block.Numbers("to", 2);
        Vector2 a = new(from[0], from[1]), b = new(to[0], to[1]);
        return new SceneBlock(block.Text("kind", "wall"), Vector2.Min(a, b), Vector2.Max(a, b));
    }
}
