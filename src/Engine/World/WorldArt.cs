/*
 * Finds figures, clips, pieces and scenes by name in the art folder, has them read on demand and
 * keeps the results. Three shelves hold the XML elements; figures and clips built from them stay
 * for good, sceneries only while in use or recently shown. Readers get this object and call back
 * into the internal lookups for the bodies, parts, clips and colours they refer to. One lock,
 * gate, guards the shared state: the public loaders take it, while Palette, Body, Moves, Part and
 * Motion rely on their caller holding it.
 */
namespace Engine;

using System.Numerics;
using System.Xml.Linq;

/// <summary>
/// The figures, clips and scenery in a folder. Files are read when something of theirs is first needed. Safe to use
/// from several threads.
/// </summary>
[ClosedToScripts]
public sealed partial class WorldArt
{
    private const int ScenesKept = 4;

    private readonly string folder;
    /// <summary>
    /// Lock lets the thread that holds it enter again, so a loader may call another one that locks
    /// too.
    /// </summary>
    private readonly Lock gate = new();
    private readonly ArtShelf figures, clips, pieces;
    private readonly Dictionary<string, FigureModel> models = [];
    private readonly Dictionary<string, Clip> motions = [];

    /// <summary>Sceneries are large: what nobody shows is forgotten, but for the last few, to which one returns.</summary>
    private readonly Dictionary<string, WeakReference<Scenery>> scenes = [];
    /// <summary>
    /// Strong references, the latest shown at the end; they keep the targets of the weak ones in
    /// scenes alive.
    /// </summary>
    private readonly List<Scenery> lastScenes = [];
    private Colours? palette;

    public WorldArt(string folder)
    {
        this.folder = folder;
        figures = new ArtShelf(Path.Combine(folder, "figures"), "figure", "body", "part");
        clips = new ArtShelf(Path.Combine(folder, "clips"), "clip", "moves");
        pieces = new ArtShelf(Path.Combine(folder, "pieces"), "part");
    }

    public IReadOnlyList<string> FigureNames
    {
        get
        {
            lock (gate)
                return [.. figures.All("figure").Select(e => e.Required("name"))];
        }
    }

    /// <summary>
    /// Lists the folder anew at each call and touches no shared state, so it takes no lock. Ordinal
    /// order is the same under every culture.
    /// </summary>
    public IReadOnlyList<string> SceneNames =>
        [.. Directory.GetFiles(Path.Combine(folder, "scenes"), "*.xml").Select(f => Path.GetFileNameWithoutExtension(f)!).Order(StringComparer.Ordinal)];

    public bool HasFigure(string name)
    {
        lock (gate)
            return figures.Find("figure", name) is not null;
    }

    public FigureModel Figure(string name)
    {
        lock (gate)
        {
            if (!models.TryGetValue(name, out var model))
            {
                var element = figures.Find("figure", name) ?? throw new ArtException($"{folder}/figures: expected a figure '{name}'");
                // Stored only once the reading has succeeded: a figure that throws is tried again
                // at the next call.
                models[name] = model = FigureReader.Read(element, this);
            }
            return model;
        }
    }

    public Scenery LoadScene(string name)
    {
        lock (gate)
        {
            // A scene dropped from lastScenes but still held by somebody is found here and shared
            // rather than read twice. Once it has been collected, it is read afresh and its entry
            // replaced.
            if (!scenes.TryGetValue(name, out var known) || !known.TryGetTarget(out var scene))
            {
                scene = SceneryReader.Read(ScenePath(name), this);
                scenes[name] = new(scene);
            }
            // Remove and Add move a known scene to the end. After A B C D, showing A gives B C D
            // A, and then E pushes out B.
            lastScenes.Remove(scene);
            lastScenes.Add(scene);
            if (lastScenes.Count > ScenesKept) lastScenes.RemoveAt(0);
            return scene;
        }
    }

    /// <summary>Builds a single piece of scenery, such as a flash or a crate, standing on its own origin.</summary>
    /// <param name="colours">Colours for its slots by name, such as "fx" and "mint".</param>
    public MeshData BuildPiece(string name, params ReadOnlySpan<(string Slot, string Colour)> colours)
    {
        lock (gate)
        {
            var element = pieces.Find("part", name) ?? throw new ArtException($"{folder}/pieces: expected a piece '{name}'");
            // The given colours go into a set of this piece's own, built on the palette, so that
            // they don't leak into other pieces.
            var answers = new Colours(Palette);
            foreach (var (slot, colour) in colours)
                answers.Add(slot, colour);
            var mesher = new Mesher(this);
            mesher.DrawPart(name, element, new Surroundings(Matrix4x4.Identity, 0, answers));
            // Only the first mesh is returned; a part that draws nothing is a fault.
            return mesher.ToMeshes() is [var mesh, ..] ? mesh : throw element.Fault("a shape in <part>");
        }
    }

    /// <summary>
    /// Reads the light straight from the scene's file, without building the scenery or changing
    /// which scenes are kept.
    /// </summary>
    internal SceneLight Light(string scene)
    {
        lock (gate)
            return SceneryReader.ReadLight(ArtReader.Load(ScenePath(scene)), Palette);
    }

    internal Colours Palette => palette ??= ReadPalette();

    internal XElement Body(string name, XElement asker) => Find(figures, "body", name, asker);

    internal XElement Moves(string name, XElement asker) => Find(clips, "moves", name, asker);

    /// <summary>
    /// A part among the figures hides a piece of the same name.
    /// </summary>
    internal XElement Part(string name, XElement asker) =>
        figures.Find("part", name) ?? Find(pieces, "part", name, asker);

    /// <summary>
    /// A clip with "like" borrows the keys of another clip but keeps its own element for the rest.
    /// Only one step is followed: a "like" on the lender is not looked at. Every clip but "stand"
    /// is also given "stand", which gets null itself, and that ends the recursion.
    /// </summary>
    internal Clip Motion(string name, XElement asker)
    {
        if (!motions.TryGetValue(name, out var clip))
        {
            var element = Find(clips, "clip", name, asker);
            var keys = element.Has("like") ? Find(clips, "clip", element.Required("like"), element) : element;
            CheckBones(keys);
            motions[name] = clip = new Clip(element, keys, name == "stand" ? null : Motion("stand", asker));
        }
        return clip;
    }

    /// <summary>
    /// Null means that no such clip exists; a clip that exists but is faulty still throws.
    /// </summary>
    internal Clip? FindMotion(string name)
    {
        lock (gate)
            return clips.Find("clip", name) is { } element ? Motion(name, element) : null;
    }

    private string ScenePath(string name) => Path.Combine(folder, "scenes", name + ".xml");

    /// <summary>
    /// The fault is raised on the asker, so that the message leads to the element with the wrong
    /// name.
    /// </summary>
    private static XElement Find(ArtShelf shelf, string kind, string name, XElement asker) =>
        shelf.Find(kind, name) ?? throw asker.Fault($"the name of a <{kind}>; found \"{name}\"");

    /// <summary>A clip may name bones that one body lacks, but not bones that nobody has.</summary>
    private void CheckBones(XElement clip)
    {
        // Bones of all bodies together, plus the names a key may use that aren't bones. A body
        // without a bones element adds nothing.
        var known = figures.All("body").SelectMany(b => b.Element("bones")?.Table(5) ?? []).Select(row => row.Words[0])
            .Concat(["t", Clip.Move, Clip.AimRight, Clip.AimLeft]).ToHashSet();
        foreach (var key in clip.Elements("key"))
            foreach (var value in key.Attributes())
                if (!known.Contains(value.Name.LocalName))
                    throw key.Fault($"a bone of some body; found '{value.Name}'");
    }

    private Colours ReadPalette()
    {
        var colours = new Colours();
        foreach (var element in ArtReader.Load(Path.Combine(folder, "palette.xml")).Elements())
            colours.Add(element.Required("name"), element.Required("is"));
        return colours;
    }
}
