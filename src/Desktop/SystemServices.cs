namespace Desktop;

using System.ComponentModel;
using System.Diagnostics;
using Engine;

/// <summary>What the game asks of the desktop around its window. Programs are started directly: no shell reads their arguments.</summary>
internal static class SystemServices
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
