namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>Pictures of configuration rows on images. One that doesn't exist is reported once and drawn as a question mark.</summary>
public static class IconPictures
{
    private const string Unknown = "Icon_UI_Unknown";

    private static HashSet<SpriteData>? missing;

    public static void Show(this Image? image, SpriteData? icon)
    {
        if (image.Exists()) image.Sprite = Find(icon);
    }

    /// <summary>Shows a picture in the frame that its element fills: tiles as large as it, portraits inside its rim, currencies small.</summary>
    public static void ShowInFrame(this Image? image, SpriteData? icon)
    {
        if (!image.Exists()) return;
        image.Show(icon);
        if (image.Sprite is not { } sprite || image.Host.Rect is not { } rect || rect.AnchorMin == rect.AnchorMax) return;
        float margin = sprite.Size.X switch { < 100 => 0.18f, > 180 => 0.0625f, _ => 0 };
        // A line of writing, such as a title, keeps its shape.
        var corner = sprite.Size.X > 2 * sprite.Size.Y ? new Vector2(0, (1 - sprite.Size.Y / sprite.Size.X) / 2) : new Vector2(margin);
        if (rect.AnchorMin != corner)
        {
            rect.AnchorMin = corner;
            rect.AnchorMax = Vector2.One - corner;
        }
    }

    public static Sprite? Find(SpriteData? icon)
    {
        if (icon is not null && missing?.Contains(icon) != true)
        {
            if (AtlasManager.GetSprite(icon) is { } sprite) return sprite;
            (missing ??= []).Add(icon);
        }
        return AtlasManager.GetSprite(Unknown);
    }
}
