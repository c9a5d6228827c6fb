namespace NorPlugin.Data.SQLite;

using System.Data;
using Engine;
using Microsoft.Data.Sqlite;

/// <summary>The connection to the configuration database. One table is read at a time: a new query ends the last one.</summary>
[ClosedToScripts]
public sealed class DbAccess
{
    private SqliteConnection? dbConnection;
    private SqliteCommand? dbCommand;
    private DbReader? dbReader;

    public bool IsOpen => dbConnection?.State == ConnectionState.Open;

    /// <summary>False when the file can't be opened with this password; the reason is in the log.</summary>
    public bool OpenFromFile(string path, string? password) =>
        OpenWithConnStr(new SqliteConnectionStringBuilder { DataSource = path, Mode = SqliteOpenMode.ReadOnly, Pooling = false }.ToString(), password);

    public bool OpenWithConnStr(string connection, string? password)
    {
        try
        {
            dbConnection = new SqliteConnection(new SqliteConnectionStringBuilder(connection) { Password = password ?? "" }.ToString());
            dbConnection.Open();
            // A wrong password shows only at the first read.
            ExecuteQuery("SELECT count(*) FROM sqlite_master");
            return true;
        }
        catch (Exception e)
        {
            Log.Error($"The configuration database cannot be opened: {e.Message}");
            CloseDB();
            return false;
        }
    }

    /// <summary>All rows of a table; the name is always a fixed text of the calling code.</summary>
    public DbReader ReadFullTable(string table) => ExecuteQuery($"SELECT * FROM \"{table}\"");

    /// <summary>The rows of a table. Each is good until the next is asked for, so read or make something of it at once.</summary>
    public IEnumerable<DbReader> Rows(string table)
    {
        for (var reader = ReadFullTable(table); reader.Read();) yield return reader;
    }

    /// <summary>The rows of a table, each made into a record.</summary>
    public List<T> Rows<T>(string table, Func<DbReader, T> read) => [.. Rows(table).Select(read)];

    /// <summary>The same, each entered under the number in a column, which no other row may have.</summary>
    public void Read<T>(string table, string key, IDictionary<int, T> records, Func<DbReader, T> read)
    {
        foreach (var row in Rows(table)) records.Add((int)row.GetValue(key), read(row));
    }

    public DbReader ExecuteQuery(string sql)
    {
        EndQuery();
        dbCommand = (dbConnection ?? throw new InvalidOperationException("The configuration database is not open.")).CreateCommand();
        dbCommand.CommandText = sql;
        return dbReader = new DbReader(dbCommand.ExecuteReader());
    }

    /// <summary>The place of a column, letter case counted; -1 when there is none.</summary>
    public static int GetColumnIndex(DbReader? reader, string name) => reader?.IndexOf(name) ?? -1;

    private void EndQuery()
    {
        dbReader?.Close();
        dbReader = null;
        dbCommand?.Dispose();
        dbCommand = null;
    }

    public void CloseDB()
    {
        EndQuery();
        dbConnection?.Dispose();
        dbConnection = null;
    }
}
