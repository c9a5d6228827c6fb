/*
 * Turns the text of a template attribute into a value of the field's type, with numbers read by
 * the invariant culture. Parse goes from the special types to the general: text, bool, enum,
 * vectors, assets, primitives, and at last any type with a static Parse. Wrong text ends in an
 * exception such as FormatException, whose message TemplateReferences reports beside the place.
 */
namespace Engine;

using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;

/// <summary>Values as templates write them.</summary>
internal static class TemplateValues
{
    private static readonly CultureInfo Plain = CultureInfo.InvariantCulture;
    private static readonly ConcurrentDictionary<Type, MethodInfo?> Parsers = new();

    internal static float[] Numbers(string text) =>
        Array.ConvertAll(text.Split(' ', StringSplitOptions.RemoveEmptyEntries), static n => float.Parse(n, NumberStyles.Float, Plain));

    internal static Vector2 Vector2Of(string text) => Numbers(text) switch
    {
        [var x] => new(x, x),
        [var x, var y] => new(x, y),
        _ => throw new FormatException($"\"{text}\" should be two numbers"),
    };

    /// <summary>
    /// One number fills all three, so "2" gives (2, 2, 2); two leave z at 0, so "3 4" gives (3, 4,
    /// 0).
    /// </summary>
    internal static Vector3 Vector3Of(string text) => Numbers(text) switch
    {
        [var x] => new(x, x, x),
        [var x, var y] => new(x, y, 0),
        [var x, var y, var z] => new(x, y, z),
        _ => throw new FormatException($"\"{text}\" should be three numbers"),
    };

    /// <summary>Everything but references; those need the finished tree.</summary>
    internal static object? Parse(Type type, string text)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return text.Replace("\\n", "\n");
        if (type == typeof(bool)) return text switch { "true" => true, "false" => false, _ => throw new FormatException("write true or false") };
        if (type.IsEnum)
        {
            // Enum.TryParse would take any number in range, even one that no member has.
            if (text.Length > 0 && (char.IsDigit(text[0]) || text[0] == '-')) throw new FormatException("write the member's name, not its number");
            // "Left|Top" becomes "Left,Top", which TryParse reads as both flags together.
            return Enum.TryParse(type, text.Replace('|', ','), out var member) ? member : throw new FormatException($"{type.Name} has no member {text}");
        }
        if (type == typeof(Vector2)) return Vector2Of(text);
        if (type == typeof(Vector3)) return Vector3Of(text);
        if (type == typeof(Vector4))
            return Numbers(text) is [var x, var y, var z, var w] ? new Vector4(x, y, z, w) : throw new FormatException("write four numbers");
        // A single number fills all three angles, since Vector3Of repeats it.
        if (type == typeof(Quaternion)) return Angles3.ToRotation(Vector3Of(text));
        // Empty text means no asset; only a name that finds nothing is an error.
        if (FieldPlan.IsAsset(type)) return text.Length == 0 ? null : AssetOf(type, text) ?? throw new FormatException($"there is no {type.Name} {text}");
        if (type.IsPrimitive) return Convert.ChangeType(text, type, Plain);
        var parse = Parsers.GetOrAdd(type,
            static t => t.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string), typeof(IFormatProvider)]));
        if (parse is null) throw new FormatException($"a {type.Name} cannot be written in a template");
        // Invoke wraps what Parse throws. Unwrapped as a FormatException it is caught and reported
        // by TemplateReferences.Write, which doesn't catch the wrapper.
        try { return parse.Invoke(null, [text, Plain]); }
        catch (TargetInvocationException e) when (e.InnerException is not null) { throw new FormatException(e.InnerException.Message); }
    }

    private static object? AssetOf(Type type, string text)
    {
        if (type == typeof(Sprite)) return Sprites.Find(text);
        // A text that is neither "grey" nor a material that loads is read as a shader with values.
        if (type == typeof(Material)) return text == "grey" ? Material.Grey : Resources.Load<Material>(text) ?? MaterialOf(text);
        return Resources.Load(text, type);
    }

    /// <summary>A shader and its values: "additive _Color=#FF8800 _AlphaValue=.5 _MainTex=effect/ring".</summary>
    private static Material MaterialOf(string text)
    {
        var words = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var material = new Material(words[0]) { Name = text };
        foreach (var word in words.Skip(1))
        {
            if (word.Split('=') is not [var name, var value]) throw new FormatException($"\"{word}\" should be name=value");
            // The order decides: ".5" is a number, "#FF8800" fails as one and is a colour, and
            // what is neither has to be the path of a texture.
            if (float.TryParse(value, NumberStyles.Float, Plain, out float number)) material.Set(name, number);
            else if (Color.TryParse(value, out var colour)) material.Set(name, colour);
            else material.Set(name, Resources.Load<Texture>(value) ?? throw new FormatException($"{value} is no number, colour or texture"));
        }
        return material;
    }
}
