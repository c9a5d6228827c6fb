namespace NorPlugin.Data.SQLite;

using Engine;

/// <summary>Brings the shipped database onto the disk and opens it there; the copy lives only while it is open.</summary>
[ClosedToScripts]
public sealed class DBUtil(string dbName, string? password, bool allowDebug)
{
    private string? realDbPath;
    private bool useDebugDb;

    public DbAccess DbAccess { get; } = new();
    public bool IsOpen => DbAccess.IsOpen;

    /// <summary>False when the database is open already or its password is wrong; raises when there is none.</summary>
    public bool Open()
    {
        if (IsOpen)
        {
            Log.Error($"{dbName}已经是打开的了");
            return false;
        }
        var name = Path.GetFileNameWithoutExtension(dbName);
        useDebugDb = allowDebug && File.Exists(name);
        if (useDebugDb)
        {
            realDbPath = name;
            Log.Info($"找到调试数据库{name}");
        }
        else
        {
            var bytes = UResources.Load<TextAsset>(dbName)?.Bytes;
            if (bytes is not { Length: > 0 }) throw new FileNotFoundException("没有找到数据库资源");
            realDbPath = Path.Combine(Storage.DataFolder, $".{name}.tmp");
            Storage.Write(realDbPath, bytes);
        }
        if (allowDebug) Log.Info($"DB File path:{realDbPath}");
        return DbAccess.OpenFromFile(realDbPath, useDebugDb ? null : password);
    }

    public void Close()
    {
        DbAccess.CloseDB();
        if (!useDebugDb && File.Exists(realDbPath)) File.Delete(realDbPath);
    }
}
