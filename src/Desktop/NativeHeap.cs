namespace Desktop;

using System.Runtime.InteropServices;

/// <summary>
/// The memory of pictures and of the graphics driver, which the garbage collector knows nothing of. Left alone, the C library of most Linux
/// systems keeps what is freed for the thread that took it: hundreds of megabytes.
/// </summary>
internal static partial class NativeHeap
{
    private const int KeptAtMost = -1, OwnMappingFrom = -3, MostHeaps = -8;

    /// <summary>Both lie above what a driver that draws with the processor takes and frees in every frame.</summary>
    private const int Large = 2 << 20, Spare = 4 << 20;

    private static readonly bool CanBeTold =
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out _);

    public static void GiveLargeBlocksBack()
    {
        if (!CanBeTold) return;
        _ = SetOption(OwnMappingFrom, Large);
        _ = SetOption(KeptAtMost, Spare);
        _ = SetOption(MostHeaps, 2);
    }

    /// <summary>After much was freed.</summary>
    public static void GiveRestBack()
    {
        if (CanBeTold) Task.Run(static () => Trim(0));
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "malloc_trim")]
    private static partial int Trim(nuint keep);
}
