/*
 * Gives the nodes of a JSON tree one common set of reading methods, so that callers needn't know a
 * node's class first. For bools and numbers Get is the core: As raises where it gives null, Opt
 * falls back to the default, and subclasses override what fits their kind. Write produces the JSON
 * behind ToString here and ToFormatString, while parsing is left to JReader. The operators convert
 * plain values to nodes and back.
 */
namespace NorPlugin.Data.Json;

using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.Json;

/// <summary>
/// The order counts: IsValid accepts whatever comes after Null, so a new kind with content belongs
/// behind it.
/// </summary>
public enum JType { None, Null, Bool, Number, String, Object, Array }

public interface IToJson
{
    JObject ToJson();
}

/// <summary>
/// A node of a JSON tree. Reading never fails on a missing member: it gives a <see cref="JNone"/>, and the caller
/// chooses how strict to be. <c>As…</c> raises on a wrong kind, <c>Get…</c> gives nothing, <c>Opt…</c> gives a default
/// (and also converts between text and number).
/// </summary>
public abstract class JToken
{
    /// <summary>The key under which the token was last stored into an object.</summary>
    public string? Name { get; internal set; }

    public abstract JType Type { get; }

    public bool Is(JType type) => Type == type;
    public bool IsNone => Type == JType.None;
    public bool IsNull => Type == JType.Null;
    public bool IsValid => Type > JType.Null;
    /// <summary>
    /// Tests the class, not Type: JNone and JNull lie outside JValue and fail, while a JString that
    /// holds null passes.
    /// </summary>
    public bool IsValue => this is JValue;
    public bool IsBool => Type == JType.Bool;
    public bool IsNumber => Type == JType.Number;
    public bool IsString => Type == JType.String;
    public bool IsObject => Type == JType.Object;
    public bool IsArray => Type == JType.Array;

    [AllowNull]
    public virtual JToken this[int index]
    {
        get => throw Wrong("Get[int]");
        set => throw Wrong("Set[int]");
    }

    [AllowNull]
    public virtual JToken this[string name]
    {
        get => throw Wrong("Get[string]");
        set => throw Wrong("Set[string]");
    }

    /// <summary>Follows a path of keys and indexes such as "list.0.name".</summary>
    public virtual JToken Get(string path) => new JNone { Name = path };

    public virtual int Count => throw Wrong("Count");

    /// <summary>
    /// Raises for a class other than JValue, not for an empty value: a JString that holds null
    /// gives that null.
    /// </summary>
    public object? AsValue() => this is JValue v ? v.Value : throw Wrong(nameof(AsValue));
    /// <summary>
    /// From here to AsDouble a null from the matching Get method is what raises. So the text "12"
    /// fails AsInt, although OptInt reads it as 12.
    /// </summary>
    public bool AsBool() => GetBool() ?? throw Wrong(nameof(AsBool));
    public int AsInt() => GetInt() ?? throw Wrong(nameof(AsInt));
    public long AsLong() => GetLong() ?? throw Wrong(nameof(AsLong));
    public float AsFloat() => GetFloat() ?? throw Wrong(nameof(AsFloat));
    public double AsDouble() => GetDouble() ?? throw Wrong(nameof(AsDouble));
    public string AsString() => this is JString s ? s.value! : throw Wrong(nameof(AsString));
    public JCollection AsCollection() => this as JCollection ?? throw Wrong(nameof(AsCollection));
    public JArray AsArray() => this as JArray ?? throw Wrong(nameof(AsArray));
    public JObject AsObject() => this as JObject ?? throw Wrong(nameof(AsObject));

    public object? GetValue() => (this as JValue)?.Value;
    /// <summary>
    /// Null means that the kind doesn't fit. Overriding one of these Get methods also changes the
    /// matching As method and the base version of the Opt method, as both call it.
    /// </summary>
    public virtual bool? GetBool() => null;
    public virtual int? GetInt() => null;
    public virtual long? GetLong() => null;
    public virtual float? GetFloat() => null;
    public virtual double? GetDouble() => null;
    public string? GetString() => (this as JString)?.value;
    public JCollection? GetCollection() => this as JCollection;
    public JArray? GetArray() => this as JArray;
    public JObject? GetObject() => this as JObject;

    public object? OptValue(object? def = null) => this is JValue v ? v.Value : def;
    public virtual bool OptBool(bool def = false) => GetBool() ?? def;
    public virtual int OptInt(int def = 0) => GetInt() ?? def;
    public virtual long OptLong(long def = 0) => GetLong() ?? def;
    public virtual float OptFloat(float def = 0) => GetFloat() ?? def;
    public virtual double OptDouble(double def = 0) => GetDouble() ?? def;
    [return: NotNullIfNotNull(nameof(def))]
    public virtual string? OptString(string? def) => def;
    public string OptString() => OptString(null) ?? "";
    [return: NotNullIfNotNull(nameof(def))]
    public JCollection? OptCollection(JCollection? def) => this as JCollection ?? def;
    /// <summary>
    /// The fresh array belongs to no tree: what a caller adds to it isn't stored under the member
    /// that was missing. The same holds for the new objects of OptArray and OptObject.
    /// </summary>
    public JCollection OptCollection() => this as JCollection ?? new JArray();
    [return: NotNullIfNotNull(nameof(def))]
    public JArray? OptArray(JArray? def) => this as JArray ?? def;
    public JArray OptArray() => this as JArray ?? new JArray();
    [return: NotNullIfNotNull(nameof(def))]
    public JObject? OptObject(JObject? def) => this as JObject ?? def;
    public JObject OptObject() => this as JObject ?? new JObject();

    /// <summary>The enumerator with this number; whether the enumeration defines it isn't checked.</summary>
    public T AsEnum<T>() where T : struct, Enum => ToEnum<T>(AsInt());

    /// <summary>
    /// The default travels through int, so one beyond that range raises an OverflowException even
    /// when the token has a number. As OptInt does the reading, the text "2" gives the enumerator
    /// numbered 2, but an enumerator's name gives the default.
    /// </summary>
    public T OptEnum<T>(T def) where T : struct, Enum => ToEnum<T>(OptInt(Convert.ToInt32(def)));

    /// <summary>
    /// A four-byte enumeration is reinterpreted in place, without boxing. Other widths need
    /// Enum.ToObject, which converts the number: reading the int's memory as a wider type would run
    /// past its end.
    /// </summary>
    private static T ToEnum<T>(int number) where T : struct, Enum =>
        Unsafe.SizeOf<T>() == sizeof(int) ? Unsafe.As<int, T>(ref number) : (T)Enum.ToObject(typeof(T), number);

    /// <summary>Appends the compact JSON text.</summary>
    public abstract void Write(StringBuilder writer);

    /// <summary>
    /// JValue overrides this with the bare value, so code that needs JSON from a token of unknown
    /// class must call Write.
    /// </summary>
    public override string ToString()
    {
        var text = new StringBuilder();
        Write(text);
        return text.ToString();
    }

    /// <summary>Indented JSON for people to read.</summary>
    public string ToFormatString()
    {
        var text = new StringBuilder();
        // Not ToString: a JString would give its text without quotes, which doesn't parse as JSON.
        Write(text);
        // The platform stops at 64 levels by default. Parsing here and serializing below both use
        // JReader's limit, so that a tree as deep as JReader accepts can still be shown.
        using var document = JsonDocument.Parse(text.ToString(), new JsonDocumentOptions { MaxDepth = JReader.MaxDepth });
        return JsonSerializer.Serialize(document.RootElement, JReader.Readable);
    }

    /// <summary>The tree of the first JSON value in the text; null when the text holds none.</summary>
    public static JToken? Parse(string text) => JReader.Parse(text);

    /// <summary>
    /// The default answers for a null text, for a blank one, where Parse gives null, and for one
    /// that raises. The text "null" is none of these: it gives a JNull.
    /// </summary>
    [return: NotNullIfNotNull(nameof(def))]
    public static JToken? OptParse(string? text, JToken? def)
    {
        try
        {
            return text is null ? def : Parse(text) ?? def;
        }
        catch (Exception)
        {
            return def;
        }
    }

    /// <summary>The token of a plain value, or an array of the tokens of a sequence.</summary>
    public static JToken Create(object? value) => value switch
    {
        null => new JNull(),
        JToken token => token,
        string text => new JString(text),
        bool flag => new JBool(flag),
        int number => new JInt(number),
        float number => new JFloat(number),
        long number => new JLong(number),
        double number => new JDouble(number),
        IEnumerable items when value is not IDictionary => new JArray(items),
        _ => throw new JInvalidTypeException($"Can not cast from {value.GetType().Name} to {nameof(JToken)}!"),
    };

    public static implicit operator JToken(bool value) => new JBool(value);
    public static implicit operator JToken(int value) => new JInt(value);
    public static implicit operator JToken(long value) => new JLong(value);
    public static implicit operator JToken(float value) => new JFloat(value);
    public static implicit operator JToken(double value) => new JDouble(value);
    public static implicit operator JToken(string? value) => value is null ? new JNull() : new JString(value);
    public static implicit operator JToken(bool? value) => value is { } v ? v : new JNull();
    public static implicit operator JToken(int? value) => value is { } v ? v : new JNull();
    public static implicit operator JToken(long? value) => value is { } v ? v : new JNull();
    public static implicit operator JToken(float? value) => value is { } v ? v : new JNull();
    public static implicit operator JToken(double? value) => value is { } v ? v : new JNull();

    /// <summary>
    /// Casts to a plain type go through As and raise on a wrong kind; those to a nullable type go
    /// through Get and give null instead. A null reference raises a NullReferenceException in both
    /// groups.
    /// </summary>
    public static explicit operator bool(JToken token) => token.AsBool();
    public static explicit operator int(JToken token) => token.AsInt();
    public static explicit operator long(JToken token) => token.AsLong();
    public static explicit operator float(JToken token) => token.AsFloat();
    public static explicit operator double(JToken token) => token.AsDouble();
    public static explicit operator string(JToken token) => token.AsString();
    public static explicit operator bool?(JToken token) => token.GetBool();
    public static explicit operator int?(JToken token) => token.GetInt();
    public static explicit operator long?(JToken token) => token.GetLong();
    public static explicit operator float?(JToken token) => token.GetFloat();
    public static explicit operator double?(JToken token) => token.GetDouble();

    /// <summary>Values compare by class and value, objects and arrays by identity. A missing member is not null.</summary>
    public static bool operator ==(JToken? a, JToken? b) => a is null ? b is null : b is not null && a.Equals(b);
    public static bool operator !=(JToken? a, JToken? b) => !(a == b);
    public override bool Equals(object? other) => ReferenceEquals(this, other);
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can use it after ?? throw.
    /// AsInt on a text stored as level reports: Try to do AsInt() on String token! (name="level").
    /// </summary>
    protected JInvalidTypeException Wrong(string operation) =>
        new($"Try to do {operation}() on {Type} token! (name=\"{Name}\")");
}
