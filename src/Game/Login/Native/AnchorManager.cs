namespace NorPlugin.Anchor;

using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Native;

/// <summary>What the streaming service reports.</summary>
public enum AnchorResultCode { None, NotSupport, AnchorInitSuccess, AnchorInitFailed, AnchorSuccess, AnchorFailed, AnchorClose }

/// <summary>Where a phone's streaming service is attached. A desktop has none, so the operations do nothing.</summary>
public static class AnchorManager
{
    private static INativeObject? anchorClass;

    public static INativeObject GetInterface() => anchorClass ??= NativeLayer.Open("com.Drevik.anchor.AnchorInterface");

    public static void InitAnchor() { }
    public static void SetAnchorCallback(Component component, string method) { }
    public static void ShowAnchor(JObject info) { }
    public static void PauseAnchor() { }
    public static void ResumeAnchor() { }
}
