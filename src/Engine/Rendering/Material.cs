namespace Engine;

using System.Numerics;

/// <summary>How something is drawn: a shader by name, a texture and named values. Which names a shader heeds is the renderer's business.</summary>
public sealed class Material : Asset
{
    private readonly Dictionary<string, Vector4> values = [];
    private readonly Dictionary<string, Texture?> textures = [];

    public Material(string shader = "standard") => Shader = shader;

    public string Shader { get; set; }

    /// <summary>Drawn later the higher it is, within one sort order. 3000 and above blends.</summary>
    public int Queue { get; set; } = 2000;

    public Color Color
    {
        get => values.TryGetValue("_Color", out var v) ? new(v.X, v.Y, v.Z, v.W) : Color.White;
        set => values["_Color"] = value;
    }

    public Texture? Texture
    {
        get => textures.GetValueOrDefault("_MainTex");
        set => textures["_MainTex"] = value;
    }

    public bool Has(string name) => values.ContainsKey(name) || textures.ContainsKey(name);
    public float GetFloat(string name, float otherwise = 0) => values.TryGetValue(name, out var v) ? v.X : otherwise;
    public Vector4 GetVector(string name) => values.GetValueOrDefault(name);
    public void Set(string name, float value) => values[name] = new Vector4(value, 0, 0, 0);
    public void Set(string name, Vector4 value) => values[name] = value;
    public void Set(string name, Texture? value) => textures[name] = value;
    public Matrix4x4 Matrix { get; set; } = Matrix4x4.Identity;

    public IReadOnlyDictionary<string, Vector4> Values => values;

    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name, Queue = Queue, Matrix = Matrix };
        foreach (var (k, v) in values) copy.values[k] = v;
        foreach (var (k, v) in textures) copy.textures[k] = v;
        return copy;
    }

    /// <summary>The shared look of what is not available: set on a graphic, it takes the colour out.</summary>
    public static Material Grey => grey ??= new Material("grey") { Name = "grey" };
    private static Material? grey;
}
