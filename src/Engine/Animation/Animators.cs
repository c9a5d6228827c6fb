namespace Engine;

/// <summary>Advances all animators and raises their clip events.</summary>
internal static class Animators
{
    internal static readonly FrameList Running = new();

    /// <summary>Mount points whose places are known until the next step.</summary>
    internal static readonly List<SceneObject> Asked = [];

    internal static void Step()
    {
        Running.Run(static c => ((Animator)c).Step());
        // Bones have moved; where they are now is worked out only for those who ask.
        foreach (var mount in Asked) mount.MoveDirty();
        Asked.Clear();
    }

    internal static void Reset()
    {
        Running.Clear();
        Asked.Clear();
    }
}
