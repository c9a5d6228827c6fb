namespace NorPlugin.Data.Json;

using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;

/// <summary>Stands for a member or path that isn't there.</summary>
public sealed class JNone : JToken
{
    public override JType Type => JType.None;
    public override void Write(StringBuilder writer) => writer.Append("null");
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

public sealed class JInt(int value) : JValue
{
    public readonly int value = value;

    public override JType Type => JType.Number;
    public override object Value => value;
    public override int? GetInt() => value;
    public override long? GetLong() => value;
    public override float? GetFloat() => value;
    public override double? GetDouble() => value;
    public override string OptString(string? def) => ToString();
    public override string ToString() => value.ToString(CultureInfo.InvariantCulture);
    public override void Write(StringBuilder writer) => writer.Append(CultureInfo.InvariantCulture, $"{value}");
    public override bool Equals(object? other) => other is JInt n && n.value == value;
    public override int GetHashCode() => value.GetHashCode();
}

public sealed class JLong(long value) : JValue
{
    public readonly long value = value;

    public override JType Type => JType.Number;
    public override object Value => value;
    public override int? GetInt() => unchecked((int)value);
    public override long? GetLong() => value;
    public override float? GetFloat() => value;
    public override double? GetDouble() => value;
    public override string OptString(string? def) => ToString();
    public override string ToString() => value.ToString(CultureInfo.InvariantCulture);
    public override void Write(StringBuilder writer) => writer.Append(CultureInfo.InvariantCulture, $"{value}");
    public override bool Equals(object? other) => other is JLong n && n.value == value;
    public override int GetHashCode() => value.GetHashCode();
}

public sealed class JFloat(float value) : JValue
{
    public readonly float value = value;

    public override JType Type => JType.Number;
    public override object Value => value;
    public override int? GetInt() => (int)value;
    public override long? GetLong() => (long)value;
    public override float? GetFloat() => value;
    public override double? GetDouble() => value;
    public override string OptString(string? def) => ToString();
    public override string ToString() => value.ToString("G7", CultureInfo.InvariantCulture);
    public override void Write(StringBuilder writer) => JText.AppendReal(writer, ToString());
    public override bool Equals(object? other) => other is JFloat n && n.value == value;
    public override int GetHashCode() => value.GetHashCode();
}

public sealed class JDouble(double value) : JValue
{
    public readonly double value = value;

    public override JType Type => JType.Number;
    public override object Value => value;
    public override int? GetInt() => (int)value;
    public override long? GetLong() => (long)value;
    public override float? GetFloat() => (float)value;
    public override double? GetDouble() => value;
    public override string OptString(string? def) => ToString();
    public override string ToString() => value.ToString("G15", CultureInfo.InvariantCulture);
    public override void Write(StringBuilder writer) => JText.AppendReal(writer, ToString());
    public override bool Equals(object? other) => other is JDouble n && n.value == value;
    public override int GetHashCode() => value.GetHashCode();
}

public sealed class JString(string? value) : JValue
{
    private const NumberStyles Real = NumberStyles.Float | NumberStyles.AllowThousands;

    public readonly string? value = value;

    public override JType Type => JType.String;
    public override object? Value => value;
    public override bool OptBool(bool def = false) => bool.TryParse(value, out var flag) ? flag : def;

    public override int OptInt(int def = 0) =>
        int.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : def;

    public override long OptLong(long def = 0) =>
        long.TryParse(value, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : def;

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
