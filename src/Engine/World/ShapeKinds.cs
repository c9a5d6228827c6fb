/*
 * Keeps the vocabulary of shape elements in two tables: groups, which have attributes only, and
 * shapes, which also have the method that draws them. Check goes through an element and its
 * children and throws at the first name or attribute that the tables lack. Draw looks up the
 * method and runs it without checking attributes, so Check belongs before it. A new shape needs an
 * entry whose attributes cover what its method reads.
 */
namespace Engine;

using System.Collections.Frozen;
using System.Xml.Linq;

/// <summary>The shapes that a file may use, with the attributes of each.</summary>
internal static class ShapeKinds
{
    /// <summary>
    /// Added to the own attributes of each kind; the on and at that RodShapes.Limb reads are
    /// allowed through this list.
    /// </summary>
    private const string Common = "at rot scale on c m pair vary soft outline fade name";

    /// <summary>Elements that hold or place other shapes.</summary>
    private static readonly FrozenDictionary<string, string[]> Groups = new Dictionary<string, string[]>
    {
        ["g"] = Attributes(""),
        ["use"] = Attributes("pal"),
        ["rep"] = Attributes("n step turn"),
        ["scatter"] = Attributes("use n area out seed beside hides"),
        ["each"] = Attributes("spawn"),
        ["line"] = Attributes("use from to step y"),
    }.ToFrozenDictionary();

    private static readonly FrozenDictionary<string, (string[] Attributes, Action<XElement, ShapePen> Draw)> Shapes =
        new Dictionary<string, (string[], Action<XElement, ShapePen>)>
        {
            ["box"] = (Attributes("size top lean"), SolidShapes.Box),
            ["cyl"] = (Attributes("r h n"), SolidShapes.Cylinder),
            ["cone"] = (Attributes("r h n"), SolidShapes.Cone),
            ["ball"] = (Attributes("r n rings"), SolidShapes.Ball),
            ["lathe"] = (Attributes("p n open hem"), SolidShapes.Lathe),
            ["tube"] = (Attributes("p n"), RodShapes.Tube),
            ["limb"] = (Attributes("r n ext"), RodShapes.Limb),
            ["ribbon"] = (Attributes("p wide bow d"), SheetShapes.Ribbon),
            ["cut"] = (Attributes("p d"), SheetShapes.Cut),
            ["roof"] = (Attributes("size ridge flat lift curve tile k under trim thick rib"), RoofShape.Draw),
            ["slabs"] = (Attributes("p w len h gap mess edge across"), PavingShapes.Slabs),
            ["rings"] = (Attributes("r rows n h gap"), PavingShapes.Rings),
            ["ground"] = (Attributes("size cell rough flat c2 c3"), PavingShapes.Ground),
        }.ToFrozenDictionary();

    /// <summary>
    /// Finds shapes only: the name of a group throws KeyNotFoundException here, so the caller must
    /// deal with groups first.
    /// </summary>
    public static void Draw(XElement element, ShapePen pen) => Shapes[element.Name.LocalName].Draw(element, pen);

    /// <summary>Reports an element or attribute that no shape knows, here and in everything inside.</summary>
    public static void Check(XElement element)
    {
        var name = element.Name.LocalName;
        // Groups are tried before shapes, and a name in neither table throws an error that lists
        // the names of both, sorted.
        if (!Groups.TryGetValue(name, out var attributes))
            attributes = Shapes.TryGetValue(name, out var shape)
                ? shape.Attributes
                : throw element.Fault($"{string.Join(", ", Groups.Keys.Concat(Shapes.Keys).Order())}; found <{name}>");
        foreach (var attribute in element.Attributes())
            if (!attributes.Contains(attribute.Name.LocalName))
                throw element.Fault($"one of {string.Join(", ", attributes)} on <{name}>; found '{attribute.Name}'");
        // The children are checked before the call returns, so a mistake deep inside a group is
        // reported before SceneryReader draws any of that group.
        foreach (var child in element.Elements())
            Check(child);
    }

    /// <summary>
    /// The entry for g passes an empty text, from which Split would make one empty name if empty
    /// entries weren't removed.
    /// </summary>
    private static string[] Attributes(string own) => [.. own.Split(' ', StringSplitOptions.RemoveEmptyEntries), .. Common.Split(' ')];
}
