namespace ContentBuilder.Sprites;

using SkiaSharp;

/// <summary>Characters as shapes: pictures are drawn without fonts, so their text has to be outlines.</summary>
public static class Glyphs
{
    // The interface's own font first, then what the systems bring along for Chinese.
    private static readonly string[] Files =
    [
        "LXGWWenKai-Bold.ttf", "LXGWWenKai-Medium.ttf", "LXGWWenKaiGB-Medium.ttf", "LXGWWenKai-Regular.ttf",
        "simkai.ttf", "Kaiti.ttc", "Songti.ttc", "msyhbd.ttc", "msyh.ttc", "simhei.ttf", "STHeiti Medium.ttc", "PingFang.ttc",
        "NotoSerifCJK-Bold.ttc", "NotoSansCJK-Bold.ttc", "NotoSansCJK-Regular.ttc", "SourceHanSerifSC-Bold.otf", "SourceHanSansSC-Bold.otf",
        "wqy-zenhei.ttc", "wqy-microhei.ttc", "DroidSansFallbackFull.ttf",
    ];

    private static readonly Lazy<SKTypeface> Typeface = new(Find);

    /// <summary>The outline of a text as SVG path data, its middle at the given point, and its width.</summary>
    public static (string Path, float Width) Outline(string text, float size, float middleX, float middleY)
    {
        using var font = new SKFont(Typeface.Value, size);
        using var path = font.GetTextPath(text, new SKPoint(0, 0));
        var bounds = path.TightBounds;
        path.Transform(SKMatrix.CreateTranslation(middleX - bounds.MidX, middleY - bounds.MidY));
        return (path.ToSvgPathData(), bounds.Width);
    }

    private static SKTypeface Find()
    {
        var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
        string[] folders =
        [
            Environment.GetFolderPath(Environment.SpecialFolder.Fonts), "/usr/share/fonts", "/usr/local/share/fonts",
            "/Library/Fonts", "/System/Library/Fonts", Path.Combine(home, ".fonts"), Path.Combine(home, ".local/share/fonts"),
            Path.Combine(home, "Library/Fonts"), Path.Combine(home, "AppData/Local/Microsoft/Windows/Fonts"),
        ];
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true };
        var found = folders.Where(Directory.Exists).SelectMany(f => Directory.EnumerateFiles(f, "*", options))
            .GroupBy(Path.GetFileName, StringComparer.OrdinalIgnoreCase).ToDictionary(g => g.Key!, g => g.First(), StringComparer.OrdinalIgnoreCase);
        return Files.Where(found.ContainsKey).Select(f => SKTypeface.FromFile(found[f])).FirstOrDefault(t => t != null)
            ?? throw new ContentException("content/sprites/tiles", 0,
            "expected a Chinese font on this system; install LXGW WenKai (package fonts-lxgw-wenkai) and build again");
    }
}
