using Engine;
using GameUI;

/// <summary>Pictures of the world inside screens.</summary>
internal static class DrawnPicture
{
    /// <summary>One as large as an element in design pixels, or smaller where the whole screen is: a finer one would only cost time.</summary>
    public static RenderTexture For(SceneObject element, RenderTexture? known)
    {
        float share = MathF.Min(1, Screen.Height / UI.Dialog.Host.Rect!.Height);
        var size = element.Rect!.Size * share;
        var (width, height) = (Math.Max(1, (int)size.X), Math.Max(1, (int)size.Y));
        return known is not null && (known.Width, known.Height) == (width, height) ? known : new RenderTexture(width, height, element.Name);
    }
}
