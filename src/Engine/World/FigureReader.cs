/*
 * Turns one figure element and the body and moves it names into a FigureModel. Read checks the
 * attributes, then builds the skeleton first, because the mesh, floor points, mounts and weapon
 * hulls are all worked out against it, and the mesh before the rig, because the hulls are measured
 * on it. The helpers keep no state between calls. Wrong input ends in an exception from Fault on
 * the element to blame, so no half-built figure comes out.
 */
namespace Engine;

using System.Numerics;
using System.Xml.Linq;

/// <summary>Puts a figure together from its body, clothes, gear, colours and clips.</summary>
internal static class FigureReader
{
    /// <summary>Slots that everybody fills; moves may name another clip for them.</summary>
    private static readonly string[] CommonSlots = ["idle", "stand", "run", "death", "faint", "stun", "repel", "show", "jump"];

    /// <summary>
    /// Bones whose hull comes out without points are dropped in Read, so a position in the rig's
    /// weapon list need not match a position here.
    /// </summary>
    private static readonly string[] WeaponBones = ["wpnR", "wpnL"];

    /// <summary>
    /// Read refuses any attribute that is not in this list, so a new one must be added here as well
    /// as read.
    /// </summary>
    private static readonly string[] Attributes = ["name", "title", "body", "scale", "moves", "use", "shape", "stride"];

    public static FigureModel Read(XElement element, WorldArt art)
    {
        foreach (var attribute in element.Attributes())
            if (!Attributes.Contains(attribute.Name.LocalName))
                throw element.Fault($"one of {string.Join(", ", Attributes)} on <figure>; found '{attribute.Name}'");
        var body = art.Body(element.Text("body", "human"), element);
        // The figure's shape comes after the body's, so its factors win for a bone that both name.
        var skeleton = Skeleton.Read(Child(body, "bones"), ReadShape(body, element));
        var moves = art.Moves(element.Text("moves", "sword"), element);
        var name = element.Required("name");
        var mesh = BuildMesh(element, body, skeleton, art);
        var rig = new FigureRig(
            ReadFloor(Child(body, "floor"), skeleton),
            ReadMounts(Child(body, "mounts"), skeleton),
            art.Motion("stand", moves),
            ReadHold(moves),
            moves.Has("gripL") ? moves.Vector("gripL") : null,
            element.Number("stride", 1),
            [.. WeaponBones.Select(bone => WeaponHull.Measure(bone, skeleton, mesh)).Where(weapon => weapon.Points.Length > 0)]);
        return new FigureModel(rig, art)
        {
            Name = name,
            Title = element.Text("title", name),
            Scale = element.Number("scale", 1),
            Skeleton = skeleton,
            Mesh = mesh,
            Clips = ReadClips(moves, art),
        };
    }

    /// <summary>
    /// Without a &lt;hold&gt; the result is empty, not null.
    /// </summary>
    private static Dictionary<string, Vector3> ReadHold(XElement moves) =>
        moves.Element("hold") is { } hold
            ? hold.Attributes().ToDictionary(a => a.Name.LocalName, a => ArtReader.Angles(hold, a.Name.LocalName, a.Value))
            : [];

    private static XElement Child(XElement element, string name) =>
        element.Element(name) ?? throw element.Fault($"<{name}> in <{element.Name}>");

    /// <summary>"chest 1.4 1.1 1.45;arm 1.5": one factor for all directions or three.</summary>
    private static Dictionary<string, Vector3> ReadShape(params ReadOnlySpan<XElement> elements)
    {
        // A later entry replaces an earlier one and is not multiplied with it: "arm 1.5" on the
        // body and "arm 1.2" on the figure give 1.2.
        var shape = new Dictionary<string, Vector3>();
        foreach (var element in elements)
            foreach (var entry in element.Text("shape", "").Split(';', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
            {
                var words = entry.Split(' ', StringSplitOptions.RemoveEmptyEntries);
                // "arm 1.5" has two words and stretches by 1.5 in all directions; "arm 1 2" has
                // three and is refused. Blank entries are already gone, so there is at least one
                // word.
                shape[words[0]] = words.Length switch
                {
                    2 => new Vector3(ArtReader.Parse(element, "shape", words[1])),
                    4 => ArtReader.Place(element, words, 1, 0),
                    _ => throw element.Fault($"shape to hold a bone and one or three factors; found \"{entry}\""),
                };
            }
        return shape;
    }

    private static MeshData BuildMesh(XElement element, XElement body, Skeleton skeleton, WorldArt art)
    {
        var mesher = new Mesher(art, skeleton);
        // Shapes that name no bone with "on" and inherit none hang on bone 0.
        var around = new Surroundings(Matrix4x4.Identity, 0, art.Palette.With(body.Element("pal")).With(element.Element("pal")));
        // A body also holds bones, floor and mounts, so only its groups are drawn; of the figure's
        // own children everything but the palette counts as a shape.
        foreach (var shape in body.Elements("g"))
            Draw(shape);
        foreach (var part in element.Text("use", "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            mesher.DrawPart(part, element, around);
        foreach (var shape in element.Elements())
            if (shape.Name != "pal")
                Draw(shape);
        // With cell width 0 a second mesh appears only when the first is full, and its indices
        // have 16 bits. Anything but exactly one mesh ends in the fault.
        return mesher.ToMeshes() is [var mesh] ? mesh : throw element.Fault($"no more than {ushort.MaxValue} vertices");

        void Draw(XElement shape)
        {
            ShapeKinds.Check(shape);
            mesher.Draw(shape, around);
        }
    }

    private static Dictionary<string, Clip> ReadClips(XElement moves, WorldArt art)
    {
        var clips = new Dictionary<string, Clip>();
        // A slot that the moves leave out takes the clip of its own name, so these keys are there
        // for every figure.
        foreach (var slot in CommonSlots)
            clips[slot] = art.Motion(moves.Text(slot, slot), moves).Named(slot);
        foreach (var attribute in moves.Attributes())
        {
            var name = attribute.Name.LocalName;
            if (name is "name" or "gripL" || CommonSlots.Contains(name)) continue;
            // Slots count from 0, but the names of the clips in them from 1.
            var kind = FigureModel.KindOf(name);
            // What follows the kind must be a number: "attack0" leaves "0" and is stored as
            // "attack1".
            if (kind is not ("attack" or "skill") || !int.TryParse(name.AsSpan(kind.Length), out var slot))
                throw moves.Fault($"attack0, skill0 ... or one of {string.Join(", ", CommonSlots)}; found '{name}'");
            clips[kind + (slot + 1)] = art.Motion(attribute.Value, moves).Named(kind + (slot + 1));
        }
        return clips;
    }

    private static BonePoint[] ReadFloor(XElement floor, Skeleton skeleton) =>
    [
        .. floor.Table(4).Select(line =>
        {
            var bone = Bone(floor, line.Words[0], line.Row, skeleton);
            // Stretched like the bone itself, so that the point stays at the same spot of a
            // reshaped body.
            return new BonePoint(bone, ArtReader.Place(floor, line.Words, 1, line.Row) * skeleton.Stretch(bone));
        }),
    ];

    private static BonePoint[] ReadMounts(XElement mounts, Skeleton skeleton)
    {
        // Nullable, so that a mount without a row can be told from one at zero.
        var points = new BonePoint?[Enum.GetValues<FigureMount>().Length];
        foreach (var (words, row) in mounts.Table(5))
        {
            if (!Enum.TryParse<FigureMount>(words[0], out var mount))
                throw mounts.Fault($"a mount point; found '{words[0]}'", row);
            // "-" means no bone: the place is then not stretched, and FigurePoser.Mount answers
            // without working out a pose.
            var bone = words[1] == "-" ? -1 : Bone(mounts, words[1], row, skeleton);
            var stretch = bone < 0 ? Vector3.One : skeleton.Stretch(bone);
            points[(int)mount] = new BonePoint(bone, ArtReader.Place(mounts, words, 2, row) * stretch);
        }
        // Mounts are looked up by their enum number, so each value needs an entry; the first one
        // without a row throws.
        return [.. points.Select((point, i) => point ?? throw mounts.Fault($"a place for the mount point {(FigureMount)i}"))];
    }

    private static int Bone(XElement element, string name, int row, Skeleton skeleton) =>
        skeleton.IndexOf(name) is >= 0 and var bone ? bone : throw element.Fault($"a bone of this body; found '{name}'", row);
}
