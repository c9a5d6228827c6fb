namespace NorPlugin.Native;

/// <summary>A class or an object of the device's own layer. What it offers is known by name only.</summary>
public interface INativeObject
{
    /// <summary>Raises when there is no operation of this name that takes these arguments.</summary>
    object? Call(string operation, params object[] args);
}

/// <summary>The device below the game. Everything that crosses the border goes through here.</summary>
public static class NativeLayer
{
    private static Func<string, INativeObject>? opener;

    /// <summary>Gives the classes of another device than the desktop.</summary>
    public static void Use(Func<string, INativeObject> opener) => NativeLayer.opener = opener;

    /// <summary>Raises when the device has no such class.</summary>
    public static INativeObject Open(string className) => (opener ??= DesktopDevice.Open)(className);
}
