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

/// <summary>A sound. Only its length matters to the game; the program that owns the speakers decodes it.</summary>
public sealed class AudioClip(byte[] data, float length) : Asset
{
    public byte[] Data { get; } = data;
    public float Length { get; } = length;

    /// <summary>A missing sound: silent, with a length, so that whoever waits for its end goes on.</summary>
    public static AudioClip Silence(string name, float length = 1) => new([], length) { Name = name };

    internal static AudioClip FromWave(byte[] wave)
    {
        var data = wave.AsSpan();
        int rate = 0, at = 12;
        float length = 0;
        while (at + 8 <= data.Length)
        {
            int size = BitConverter.ToInt32(data[(at + 4)..]);
            if (data[at..].StartsWith("fmt "u8)) rate = BitConverter.ToInt32(data[(at + 16)..]);
            if (data[at..].StartsWith("data"u8) && rate > 0) length = size / (float)rate;
            if (size < 0) break;
            at += 8 + size + (size & 1);
        }
        return new AudioClip(wave, length);
    }
}
