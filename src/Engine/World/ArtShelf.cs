/*
 * Gathers the top-level elements of a folder's XML files into one dictionary by kind and name,
 * from which Find and All answer. Both go through Elements, which loads everything once and keeps
 * it, so later changes to the files are not seen.
 */
namespace Engine;

using System.Xml.Linq;

/// <summary>The named elements of all files in one folder, read when the first of them is asked for.</summary>
internal sealed class ArtShelf(string folder, params string[] kinds)
{
    private Dictionary<(string Kind, string Name), XElement>? elements;

    public XElement? Find(string kind, string name) => Elements.GetValueOrDefault((kind, name));

    public IEnumerable<XElement> All(string kind) => Elements.Where(e => e.Key.Kind == kind).Select(e => e.Value);

    /// <summary>
    /// If Load throws, the field stays null and the next query reads the folder again.
    /// </summary>
    private Dictionary<(string Kind, string Name), XElement> Elements => elements ??= Load();

    private Dictionary<(string, string), XElement> Load()
    {
        var result = new Dictionary<(string, string), XElement>();
        if (!Directory.Exists(folder))
            throw new ArtException($"{folder}:0: expected a folder");
        // A fixed order makes the same one of two duplicates be reported each time: the later.
        foreach (var file in Directory.GetFiles(folder, "*.xml").Order(StringComparer.Ordinal))
            foreach (var element in ArtReader.Load(file).Elements())
            {
                var kind = element.Name.LocalName;
                if (!kinds.Contains(kind))
                    throw element.Fault($"{string.Join(" or ", kinds.Select(k => $"<{k}>"))}; found <{kind}>");
                var name = element.Required("name");
                if (!result.TryAdd((kind, name), element))
                    throw element.Fault($"one <{kind} name=\"{name}\"> only");
                // Checked while loading, so a fault found here surfaces before the part is used.
                if (kind == "part")
                    foreach (var shape in element.Elements())
                        ShapeKinds.Check(shape);
            }
        return result;
    }
}
