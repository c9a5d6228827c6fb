namespace Engine;

using System.Numerics;

/// <summary>
/// Something that cameras draw in the world. Derived classes hold what is drawn (a figure, a sprite, particles, a line).
/// Order of drawing: <see cref="sortingLayer"/>, then <see cref="sortingOrder"/>, then the material's queue.
/// </summary>
public abstract class Renderer : Component
{
    private static List<Renderer>? all;

    public int sortingLayer;
    public int sortingOrder;
    public bool castsShadow = true;

    /// <summary>The materials shared with others of the same kind.</summary>
    public List<Material> sharedMaterials = [];
    [State] private List<Material>? own;

    /// <summary>Every renderer that is switched on and active.</summary>
    public static IReadOnlyList<Renderer> All => all ??= [];

    protected internal override void OnEnabled() => (all ??= []).Add(this);
    protected internal override void OnDisabled() => all?.Remove(this);

    /// <summary>This renderer's own copies, made at first use; writing to them changes nobody else.</summary>
    public List<Material> Materials
    {
        get
        {
            if (own is null)
            {
                if (sharedMaterials.Count == 0) sharedMaterials.Add(MakeMaterial());
                own = sharedMaterials.ConvertAll(m => m.Copy());
            }
            return own;
        }
        set => own = value;
    }

    /// <summary>For a renderer that nobody gave one.</summary>
    protected virtual Material MakeMaterial() => new();

    public Material Material
    {
        get => Materials[0];
        set => Materials = [value];
    }

    /// <summary>What is drawn with now: the own copies if there are any.</summary>
    public IReadOnlyList<Material> CurrentMaterials => own ?? sharedMaterials;

    /// <summary>Set by the renderer of the program: a camera drew this in the last frame.</summary>
    [State] public bool IsSeen { get; set; }

    /// <summary>A sphere around everything drawn, in the object's own space.</summary>
    public virtual (Vector3 centre, float radius) Bounds => (Vector3.Zero, 1);
}
