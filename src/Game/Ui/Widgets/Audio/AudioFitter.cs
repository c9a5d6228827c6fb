using Engine;

/// <summary>Lets every press be heard: what can be clicked gets a sound when it comes alive, unless its template has given it one.</summary>
internal static class AudioFitter
{
    internal static void Fit(SceneObject root)
    {
        foreach (var component in root.AllBelow<Component>(hiddenToo: true))
            if (component is IPointerClick and not EmptyButton && component.Get<AudioButton>() is null) component.Host.Add<AudioButton>();
    }
}
