namespace Engine;

using System.Numerics;
using System.Xml.Linq;

/// <summary>The bones of a body in its rest pose, parents before children. Bone number = place in the list.</summary>
public sealed class Skeleton
{
    /// <summary>As many as the shader takes.</summary>
    public const int MaxBones = 24;

    private readonly List<string> names = [];
    private readonly List<int> parents = [];
    private readonly List<Vector3> offsets = [], places = [], stretches = [];

    public int Count => names.Count;

    public string Name(int bone) => names[bone];

    /// <summary>-1 for a root.</summary>
    public int Parent(int bone) => parents[bone];

    /// <summary>Place seen from the parent bone.</summary>
    public Vector3 Offset(int bone) => offsets[bone];

    /// <summary>Place in the model at rest.</summary>
    public Vector3 Place(int bone) => places[bone];

    /// <summary>Factors by which everything on the bone is drawn out.</summary>
    public Vector3 Stretch(int bone) => stretches[bone];

    /// <summary>-1 when this body lacks the bone.</summary>
    public int IndexOf(string name) => names.IndexOf(name);

    /// <summary>The bone on the other side: a name that ends in R has a twin that ends in L.</summary>
    public int MirrorOf(int bone) =>
        names[bone].EndsWith('R') && IndexOf(names[bone][..^1] + "L") is >= 0 and var twin ? twin : bone;

    /// <param name="bones">Rows "name parent x y z"; "-" stands for no parent.</param>
    /// <param name="shape">Stretch by bone name; a name without L or R counts for both sides.</param>
    internal static Skeleton Read(XElement bones, IReadOnlyDictionary<string, Vector3> shape)
    {
        var skeleton = new Skeleton();
        foreach (var (words, row) in bones.Table(5))
        {
            var parent = words[1] == "-" ? -1 : skeleton.IndexOf(words[1]);
            if (parent < 0 && words[1] != "-")
                throw bones.Fault($"the parent of '{words[0]}' above it; found '{words[1]}'", row);
            if (skeleton.Count == MaxBones)
                throw bones.Fault($"no more than {MaxBones} bones", row);
            var offset = ArtReader.Place(bones, words, 2, row) * (parent < 0 ? Vector3.One : skeleton.stretches[parent]);
            skeleton.names.Add(words[0]);
            skeleton.parents.Add(parent);
            skeleton.offsets.Add(offset);
            skeleton.places.Add(parent < 0 ? offset : skeleton.places[parent] + offset);
            skeleton.stretches.Add(
                shape.TryGetValue(words[0], out var stretch) || shape.TryGetValue(words[0].TrimEnd('L', 'R'), out stretch)
                    ? stretch
                    : Vector3.One);
        }
        return skeleton;
    }
}
