namespace LocalServer.Records;

using Microsoft.Data.Sqlite;

/// <summary>One SQLite file of JSON texts, each under a kind and an id. It serves one thread at a time.</summary>
internal sealed class Store : IDisposable
{
    private readonly SqliteConnection db;
    private readonly SqliteCommand readOne, readKind, put, remove;

    /// <exception cref="StateFault">The file stays as it is.</exception>
    public Store(string file)
    {
        SQLitePCL.Batteries_V2.Init();
        db = Connection(file);
        try
        {
            if (!File.Exists(file)) Create(file);
            else if (new FileInfo(file).Length == 0) throw new IOException($"{file} is empty");
            Open(db, "PRAGMA synchronous = NORMAL");
        }
        catch (Exception e) when (e is SqliteException or IOException or UnauthorizedAccessException)
        {
            db.Dispose();
            throw StateFault.Of(file, e);
        }
        readOne = Command("SELECT json FROM records WHERE kind = $kind AND id = $id", "$kind", "$id");
        readKind = Command("SELECT id, json FROM records WHERE kind = $kind ORDER BY id", "$kind");
        put = Command("INSERT INTO records VALUES ($kind, $id, $json) ON CONFLICT DO UPDATE SET json = $json", "$kind", "$id", "$json");
        remove = Command("DELETE FROM records WHERE kind = $kind AND id = $id", "$kind", "$id");
    }

    public string? Read(string kind, string id) => (string?)With(readOne, kind, id).ExecuteScalar();

    public List<(string Id, string Json)> ReadAll(string kind)
    {
        List<(string, string)> all = [];
        using var reader = With(readKind, kind).ExecuteReader();
        while (reader.Read())
            all.Add((reader.GetString(0), reader.GetString(1)));
        return all;
    }

    /// <summary>Writes all of the changes or none, whenever the program is killed.</summary>
    public void Write(IReadOnlyCollection<Change> changes)
    {
        if (changes.Count == 0) return;
        using var transaction = db.BeginTransaction();
        put.Transaction = remove.Transaction = transaction;
        foreach (var (kind, id, json) in changes)
            (json is null ? With(remove, kind, id) : With(put, kind, id, json)).ExecuteNonQuery();
        transaction.Commit();
    }

    public void Dispose() => db.Dispose();

    /// <summary>A database gets its name when it is whole, so one that is empty or has no table is never a new one.</summary>
    private static void Create(string file)
    {
        // Left behind by a database that was taken away, the log would be played into this one.
        if (File.Exists(file + "-wal")) StateFiles.SetAside(file + "-wal");
        var unfinished = file + ".new";
        StateFiles.Write(unfinished, []);
        using (var db = Connection(unfinished))
            Open(db, """
                PRAGMA journal_mode = WAL;
                CREATE TABLE records (kind TEXT NOT NULL, id TEXT NOT NULL, json TEXT NOT NULL, PRIMARY KEY (kind, id));
                """);
        File.Move(unfinished, file);
    }

    private static SqliteConnection Connection(string file) =>
        new(new SqliteConnectionStringBuilder { DataSource = file, Pooling = false }.ToString());

    private static void Open(SqliteConnection db, string setUp)
    {
        db.Open();
        using var command = db.CreateCommand();
        command.CommandText = setUp;
        command.ExecuteNonQuery();
    }

    private SqliteCommand Command(string sql, params string[] parameters)
    {
        var command = db.CreateCommand();
        command.CommandText = sql;
        foreach (var name in parameters)
            command.Parameters.Add(name, SqliteType.Text);
        return command;
    }

    private static SqliteCommand With(SqliteCommand command, params ReadOnlySpan<string> values)
    {
        for (int i = 0; i < values.Length; i++)
            command.Parameters[i].Value = values[i];
        return command;
    }
}

/// <param name="Json">Null removes the record.</param>
internal readonly record struct Change(string Kind, string Id, string? Json);
