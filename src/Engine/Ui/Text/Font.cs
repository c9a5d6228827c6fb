namespace Engine;

/// <summary>
/// A typeface in two weights. Without a file of its own it is the interface's font, taken from those of the system;
/// a font that comes with the resources has one weight.
/// </summary>
public sealed class Font : DataAsset
{
    private FontFace? regular, bold;
    private static Font? standard;

    /// <summary>What texts use that name no font.</summary>
    public static Font Default => standard ??= new Font { Name = "default" };

    /// <summary>Raised when letters were dropped to make room. Texts notice by themselves; whoever keeps letters of a font asks anew.</summary>
    public static event Action<Font>? Rebuilt;

    private static List<Font>? used;

    internal static void RaiseRebuilt()
    {
        if (Rebuilt is null || used is null) return;
        foreach (var font in used.ToArray()) Handlers.Call(Rebuilt, font);
    }

    internal static Font? FromFile(byte[] file) => FontFace.Open(file) is { } face ? new Font { regular = face, bold = face } : null;

    internal FontFace Face(bool isBold)
    {
        if (regular is null || bold is null)
        {
            if (ReferenceEquals(this, Default)) (regular, bold) = FontFiles.Find(FontFiles.Installed());
            else
            {
                regular = Default.Face(false);
                bold = Default.Face(true);
            }
            (used ??= []).Add(this);
        }
        return isBold ? bold : regular;
    }

    /// <summary>Whether a character can be shown.</summary>
    public bool Has(int character) => Face(true).Find(character).Shape != 0;
}
