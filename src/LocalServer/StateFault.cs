namespace LocalServer;

using Microsoft.Data.Sqlite;

/// <summary>A file, a folder or a clock that can't be used. The message is for the player: which one it is, and what he can do.</summary>
public sealed class StateFault(string message, Exception? cause = null) : InvalidOperationException(message, cause)
{
    /// <summary>What a start and the way into a world write.</summary>
    private const int RoomNeeded = 4 << 20;

    /// <summary>To be called before anything in the folder is in use.</summary>
    /// <exception cref="StateFault">When nothing can be kept there, or a file in it isn't the player's own.</exception>
    public static void Check(string folder)
    {
        CheckRoom(folder);
        foreach (var file in Directory.EnumerateFiles(folder))
            try
            {
                File.OpenHandle(file, access: FileAccess.ReadWrite, share: FileShare.ReadWrite).Dispose();
            }
            catch (UnauthorizedAccessException e)
            {
                throw new StateFault($"没有权限读写这个文件：\n{file}\n请修改它的权限，再重新启动游戏。", e);
            }
            catch (IOException)
            {
                // Another program holds it, and may let go.
            }
    }

    private static void CheckRoom(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            var file = Path.Combine(folder, ".trial");
            using var trial = new FileStream(file, FileMode.Create, FileAccess.Write, FileShare.ReadWrite | FileShare.Delete, 0, FileOptions.DeleteOnClose);
            // In pieces, since one array of that size would cost a garbage collection.
            var piece = new byte[RoomNeeded / 64];
            for (int room = 0; room < RoomNeeded; room += piece.Length)
                trial.Write(piece);
        }
        catch (IOException e) when (IsFull(e))
        {
            throw new StateFault($"磁盘已满，无法保存游戏：\n{folder}\n请腾出一些空间，再重新启动游戏。", e);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new StateFault($"无法在这个文件夹中保存游戏：\n{folder}\n请检查文件夹的权限和磁盘是否只读，再重新启动游戏。", e);
        }
    }

    /// <summary>Finds out why a database fails.</summary>
    internal static StateFault Of(string file, Exception why)
    {
        try
        {
            CheckRoom(Path.GetDirectoryName(file)!);
        }
        catch (StateFault fault)
        {
            return fault;
        }
        return why is SqliteException { SqliteErrorCode: SQLitePCL.raw.SQLITE_BUSY or SQLitePCL.raw.SQLITE_LOCKED }
            ? new StateFault($"另一个程序正在使用存档：\n{file}\n请关闭它，再重新启动游戏。", why)
            : new StateFault($"存档已损坏，无法读取：\n{file}\n文件保持原样。请换上备份，或者把它移到别处重新开始。", why);
    }

    /// <summary>A full disk as Linux and macOS, and as Windows tell it; the third is a used up share of it.</summary>
    private static bool IsFull(IOException e) => (e.HResult & 0xFFFF) is 28 or 112 or 122;
}
