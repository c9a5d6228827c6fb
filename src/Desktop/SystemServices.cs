namespace Desktop;

using System.ComponentModel;
using System.Diagnostics;
using Engine;
using SDL;

/// <summary>What the game asks of the desktop around its window. Programs are started directly: no shell reads their arguments.</summary>
internal static unsafe class SystemServices
{
    public static void Offer()
    {
        Links.Browser = static page => OperatingSystem.IsWindows()
            ? Start("rundll32", "url.dll,FileProtocolHandler", page.AbsoluteUri)
            : Start(OperatingSystem.IsMacOS() ? "open" : "xdg-open", page.AbsoluteUri);
        if (OperatingSystem.IsLinux()) Reminders.Shown += Notify;
    }

    /// <summary>Says why the game ends: in the terminal, or on the desktop to whoever started it by its icon and sees none.</summary>
    public static void Tell(string reason)
    {
        Console.Error.WriteLine(reason);
        // A program that was started with options may run unattended, with nobody to close a box.
        if (!Console.IsErrorRedirected || Environment.GetCommandLineArgs().Length > 1) return;
        // On Linux the library's own box lacks Chinese letters.
        if (OperatingSystem.IsLinux()) Notify(reason);
        else SDL3.SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, GameProgram.GameName, reason, null);
    }

    private static void Notify(string text) => Start("notify-send", "--app-name=" + GameProgram.GameName, "--", GameProgram.GameName, text);

    private static bool Start(string program, params string[] arguments)
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo(program, arguments) { UseShellExecute = false });
            return true;
        }
        catch (Win32Exception)
        {
            Log.Warning($"This desktop has no {program}");
            return false;
        }
    }
}
