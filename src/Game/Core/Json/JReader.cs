namespace NorPlugin.Data.Json;

using System.Buffers;
using System.Buffers.Text;
using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;

/// <summary>Builds the tree from the platform's token stream.</summary>
internal ref struct JReader
{
    public const int MaxDepth = 512;

    public static readonly JsonSerializerOptions Readable =
        new() { WriteIndented = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, MaxDepth = MaxDepth };

    private Utf8JsonReader reader;

    // Snapshots repeat a few hundred keys ten thousand times: each is made into a string once.
    private readonly string?[] knownKeys;

    // Whole lists of keys are repeated, too.
    private readonly JObject?[] models;

    /// <summary>What has been read of arrays and objects that aren't complete yet: once they are, they take no more room than they need.</summary>
    private readonly List<JToken> open;

    private JReader(ReadOnlySpan<byte> text)
    {
        reader = new Utf8JsonReader(text, new JsonReaderOptions { MaxDepth = MaxDepth });
        // Tables hold thousands of short texts, which repeat nothing.
        int most = text.Length < 2000 ? 16 : 512;
        knownKeys = new string?[most];
        models = new JObject?[most];
        open = [];
    }

    public static JToken? Parse(string text)
    {
        if (string.IsNullOrWhiteSpace(text)) return null;
        var bytes = ArrayPool<byte>.Shared.Rent(Encoding.UTF8.GetMaxByteCount(text.Length));
        try
        {
            var json = new JReader(bytes.AsSpan(0, Encoding.UTF8.GetBytes(text, bytes)));
            json.reader.Read();
            return json.Build();
        }
        finally
        {
            ArrayPool<byte>.Shared.Return(bytes);
        }
    }

    private JToken? Build()
    {
        int first = open.Count;
        switch (reader.TokenType)
        {
            case JsonTokenType.Null: return new JNull();
            case JsonTokenType.True: return new JBool(true);
            case JsonTokenType.False: return new JBool(false);
            case JsonTokenType.String: return new JString(Text());
            case JsonTokenType.Number: return Number(reader.ValueSpan);
            case JsonTokenType.StartArray:
                while (reader.Read() && Build() is { } item) open.Add(item);
                var array = new JArray(open.Count - first);
                foreach (var read in CollectionsMarshal.AsSpan(open)[first..]) array.Add(read);
                CollectionsMarshal.SetCount(open, first);
                return array;
            case JsonTokenType.StartObject:
                while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
                {
                    var name = Key();
                    reader.Read();
                    var member = Build()!;
                    member.Name = name;
                    open.Add(member);
                }
                var members = CollectionsMarshal.AsSpan(open)[first..];
                ref var model = ref models[members.IsEmpty ? 0 : (members.Length + members[^1].Name!.Length * 7) & (models.Length - 1)];
                model = new JObject(members, model);
                CollectionsMarshal.SetCount(open, first);
                return model;
            default: return null;
        }
    }

    private readonly string Key()
    {
        var raw = reader.ValueSpan;
        if (reader.ValueIsEscaped || raw.IsEmpty) return Text();
        ref var known = ref knownKeys[(raw.Length * 31 + raw[0] * 7 + raw[^1] * 131 + raw[raw.Length / 2]) & (knownKeys.Length - 1)];
        if (known is not null && Ascii.Equals(raw, known)) return known;
        return known = Text();
    }

    private readonly string Text()
    {
        try
        {
            return reader.GetString()!;
        }
        catch (InvalidOperationException) when (reader.ValueIsEscaped)
        {
            return WithLoneSurrogates(Encoding.UTF8.GetString(reader.ValueSpan));
        }
    }

    /// <summary>A text that was cut in the middle of a character pair, as chat lines are, must stay readable.</summary>
    private static string WithLoneSurrogates(string raw)
    {
        var text = new StringBuilder(raw.Length);
        for (int i = 0; i < raw.Length; i++)
        {
            if (raw[i] != '\\')
            {
                text.Append(raw[i]);
                continue;
            }
            switch (raw[++i])
            {
                case 'b': text.Append('\b'); break;
                case 't': text.Append('\t'); break;
                case 'n': text.Append('\n'); break;
                case 'f': text.Append('\f'); break;
                case 'r': text.Append('\r'); break;
                case 'u':
                    text.Append((char)ushort.Parse(raw.AsSpan(i + 1, 4), NumberStyles.HexNumber));
                    i += 4;
                    break;
                default: text.Append(raw[i]); break;
            }
        }
        return text.ToString();
    }

    /// <summary>
    /// A number with a fraction or an exponent is held in single precision, and in double only beyond that range;
    /// a whole one in the narrowest signed width. What no width holds reads as 0, except for 2^63 to 2^64 - 1.
    /// </summary>
    private static JToken Number(ReadOnlySpan<byte> text)
    {
        if (Utf8Parser.TryParse(text, out int whole, out var used) && used == text.Length) return new JInt(whole);
        if (text.IndexOfAny((byte)'.', (byte)'e', (byte)'E') >= 0)
        {
            if (float.TryParse(text, CultureInfo.InvariantCulture, out var real) && float.IsFinite(real)) return new JFloat(real);
            if (double.TryParse(text, CultureInfo.InvariantCulture, out var wide) && double.IsFinite(wide)) return new JDouble(wide);
            return new JInt(0);
        }
        if (long.TryParse(text, CultureInfo.InvariantCulture, out var large)) return new JLong(large);
        if (ulong.TryParse(text, CultureInfo.InvariantCulture, out _))
            throw new JInvalidTypeException($"Can not cast from {nameof(UInt64)} to {nameof(JToken)}!");
        return new JInt(0);
    }
}
