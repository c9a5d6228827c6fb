namespace ContentBuilder.Publishing;

using Engine;

/// <summary>What a published program needs beside it: the font, which few systems have, and the notices.</summary>
public static class Companions
{
    /// <summary>The game's two cuts of it, each by the names it has had.</summary>
    private static readonly string[][] Fonts = [["LXGWWenKai-Regular"], ["LXGWWenKai-Bold", "LXGWWenKai-Medium"]];

    public static void Write(SourceTree content, IEnumerable<string> published, string folder)
    {
        var installed = FontFiles.Installed();
        foreach (var names in Fonts)
        {
            var name = Array.Find(names, installed.ContainsKey)
                ?? throw new ContentException(names[0], 0,
                "expected this font on the machine; install \"LXGW WenKai\", regular and bold (package fonts-lxgw-wenkai), and publish again");
            Storage.Write(Path.Combine(folder, "fonts", Path.GetFileName(installed[name])), File.ReadAllBytes(installed[name]));
        }
        Storage.Write(Path.Combine(folder, "notices.txt"), new Notices(content).Of(published, "LXGWWenKai"));
    }
}
