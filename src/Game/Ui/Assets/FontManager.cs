namespace NorPlugin.UI;

using Engine;

/// <summary>Fonts by name, each loaded once.</summary>
public static class FontManager
{
    private static Dictionary<string, Font>? fontList;

    public static Dictionary<string, Font> FontList => fontList ??= [];

    public static Font? GetFont(string fontName, bool fromUResource = true)
    {
        if (FontList.TryGetValue(fontName, out var font)) return font;
        font = AtlasManager.Load<Font>("Fonts/" + fontName, fromUResource);
        if (font is null) Log.Error($"获取Font：{fontName}失败！");
        else FontList[fontName] = font;
        return font;
    }
}

/// <summary>Gives its text a font by name, so that a patch can replace it. A text that has one keeps it.</summary>
public class TextFontReassign : Component
{
    public string FontName = "";
    [Own] public Text text;

    protected override void OnCreated() => text.Font ??= FontManager.GetFont(FontName);

    /// <summary>The letters of a font lie elsewhere now.</summary>
    public void UpdateFont(Font font)
    {
        if (text.Font == font) text.Redraw();
    }
}

/// <summary>Keeps the texts below it legible when a font's letters are laid out anew.</summary>
public class TextFontFix : Component
{
    protected override void OnCreated() => Font.Rebuilt += UpdateFonts;
    protected override void OnDestroyed() => Font.Rebuilt -= UpdateFonts;

    private void UpdateFonts(Font font)
    {
        foreach (var text in this.AllBelow<TextFontReassign>(hiddenToo: true)) text.UpdateFont(font);
    }
}
