/*
 * Compiles shaders embedded in the program and sets their uniforms by name. Load is the only way
 * to get an instance. The Set methods find a uniform through Place, which asks the driver once for
 * each name, and write to whichever program is in use, so Use has to come first.
 */
namespace Desktop.Drawing;

using System.Numerics;
using Engine;
using Raylib_cs;

/// <summary>A compiled pair of shaders. Values are set by name; a name that the shader lacks is heeded by nobody.</summary>
internal sealed unsafe class ShaderProgram
{
    /// <summary>
    /// Also remembers -1, the answer for a name that the shader lacks.
    /// </summary>
    private readonly Dictionary<string, int> places = [];
    private readonly Dictionary<string, bool> isVector = [];
    private readonly uint id;
    /// <summary>
    /// Kept with the variant's line in it, for DeclaresVector to search.
    /// </summary>
    private readonly string source;

    private ShaderProgram(uint id, string source)
    {
        this.id = id;
        this.source = source;
    }

    /// <summary>Null, with a line in the log, when the graphics driver refuses the source.</summary>
    /// <param name="variant">A word that switches on further parts of the fragment shader.</param>
    public static ShaderProgram? Load(string vertex, string fragment, string? variant = null)
    {
        var source = Source(fragment);
        // The word goes in as the second line, because GLSL wants its #version before any other
        // directive.
        if (variant is not null) source = source.Insert(source.IndexOf('\n') + 1, $"#define {variant}\n");
        var shader = Raylib.LoadShaderFromMemory(Source(vertex), source);
        // Raylib hands back its default shader when compiling fails, so that id counts as a
        // refusal too.
        if (shader.Id != 0 && shader.Id != Rlgl.GetShaderIdDefault()) return new(shader.Id, source);
        Log.Error($"The shader {vertex} with {fragment} does not compile");
        return null;
    }

    private static string Source(string name)
    {
        // A missing resource throws, unlike source that does not compile, which yields null.
        using var stream = typeof(ShaderProgram).Assembly.GetManifestResourceStream(name)
            ?? throw new FileNotFoundException($"the shader {name} is missing from the program");
        return new StreamReader(stream).ReadToEnd();
    }

    public void Use() => Rlgl.EnableShader(id);

    public int Place(string name)
    {
        if (!places.TryGetValue(name, out int place))
            places[name] = place = Raylib.GetShaderLocation(new Shader { Id = id }, name);
        return place;
    }

    /// <summary>
    /// Parameters passed by value lie on the stack, so their address can be taken without pinning.
    /// </summary>
    public void Set(string name, float value) => Send(name, &value, ShaderUniformDataType.Float);
    public void Set(string name, int value) => Send(name, &value, ShaderUniformDataType.Int);
    public void Set(string name, Vector2 value) => Send(name, &value, ShaderUniformDataType.Vec2);
    public void Set(string name, Vector3 value) => Send(name, &value, ShaderUniformDataType.Vec3);
    public void Set(string name, Vector4 value) => Send(name, &value, ShaderUniformDataType.Vec4);

    /// <summary>A number or a vector, whichever the shader declares under the name.</summary>
    public void SetAny(string name, Vector4 value)
    {
        if (!isVector.TryGetValue(name, out bool vector)) isVector[name] = vector = DeclaresVector(name);
        if (vector) Set(name, value);
        else Set(name, value.X);
    }

    /// <summary>
    /// Looks at the text between semicolons and compares whole words: "uniform vec4 a, b" declares
    /// both a and b, while _Color is not found in _ColorSpeed.
    /// </summary>
    private bool DeclaresVector(string name) =>
        source.Split(';').Any(line => line.Contains("uniform vec4") && line.Split([' ', ',', '\n']).Contains(name));

    public void Set(string name, in Matrix4x4 value)
    {
        int place = Place(name);
        // System.Numerics keeps a translation in the fourth row, raylib in the fourth column,
        // hence the transposing.
        if (place >= 0) Rlgl.SetUniformMatrix(place, Matrix4x4.Transpose(value));
    }

    /// <summary>Rows of four numbers.</summary>
    public void Set(string name, ReadOnlySpan<float> rows)
    {
        int place = Place(name);
        if (place < 0) return;
        // The count is in vectors, not numbers: 12 floats are sent as 3.
        fixed (float* first = rows) Rlgl.SetUniform(place, first, (int)ShaderUniformDataType.Vec4, rows.Length / 4);
    }

    private void Send(string name, void* value, ShaderUniformDataType type)
    {
        int place = Place(name);
        if (place >= 0) Rlgl.SetUniform(place, value, (int)type, 1);
    }
}
