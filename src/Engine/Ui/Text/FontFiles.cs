/*
 * Chooses the regular and bold faces for the default font by matching file names, not by looking
 * into the fonts. Font.Face calls Installed, which walks the font folders into a map from name to
 * path, and hands that map to Find, which goes through the families in order and opens files until
 * one yields a face. Nothing found is kept here: each call of Installed walks the disk again, and
 * it is Font that holds on to the faces.
 */
namespace Engine;

/// <summary>Finds Chinese fonts beside the program and among those of the system.</summary>
[ClosedToScripts]
public static class FontFiles
{
    /// <summary>
    /// Fonts whose cuts go together, for a bold of another hand would look like a mistake. All in the order of preference: the interface is drawn
    /// for the first.
    /// </summary>
    private static readonly (string[] Regular, string[] Bold)[] Hands =
    [
        (["LXGWWenKai-Regular", "LXGWWenKaiGB-Regular", "LXGWWenKaiLite-Regular"],
            ["LXGWWenKai-Bold", "LXGWWenKai-Medium", "LXGWWenKaiGB-Medium", "LXGWWenKaiGB-Bold", "LXGWWenKaiLite-Medium", "LXGWWenKaiLite-Bold"]),
        (["simkai", "Kaiti", "STKaiti", "ukai"], []),
        (["NotoSansCJK-Regular", "NotoSansSC-Regular", "SourceHanSansCN-Regular", "SourceHanSansSC-Regular", "msyh", "PingFang", "Hiragino Sans GB",
            "STHeiti Light", "wqy-microhei", "wqy-zenhei", "DroidSansFallbackFull", "DroidSansFallback", "Deng", "simhei", "simsun", "Songti", "uming"],
            ["NotoSansCJK-Bold", "NotoSansSC-Bold", "SourceHanSansCN-Bold", "SourceHanSansSC-Bold", "msyhbd", "STHeiti Medium", "Dengb"]),
    ];

    /// <summary>For Chinese fonts without letters and digits, which are made to stand in for what others lack.</summary>
    public static readonly string[] Latin =
        ["DejaVuSans-Bold", "NotoSans-Bold", "LiberationSans-Bold", "DejaVuSans", "NotoSans-Regular", "LiberationSans-Regular"];

    /// <summary>Their paths by their names without extension; those beside the program go first.</summary>
    public static Dictionary<string, string> Installed()
    {
        // Case is ignored, so "msyh" in the lists also finds a file called MSYH.ttc.
        var files = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        Gather(Path.Combine(AppContext.BaseDirectory, "fonts"), files);
        foreach (var folder in Folders) Gather(folder, files);
        return files;
    }

    internal static (FontFace regular, FontFace bold) Find(Dictionary<string, string> files)
    {
        foreach (var (regularNames, boldNames) in Hands)
        {
            var (regular, bold) = (Open(regularNames, files), Open(boldNames, files));
            // One cut is enough for a family to win, and it then serves for both weights: "simkai"
            // has no bold names, so its regular face is returned twice.
            if ((regular ?? bold) is not { } any) continue;
            if (!any.HasDigits) any.Spare = Open(Latin, files);
            return (regular ?? any, bold ?? any);
        }
        Log.Error("No Chinese font is installed, so texts stay empty. Install \"LXGW WenKai\" (regular and bold) and start again.");
        // None is a real face without shapes, so callers need no null check, and Font keeps it
        // like any other without searching again.
        return (FontFace.None, FontFace.None);
    }

    private static FontFace? Open(string[] names, Dictionary<string, string> files)
    {
        // A file that is listed but fails to open counts as missing, and the next name gets its
        // turn.
        foreach (var name in names)
            if (files.TryGetValue(name, out var file) && FontFace.Open(file) is { } face) return face;
        return null;
    }

    private static IEnumerable<string> Folders
    {
        get
        {
            var home = Environment.GetFolderPath(Environment.SpecialFolder.UserProfile);
            if (OperatingSystem.IsWindows())
                return
                [
                    Environment.GetFolderPath(Environment.SpecialFolder.Fonts),
                    Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Microsoft", "Windows", "Fonts"),
                ];
            if (OperatingSystem.IsMacOS()) return [Path.Combine(home, "Library/Fonts"), "/Library/Fonts", "/System/Library/Fonts", "/System/Library/AssetsV2"];
            return [Path.Combine(home, ".local/share/fonts"), Path.Combine(home, ".fonts"), "/usr/local/share/fonts", "/usr/share/fonts"];
        }
    }

    private static void Gather(string folder, Dictionary<string, string> files)
    {
        if (!Directory.Exists(folder)) return;
        var options = new EnumerationOptions { RecurseSubdirectories = true, IgnoreInaccessible = true, MaxRecursionDepth = 6 };
        // The pattern only narrows the walk, since it also lets through names like "a.htm"; the
        // extension check decides. TryAdd keeps the first path for a name, so the order of the
        // Gather calls sets which folder wins.
        foreach (var file in Directory.EnumerateFiles(folder, "*.?t?", options))
            if (Path.GetExtension(file).ToLowerInvariant() is ".ttf" or ".ttc" or ".otf")
                files.TryAdd(Path.GetFileNameWithoutExtension(file), file);
    }
}
