namespace LocalServer;

using System.Collections.Frozen;
using LocalServer.Game;
using Microsoft.Data.Sqlite;

/// <summary>The configuration tables, read whole at first use. A table that isn't there is an empty one.</summary>
internal sealed class Tables
{
    private readonly string? connection;
    private readonly Dictionary<string, Row[]> tables = [];
    private readonly Dictionary<string, Dictionary<int, Row>> byId = [];
    private FrozenDictionary<string, string>? misc;

    public Tables(string? file, string? password)
    {
        if (file is null || !File.Exists(file))
            return;
        SQLitePCL.Batteries_V2.Init();
        connection = new SqliteConnectionStringBuilder
        {
            DataSource = file,
            Password = password ?? "",
            Mode = SqliteOpenMode.ReadOnly,
            Pooling = false,
        }.ToString();
    }

    /// <summary>All rows of a table. The name is always a fixed text of the calling code.</summary>
    public Row[] this[string name]
    {
        get
        {
            lock (tables)
                return tables.TryGetValue(name, out var rows) ? rows : tables[name] = Read(name);
        }
    }

    /// <summary>The row with this number in the column "ID".</summary>
    public Row? Find(string table, int id)
    {
        lock (tables)
        {
            if (!byId.TryGetValue(table, out var rows))
                byId[table] = rows = this[table].DistinctBy(r => r.Int("ID")).ToDictionary(r => r.Int("ID"));
            return rows.GetValueOrDefault(id);
        }
    }

    /// <summary>The first item of a kind; of gold, gems and the like there is only one.</summary>
    public Row? FirstItem(ItemType type) => Array.Find(this["Item"], r => r.Int("ItemType") == (int)type);

    /// <summary>A value of the table of tunables.</summary>
    public string Misc(string key, string otherwise = "")
    {
        misc ??= this["Misc"].GroupBy(r => r.Text("Key")).ToFrozenDictionary(g => g.Key, g => g.First().Text("Value"));
        return misc.GetValueOrDefault(key, otherwise);
    }

    public int Misc(string key, int otherwise) => int.TryParse(Misc(key), out var value) ? value : otherwise;

    /// <summary>A tunable with decimals, 0 when it isn't there.</summary>
    public float Number(string key) => float.TryParse(Misc(key), System.Globalization.CultureInfo.InvariantCulture, out var value) ? value : 0;

    private Row[] Read(string name)
    {
        if (connection is null)
            return [];
        using var db = new SqliteConnection(connection);
        db.Open();
        using var command = db.CreateCommand();
        command.CommandText = "SELECT count(*) FROM sqlite_master WHERE type = 'table' AND name = $name";
        command.Parameters.AddWithValue("$name", name);
        if ((long)command.ExecuteScalar()! == 0)
            return [];
        command.CommandText = $"SELECT * FROM \"{name}\"";
        using var reader = command.ExecuteReader();
        var columns = Enumerable.Range(0, reader.FieldCount).ToDictionary(reader.GetName, i => i);
        List<Row> rows = [];
        while (reader.Read())
        {
            var cells = new object[reader.FieldCount];
            reader.GetValues(cells);
            rows.Add(new Row(columns, cells));
        }
        return [.. rows];
    }
}

/// <summary>A row of a configuration table. An unknown column reads like an empty cell.</summary>
internal sealed class Row(Dictionary<string, int> columns, object[] cells)
{
    public int Int(string column, int otherwise = 0) => (int)Number(column, otherwise);

    public long Long(string column, long otherwise = 0) => (long)Number(column, otherwise);

    public double Number(string column, double otherwise = 0) => Cell(column) switch
    {
        long whole => whole,
        double real => real,
        string text when double.TryParse(text, out var value) => value,
        _ => otherwise,
    };

    public string Text(string column) => Cell(column)?.ToString() ?? "";

    private object? Cell(string column) => columns.TryGetValue(column, out var i) && cells[i] is not DBNull ? cells[i] : null;
}
