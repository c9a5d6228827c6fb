/*
 * Supplies the leaves of a JSON tree: JNone and JNull, which carry no value, and the JValue
 * classes, which wrap one that can't be replaced. A JValue has two texts: ToString gives the bare
 * value, Write its JSON. Numbers convert to other widths through their Get methods, whereas a
 * JString converts in its Opt methods, which parse the text and give the default when that fails.
 */
namespace NorPlugin.Data.Json;

using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Numerics;
using System.Text;

/// <summary>Stands for a member or path that isn't there.</summary>
public sealed class JNone : JToken
{
    public override JType Type => JType.None;
    /// <summary>
    /// JSON has no word for a missing member, so it is written as null and comes back from JReader
    /// as a JNull.
    /// </summary>
    public override void Write(StringBuilder writer) => writer.Append("null");
    /// <summary>
    /// Name takes no part, so two missing members are equal whatever their paths; a JNull is
    /// another class and differs.
    /// </summary>
    public override bool Equals(object? other) => other is JNone;
    public override int GetHashCode() => 0;
}

public sealed class JNull : JToken
{
    public override JType Type => JType.Null;
    public override void Write(StringBuilder writer) => writer.Append("null");
    public override bool Equals(object? other) => other is JNull;
    public override int GetHashCode() => 0;
}

/// <summary>A plain value. Its <c>ToString</c> is the value's own text, not JSON.</summary>
public abstract class JValue : JToken
{
    public abstract object? Value { get; }

    public override string ToString() => Value as string ?? "";

    public static implicit operator JValue(bool value) => new JBool(value);
    public static implicit operator JValue(int value) => new JInt(value);
    public static implicit operator JValue(long value) => new JLong(value);
    public static implicit operator JValue(float value) => new JFloat(value);
    public static implicit operator JValue(double value) => new JDouble(value);
    /// <summary>
    /// Unlike the conversion to JToken, this keeps a null inside a JString, whose Type stays
    /// String.
    /// </summary>
    public static implicit operator JValue(string? value) => new JString(value);
}

public sealed class JBool(bool value) : JValue
{
    public readonly bool value = value;

    public override JType Type => JType.Bool;
    public override object Value => value;
    public override bool? GetBool() => value;
    public override string OptString(string? def) => ToString();
    public override string ToString() => value ? "True" : "False";
    public override void Write(StringBuilder writer) => writer.Append(value ? "true" : "false");
    public override bool Equals(object? other) => other is JBool b && b.value == value;
    public override int GetHashCode() => value.GetHashCode();
}

/// <summary>A number. Reading it as another kind never raises.</summary>
public abstract class JNumber<T>(T value) : JValue where T : struct, INumber<T>
{
    public readonly T value = value;

    public override JType Type => JType.Number;
    public override object Value => value;
    /// <summary>
    /// Not null for any number, so AsInt doesn't raise here, but the value may change: 2.9 gives 2,
    /// and a long keeps its low 32 bits, so 4294967297 gives 1.
    /// </summary>
    public override int? GetInt() => int.CreateTruncating(value);
    public override long? GetLong() => long.CreateTruncating(value);
    public override float? GetFloat() => float.CreateTruncating(value);
    public override double? GetDouble() => double.CreateTruncating(value);
    public override string OptString(string? def) => ToString();
    public override string ToString() => value.ToString(null, CultureInfo.InvariantCulture);
    public override void Write(StringBuilder writer) => writer.Append(CultureInfo.InvariantCulture, $"{value}");
    /// <summary>
    /// Widths don't mix: a JInt of 1 and a JLong of 1 are unequal, since they are built on
    /// different T.
    /// </summary>
    public override bool Equals(object? other) => other is JNumber<T> n && n.value == value;
    public override int GetHashCode() => value.GetHashCode();
}

public sealed class JInt(int value) : JNumber<int>(value);
public sealed class JLong(long value) : JNumber<long>(value);

public sealed class JFloat(float value) : JNumber<float>(value)
{
    /// <summary>
    /// Seven digits hide the rounding noise of single precision but can cost a digit: 16777216 is
    /// written as 1.677722E+07 and reads back as 16777220.
    /// </summary>
    public override string ToString() => value.ToString("G7", CultureInfo.InvariantCulture);
    public override void Write(StringBuilder writer) => JText.AppendReal(writer, ToString());
}

public sealed class JDouble(double value) : JNumber<double>(value)
{
    public override string ToString() => value.ToString("G15", CultureInfo.InvariantCulture);
    public override void Write(StringBuilder writer) => JText.AppendReal(writer, ToString());
}

public sealed class JString(string? value) : JValue
{
    /// <summary>
    /// Accepts exponents and thousands separators: "1,234.5" gives 1234.5, while OptInt and
    /// OptLong, which use the Integer style, answer "1,234" with the default.
    /// </summary>
    private const NumberStyles Real = NumberStyles.Float | NumberStyles.AllowThousands;

    public readonly string? value = value;

    public override JType Type => JType.String;
    public override object? Value => value;
    public override bool OptBool(bool def = false) => bool.TryParse(value, out var flag) ? flag : def;

    /// <summary>
    /// A fraction isn't cut off as in JNumber: "12.5" gives the default, as do a null and a number
    /// beyond the range of int.
    /// </summary>
    public override int OptInt(int def = 0) =>
        int.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : def;

    public override long OptLong(long def = 0) =>
        long.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : def;

    /// <summary>
    /// A text beyond the range, such as "1E39", parses as infinity; the finite check turns that
    /// into the default.
    /// </summary>
    public override float OptFloat(float def = 0) =>
        float.TryParse(value, Real, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number) ? number : def;

    public override double OptDouble(double def = 0) =>
        double.TryParse(value, Real, CultureInfo.InvariantCulture, out var number) && double.IsFinite(number) ? number : def;

    [return: NotNullIfNotNull(nameof(def))]
    public override string? OptString(string? def) => value!;

    public override void Write(StringBuilder writer)
    {
        if (value is null) writer.Append("null");
        else JText.AppendQuoted(writer, value);
    }

    public override bool Equals(object? other) => other is JString s && s.value == value;
    public override int GetHashCode() => value?.GetHashCode() ?? 0;
}
