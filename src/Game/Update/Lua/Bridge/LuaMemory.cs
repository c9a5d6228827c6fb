using System.Runtime.InteropServices;
using KeraLua;

/// <summary>
/// What the scripts of one Lua state hold together. A script that asks for more gets Lua's own error for it. The game's side
/// is never refused, since that error would jump over frames of this program.
/// </summary>
internal sealed unsafe class LuaMemory
{
    /// <summary>The native side keeps a pointer to it for as long as any state lives.</summary>
    public static readonly LuaAlloc Function = Allocate;

    private long used;

    public LuaMemory() => Handle = GCHandle.ToIntPtr(GCHandle.Alloc(this));

    /// <summary>In bytes.</summary>
    public static long Limit { get; set; } = 256 << 20;

    public bool IsTight => used > Limit / 2;

    /// <summary>By which the native side knows it.</summary>
    public IntPtr Handle { get; }

    /// <summary>Lua's own code runs, with no frame of this program above it.</summary>
    public bool IsLimited { get; set; }

    /// <summary>When the state is closed.</summary>
    public void Release() => GCHandle.FromIntPtr(Handle).Free();

    private static IntPtr Allocate(IntPtr handle, IntPtr block, nuint oldSize, nuint newSize)
    {
        var memory = (LuaMemory)GCHandle.FromIntPtr(handle).Target!;
        // For a new block Lua tells its kind in place of a size.
        var growth = (long)newSize - (block == 0 ? 0 : (long)oldSize);
        if (growth > 0 && memory.IsLimited && memory.used + growth > Limit) return 0;
        if (newSize == 0)
        {
            NativeMemory.Free((void*)block);
            memory.used += growth;
            return 0;
        }
        try
        {
            var moved = (IntPtr)NativeMemory.Realloc((void*)block, newSize);
            memory.used += growth;
            return moved;
        }
        catch (OutOfMemoryException)
        {
            return 0;
        }
    }
}
