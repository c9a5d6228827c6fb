namespace ContentBuilder.Sprites;

using SkiaSharp;

/// <summary>Characters as shapes: pictures are drawn without fonts, so their text has to be outlines.</summary>
public static class Glyphs
{
    // The interface's own font first, then what the systems bring along for Chinese.
    private static readonly string[] Names =
    [
        "LXGWWenKai-Bold", "LXGWWenKai-Medium", "LXGWWenKaiGB-Medium", "LXGWWenKai-Regular",
        "simkai", "Kaiti", "Songti", "msyhbd", "msyh", "simhei", "STHeiti Medium", "PingFang",
        "NotoSerifCJK-Bold", "NotoSansCJK-Bold", "NotoSansCJK-Regular", "SourceHanSerifSC-Bold", "SourceHanSansSC-Bold",
        "wqy-zenhei", "wqy-microhei", "DroidSansFallbackFull",
    ];

    private static readonly Lazy<List<FileInfo>> Installed = new(static () => Files(Names));
    private static readonly Lazy<SKTypeface> Typeface = new(static () => Open(Fonts) ?? throw new ContentException("content/sprites/tiles", 0,
        "expected a Chinese font on this system; install LXGW WenKai (package fonts-lxgw-wenkai) and build again"));

    /// <summary>Some Chinese fonts have no letters and digits.</summary>
    private static readonly Lazy<SKTypeface?> Latin = new(static () => Open(Files(Engine.FontFiles.Latin)));

    /// <summary>What the characters come from, the best first. A better one may be installed after the first build.</summary>
    public static IReadOnlyList<FileInfo> Fonts => Installed.Value;

    /// <summary>The outline of a text as SVG path data, its middle at the given point, and its width.</summary>
    public static (string Path, float Width) Outline(string text, float size, float middleX, float middleY)
    {
        using var font = new SKFont(Typeface.Value, size);
        if (!font.ContainsGlyphs(text) && Latin.Value is { } latin) font.Typeface = latin;
        using var path = font.GetTextPath(text, new SKPoint(0, 0));
        var bounds = path.TightBounds;
        path.Transform(SKMatrix.CreateTranslation(middleX - bounds.MidX, middleY - bounds.MidY));
        return (path.ToSvgPathData(), bounds.Width);
    }

    private static List<FileInfo> Files(string[] names)
    {
        var installed = Engine.FontFiles.Installed();
        return [.. names.Where(installed.ContainsKey).Select(name => new FileInfo(installed[name]))];
    }

    private static SKTypeface? Open(IEnumerable<FileInfo> fonts) =>
        fonts.Select(static file => SKTypeface.FromFile(file.FullName)).FirstOrDefault(static face => face is not null);
}
