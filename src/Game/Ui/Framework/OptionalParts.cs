using Engine;

/// <summary>Parts that the template of a screen may leave out.</summary>
public static class OptionalParts
{
    public static void SetShown(this SceneObject? part, bool isShown)
    {
        if (part.Exists()) part.Active = isShown;
    }

    /// <summary>Shows or hides the whole element, not only this component.</summary>
    public static void SetShown(this Component? part, bool isShown)
    {
        if (part.Exists()) part.Host.Active = isShown;
    }

    public static void SetText(this Text? label, string text)
    {
        if (label.Exists()) label.Value = text;
    }
}
