namespace NorPlugin.Native;

using System.Reflection;
using Engine;
using NorPlugin.Data.Json;

/// <summary>
/// A desktop in the place of a phone: it has no accounts, advertisements or streams, and says so. The start configuration
/// can lend it features (object "Desktop": "Channel", "Support", "Values"), so that the ways of other devices can be walked.
/// </summary>
public static class DesktopDevice
{
    private const string BridgeClass = "DesktopBridge";

    private static JObject? settings;

    public static JObject Settings { get => settings ??= new JObject(); set => settings = value; }

    /// <summary>The store that takes payments; none where only a real platform could.</summary>
    public static string StoreURL { get; set; } = "";

    public static INativeObject Open(string className) => className switch
    {
        BridgeClass => new HostObject(typeof(DesktopBridge), null),
        "com.Drevik.pushapi.PushInterface" => new HostObject(typeof(DesktopReminders), null),
        "com.Drevik.anchor.AnchorInterface" => new HostObject(typeof(object), null),
        _ when className.EndsWith(".AppActivity", StringComparison.Ordinal) => new HostObject(typeof(AppActivity), null),
        _ => throw new TypeLoadException($"This device has no class {className}"),
    };

    /// <summary>
    /// Calls an operation of an object by their names, as a device answers: not at once, and not before whoever has just come
    /// alive has said where answers go.
    /// </summary>
    public static void Answer(Func<(string Object, string Operation)> receiver, string text) => World.OnMainThread(() => World.OnMainThread(() =>
    {
        var (name, operation) = receiver();
        if (World.Find(name, hiddenToo: true) is not { } found || !Operations.Call(found, operation, text))
            Log.Warning($"Nobody takes the device's answer: {name}.{operation}");
    }));

    /// <summary>The class with which an application's own code begins.</summary>
    private static class AppActivity
    {
        public static void loadAll() { }
        public static string getV(int which) => BridgeClass;
    }

    /// <summary>An object of this program, reached like one of the device.</summary>
    private sealed class HostObject(Type type, object? target) : INativeObject
    {
        public object? Call(string operation, params object[] args)
        {
            var kind = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly | (target is null
                ? BindingFlags.Static
                : BindingFlags.Instance);
            var method = type.GetMethod(operation, kind, Array.ConvertAll(args, arg => arg.GetType()))
                ?? throw new MissingMethodException(type.Name, operation);
            var result = method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, args, null);
            return result is DesktopBridge ? new HostObject(result.GetType(), result) : result;
        }
    }
}
