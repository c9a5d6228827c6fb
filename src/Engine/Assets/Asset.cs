namespace Engine;

using System.Text;

/// <summary>Something loaded by path: a picture, a sound, a text, a record of data.</summary>
public abstract class Asset
{
    public string Name { get; set; } = "";

    /// <summary>Came with the program, not with a download or from memory.</summary>
    public bool IsShipped { get; internal set; }
    public override string ToString() => $"{GetType().Name} {Name}";
}

/// <summary>A text or any bytes.</summary>
public sealed class TextAsset(byte[] bytes) : Asset
{
    public byte[] Bytes { get; } = bytes;

    public string Text => text ??= Encoding.UTF8.GetString(Bytes.AsSpan().StartsWith("\uFEFF"u8) ? Bytes.AsSpan(3) : Bytes);
    private string? text;
}

/// <summary>A record of data of the game's own making, stored as JSON: members are the public fields of the class.</summary>
public abstract class DataAsset : Asset
{
    /// <summary>Called once after the fields are filled.</summary>
    protected internal virtual void OnLoaded() { }
}

/// <summary>A sound. The game needs only its length; who lets it be heard reads the file.</summary>
public sealed class AudioClip(Func<Stream>? open, float length) : Asset
{
    public float Length { get; } = length;

    /// <summary>A missing sound: silent, with a length, so that whoever waits for its end goes on.</summary>
    public static AudioClip Silence(string name, float length = 1) => new(null, length) { Name = name };

    /// <summary>The whole file, and nothing for silence or when the file is gone.</summary>
    [ClosedToScripts]
    public byte[] Read()
    {
        if (open is null) return [];
        try
        {
            using var file = open();
            var bytes = new byte[file.Length];
            file.ReadExactly(bytes);
            return bytes;
        }
        catch (IOException e)
        {
            Log.Error($"The sound {Name} cannot be read: {e.Message}");
            return [];
        }
    }

    internal static AudioClip FromWave(Func<Stream> open)
    {
        using var wave = new BinaryReader(open());
        var file = wave.BaseStream;
        int rate = 0;
        float length = 0;
        for (long next = 12; next + 8 <= file.Length;)
        {
            file.Position = next;
            var kind = wave.ReadBytes(4);
            int size = wave.ReadInt32();
            if (size < 0) break;
            next += 8 + size + (size & 1);
            if (kind.AsSpan().SequenceEqual("data"u8) && rate > 0) length = size / (float)rate;
            if (!kind.AsSpan().SequenceEqual("fmt "u8)) continue;
            file.Position += 8;
            rate = wave.ReadInt32();
        }
        return new AudioClip(open, length);
    }
}
