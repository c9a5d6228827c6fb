namespace Desktop;

using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using Engine;

/// <summary>What the game asks of the desktop around its window. Programs are started directly: no shell reads their arguments.</summary>
internal static partial class SystemServices
{
    public static void Offer(string gameName)
    {
        Links.Opened += static page =>
        {
            if (OperatingSystem.IsWindows()) Start("rundll32", "url.dll,FileProtocolHandler", page.AbsoluteUri);
            else Start(OperatingSystem.IsMacOS() ? "open" : "xdg-open", page.AbsoluteUri);
        };
        if (OperatingSystem.IsLinux()) Reminders.Shown += text => Start("notify-send", "--app-name=" + gameName, "--", gameName, text);
    }

    /// <summary>For whoever started the game by its icon: on Windows it has no terminal, so a reason why it ends would go unread.</summary>
    public static void Tell(string reason)
    {
        if (OperatingSystem.IsWindows()) _ = ShowBox(0, reason, null, 0x10);
    }

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int ShowBox(nint owner, string text, string? title, uint kind);

    private static void Start(string program, params string[] arguments)
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo(program, arguments) { UseShellExecute = false });
        }
        catch (Win32Exception)
        {
            Log.Warning($"This desktop has no {program}");
        }
    }
}
