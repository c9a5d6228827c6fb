namespace Desktop;

using System.Runtime.InteropServices;

/// <summary>The memory of pictures and of the graphics driver, which the garbage collector knows nothing of.</summary>
internal static partial class NativeHeap
{
    private const int OwnMappingFrom = -3, Large = 128 * 1024;

    /// <summary>Left alone, the C library of most Linux systems keeps a freed picture's memory for the thread that decoded it: hundreds of megabytes.</summary>
    public static void GiveLargeBlocksBack()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetOption(OwnMappingFrom, Large);
        }
        catch (EntryPointNotFoundException)
        {
            // Another C library, without the habit.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
