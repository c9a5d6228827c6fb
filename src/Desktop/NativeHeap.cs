namespace Desktop;

using System.Runtime.InteropServices;

/// <summary>The memory of pictures and of the graphics driver, which the garbage collector knows nothing of.</summary>
internal static partial class NativeHeap
{
    private const int KeptAtMost = -1, OwnMappingFrom = -3;

    /// <summary>Above what a driver that draws with the processor takes and frees in every frame.</summary>
    private const int Large = 2 << 20;

    /// <summary>Left alone, the C library of most Linux systems keeps a freed picture's memory for the thread that decoded it: hundreds of megabytes.</summary>
    public static void GiveLargeBlocksBack()
    {
        if (!OperatingSystem.IsLinux()) return;
        try
        {
            _ = SetOption(OwnMappingFrom, Large);
            _ = SetOption(KeptAtMost, 2 * Large);
        }
        catch (EntryPointNotFoundException)
        {
            // Another C library, without the habit.
        }
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);
}
