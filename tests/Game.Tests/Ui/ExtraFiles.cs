/*
 * Serves in-memory texts as UTF-8 under their exact file names, lists none of them, and answers
 * null for unknown names.
 */
namespace Tests.Ui;

using System.Text;
using Engine;

/// <summary>Resources that only a test has.</summary>
public sealed class ExtraFiles(params (string Name, string Text)[] files) : AssetSource
{
    public override IEnumerable<string> Files => [];

    public override byte[]? Read(string file) =>
        files.FirstOrDefault(f => f.Name == file).Text is { } text ? Encoding.UTF8.GetBytes(text) : null;
}
