namespace Engine;

/// <summary>Advances all animators and raises their clip events.</summary>
internal static class Animators
{
    internal static readonly FrameList Running = new();
    internal static readonly List<MountPoint> Mounts = [];

    internal static void Step()
    {
        Running.Run(static c => ((Animator)c).Step());
        // Bones have moved; where they are now is worked out only for those who ask.
        foreach (var mount in Mounts) mount.Host.MoveDirty();
    }

    internal static void Reset()
    {
        Running.Clear();
        Mounts.Clear();
    }
}
