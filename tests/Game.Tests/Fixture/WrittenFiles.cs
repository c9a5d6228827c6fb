namespace Tests;

using System.Text;
using Engine;

/// <summary>Resources that a test writes itself, by the names of their files.</summary>
public sealed class WrittenFiles : AssetSource
{
    public Dictionary<string, string> Texts { get; } = [];

    public override IEnumerable<string> Files => Texts.Keys;

    public override byte[]? Read(string file) => Texts.TryGetValue(file, out var text) ? Encoding.UTF8.GetBytes(text) : null;
}
