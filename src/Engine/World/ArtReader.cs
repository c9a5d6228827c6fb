/*
 * Turns XML files, with their attributes and text, into strings, flags, numbers, vectors and
 * matrices. Load keeps the file and line with the elements, and Fault makes the head of an
 * ArtException from them, so a reader needs only its element to say where a fault is. Attribute
 * readers look their text up through Text, where null means absent; a fallback serves that case
 * alone, and malformed text throws. Floating-point numbers all pass through TryParse, which sets
 * what counts as one.
 */
namespace Engine;

using System.Globalization;
using System.Numerics;
using System.Xml;
using System.Xml.Linq;

/// <summary>Reads attributes as numbers and places. Whatever cannot be read is reported with its file and line.</summary>
internal static class ArtReader
{
    private const float Degree = MathF.PI / 180;

    public static XElement Load(string file)
    {
        try
        {
            return XElement.Load(file, LoadOptions.SetLineInfo | LoadOptions.SetBaseUri);
        }
        catch (XmlException e)
        {
            throw new ArtException($"{file}:{e.LineNumber}: expected well-formed XML: {e.Message}", e);
        }
        catch (IOException e)
        {
            // No line is known when the file cannot be opened or read, so 0 keeps the file:line
            // form.
            throw new ArtException($"{file}:0: expected a readable file: {e.Message}", e);
        }
    }

    /// <summary>An exception to throw. <paramref name="row"/> counts lines below the element's first one.</summary>
    public static ArtException Fault(this XElement at, string expected, int row = 0)
    {
        var file = at.BaseUri.Length > 0 ? new Uri(at.BaseUri).LocalPath : "?";
        return new ArtException($"{file}:{((IXmlLineInfo)at).LineNumber + row}: expected {expected}");
    }

    public static string? Text(this XElement element, string name) => element.Attribute(name)?.Value;

    public static string Text(this XElement element, string name, string fallback) => element.Text(name) ?? fallback;

    public static string Required(this XElement element, string name) =>
        element.Text(name) ?? throw element.Fault($"'{name}' on <{element.Name}>");

    public static bool Has(this XElement element, string name) => element.Attribute(name) is not null;

    /// <summary>
    /// An attribute that is present but empty is not absent: it throws instead of giving the
    /// fallback.
    /// </summary>
    public static bool Flag(this XElement element, string name, bool fallback = false) =>
        element.Text(name) switch
        {
            null => fallback,
            "1" => true,
            "0" => false,
            var other => throw element.Fault($"{name} to be 0 or 1; found \"{other}\""),
        };

    public static float Number(this XElement element, string name, float fallback) =>
        element.Text(name) is { } text ? Parse(element, name, text) : fallback;

    public static int Count(this XElement element, string name, int fallback)
    {
        if (element.Text(name) is not { } text) return fallback;
        // NumberStyles.None admits digits only, so "-1", "+1", " 1" and "1.0" fault, as does a
        // number too large for an int.
        return int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var count)
            ? count
            : throw element.Fault($"{name} to be a whole number; found \"{text}\"");
    }

    /// <summary>Numbers separated by spaces or commas.</summary>
    public static float[]? Numbers(this XElement element, string name) =>
        element.Text(name) is { } text ? Parts(element, name, text) : null;

    /// <summary>A list whose length must be at least <paramref name="least"/> and a multiple of <paramref name="step"/>.</summary>
    public static float[] Numbers(this XElement element, string name, int least, int step = 1)
    {
        // With least 6 and step 3, 9 numbers pass while 3 or 7 fault. An absent attribute faults
        // in Required, where the other overload returns null.
        var list = Parts(element, name, element.Required(name));
        if (list.Length < least || list.Length % step != 0)
            throw element.Fault($"{name} to have at least {least} numbers"
                + (step > 1 ? $", in groups of {step}" : "") + $"; found {list.Length}");
        return list;
    }

    /// <summary>One number counts for all three axes, two are x and z.</summary>
    public static Vector3 Vector(this XElement element, string name, Vector3 fallback = default) =>
        element.Text(name) is not { } text ? fallback : Parts(element, name, text) switch
        {
            [var all] => new Vector3(all),
            [var x, var z] => new Vector3(x, 0, z),
            [var x, var y, var z] => new Vector3(x, y, z),
            _ => throw element.Fault($"{name} to have one to three numbers; found \"{text}\""),
        };

    /// <summary>"pitch yaw roll"; left out ones are 0.</summary>
    public static Vector3 Angles(XElement element, string name, string text)
    {
        // The caller brings the text; element and name serve only the messages. "90" becomes (90,
        // 0, 0), while blank text gives an empty list and faults.
        var list = Parts(element, name, text);
        return list.Length is > 0 and < 4
            ? new Vector3(list[0], list.Length > 1 ? list[1] : 0, list.Length > 2 ? list[2] : 0)
            : throw element.Fault($"{name} to be \"pitch yaw roll\"; found \"{text}\"");
    }

    /// <summary>
    /// Takes degrees in the order of Angles, pitch in X and yaw in Y; the library call wants yaw
    /// first, hence Y before X.
    /// </summary>
    public static Matrix4x4 TurnMatrix(Vector3 degrees) =>
        Matrix4x4.CreateFromYawPitchRoll(degrees.Y * Degree, degrees.X * Degree, degrees.Z * Degree);

    /// <summary>The words of each line of an element's text that has any, with the line's distance from the element.</summary>
    public static IEnumerable<(string[] Words, int Row)> Table(this XElement element, int columns)
    {
        // Runs while the caller enumerates, so the rows above a malformed one are already handed
        // out when it throws.
        var row = 0;
        foreach (var line in element.Value.Split('\n'))
        {
            var words = line.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            if (words.Length > 0 && words.Length != columns)
                throw element.Fault($"{columns} words; found \"{line.Trim()}\"", row);
            if (words.Length > 0)
                yield return (words, row);
            // Blank lines count too, or faults below them would name the wrong line: words on the
            // second and fourth lines of the text come with rows 1 and 3.
            row++;
        }
    }

    /// <summary>
    /// Needs three words from first on; the fixed column count of Table lets a caller rely on that.
    /// </summary>
    public static Vector3 Place(XElement element, string[] words, int first, int row)
    {
        var place = Vector3.Zero;
        for (int axis = 0; axis < 3; axis++)
            place[axis] = TryParse(words[first + axis], out var value)
                ? value
                : throw element.Fault($"a number; found \"{words[first + axis]}\"", row);
        return place;
    }

    public static float Parse(XElement element, string name, ReadOnlySpan<char> text) =>
        TryParse(text, out var value) ? value : throw element.Fault($"a number in {name}; found \"{text}\"");

    /// <summary>
    /// Parsing alone would let "NaN" through and turn "1e39" into infinity, so the finite check
    /// rejects both. The decimal sign is a dot whatever the system's language.
    /// </summary>
    private static bool TryParse(ReadOnlySpan<char> text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);

    /// <summary>
    /// A run of separators counts as one, so "1, 2,,3" gives three numbers. Blank text gives an
    /// empty array, which callers judge by its length.
    /// </summary>
    private static float[] Parts(XElement element, string name, string text)
    {
        const string Separators = " ,;\n\r\t";
        Span<float> found = stackalloc float[256];
        var count = 0;
        for (var rest = text.AsSpan().TrimStart(Separators); rest.Length > 0; rest = rest.TrimStart(Separators))
        {
            var end = rest.IndexOfAny(Separators);
            // Checked before the write, so 256 numbers fit and the next one faults instead of
            // overrunning the buffer.
            if (count == found.Length)
                throw element.Fault($"{name} to have no more than {found.Length} numbers");
            found[count++] = Parse(element, name, end < 0 ? rest : rest[..end]);
            rest = end < 0 ? default : rest[end..];
        }
        return found[..count].ToArray();
    }
}
