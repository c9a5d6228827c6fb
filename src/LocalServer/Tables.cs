namespace LocalServer;

using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using LocalServer.Game;
using Microsoft.Data.Sqlite;

/// <summary>The configuration tables. They never change while they are in use. Asking for a table or column that isn't there is a fault.</summary>
internal sealed class Tables
{
    /// <summary>Deriving the file's key takes longer than starting a server, so those of one process share what was read.</summary>
    private static readonly ConcurrentDictionary<(string File, DateTime Written), Lazy<Tables>> read = [];

    private readonly Dictionary<string, Row[]> tables = [];
    private readonly ConcurrentDictionary<(string Table, string Column), ILookup<string, Row>> indexes = [];

    private Tables(string file, string? password)
    {
        SQLitePCL.Batteries_V2.Init();
        try
        {
            ReadAll(file, password);
        }
        catch (SqliteException e)
        {
            throw new StateFault($"游戏文件已损坏：\n{file}\n请重新安装游戏。", e);
        }
        var tunables = this["Misc"];
        Misc = new Row("Misc", tunables.Index().ToDictionary(t => t.Item.Text("Key"), t => t.Index), [.. tunables.Select(t => t.Text("Value"))]);
    }

    private void ReadAll(string file, string? password)
    {
        var address = new SqliteConnectionStringBuilder { DataSource = file, Password = password ?? "", Mode = SqliteOpenMode.ReadOnly, Pooling = false };
        using var db = new SqliteConnection(address.ToString());
        db.Open();
        foreach (var name in Read(db, "sqlite_master").Where(entry => entry.Text("type") == "table").Select(entry => entry.Text("name")))
            tables[name] = Read(db, name);
    }

    public static Tables Of(string file, string? password) =>
        read.GetOrAdd((file, File.GetLastWriteTimeUtc(file)), _ => new Lazy<Tables>(() => new Tables(file, password))).Value;

    /// <summary>The tunables, as one row whose columns are their keys.</summary>
    public Row Misc { get; }

    /// <summary>All rows of a table, in the order of its file.</summary>
    [IndexerName("Table")]
    public Row[] this[string table] => tables.GetValueOrDefault(table) ?? throw new KeyNotFoundException($"There is no table {table}.");

    /// <summary>The rows with this value in a column.</summary>
    public IEnumerable<Row> Where(string table, string column, string value) =>
        indexes.GetOrAdd((table, column), key => this[key.Table].ToLookup(row => row.Text(key.Column)))[value];

    public IEnumerable<Row> Where(string table, string column, long value) => Where(table, column, value.ToString());

    public Row? Find(string table, string column, string value) => Where(table, column, value).FirstOrDefault();
    public Row? Find(string table, string column, long value) => Where(table, column, value).FirstOrDefault();
    public Row? Find(string table, long id) => Find(table, "ID", id);

    /// <summary>The row that a request names by its "ID"; refused when there is none.</summary>
    public Row Get(string table, long id) => Find(table, id) ?? throw Refusal.BadRequest;

    /// <summary>The first item of a kind; of gold, gems and the like there is only one.</summary>
    public Row Item(ItemType type) => Find("Item", "ItemType", (int)type) ?? throw new KeyNotFoundException($"There is no item of the kind {type}.");

    /// <summary>The item that a request names; refused when there is none.</summary>
    public Row Item(long id) => Find("Item", id) ?? throw new Refusal("物品不存在！");

    /// <summary>The same, refused also when it is of another kind.</summary>
    public Row Item(long id, ItemType type) => Item(id) is var item && item.Is(type) ? item : throw new Refusal("物品错误！");

    public IEnumerable<Row> Items(ItemType type) => Where("Item", "ItemType", (int)type);

    private static Row[] Read(SqliteConnection db, string table)
    {
        using var command = db.CreateCommand();
        command.CommandText = $"SELECT * FROM \"{table}\"";
        using var reader = command.ExecuteReader();
        var columns = Enumerable.Range(0, reader.FieldCount).ToDictionary(reader.GetName, i => i);
        List<Row> rows = [];
        while (reader.Read())
        {
            var cells = new object[reader.FieldCount];
            reader.GetValues(cells);
            rows.Add(new Row(table, columns, cells));
        }
        return [.. rows];
    }
}

/// <summary>A row of a configuration table. An empty cell reads as 0 or "", unless the caller says otherwise.</summary>
internal sealed class Row(string table, Dictionary<string, int> columns, object[] cells)
{
    public int Id => Int("ID");

    public int Int(string column, int otherwise = 0) => (int)Number(column, otherwise);
    public long Long(string column, long otherwise = 0) => (long)Number(column, otherwise);
    public bool Bool(string column) => Number(column) != 0;

    /// <summary>For formulas that must round as the client's do.</summary>
    public float Float(string column, float otherwise = 0) => (float)Number(column, otherwise);

    public double Number(string column, double otherwise = 0) => Cell(column) switch
    {
        long whole => whole,
        double real => real,
        string text when double.TryParse(text, out var value) => value,
        _ => otherwise,
    };

    public string Text(string column) => Cell(column).ToString() ?? "";

    /// <summary>A list such as "0|6|12".</summary>
    public int[] Ints(string column) => [.. Numbers(column).Select(number => (int)number)];
    public double[] Numbers(string column) => [.. Text(column).Split('|', StringSplitOptions.RemoveEmptyEntries).Select(double.Parse)];

    /// <summary>The filled ones of the columns Reward1_ID, Reward1_Amount, Reward2_ID and so on.</summary>
    public List<Pair> Pairs(string prefix = "Reward")
    {
        List<Pair> pairs = [];
        for (int i = 1; i == 1 || Has($"{prefix}{i}_ID"); i++)
            if (new Pair(Int($"{prefix}{i}_ID"), Int($"{prefix}{i}_Amount")) is { Id: > 0, Amount: > 0 } pair)
                pairs.Add(pair);
        return pairs;
    }

    public bool Has(string column) => columns.ContainsKey(column);

    /// <summary>Whether this row of "Item" is of a kind.</summary>
    public bool Is(ItemType type) => Int("ItemType") == (int)type;

    private object Cell(string column) =>
        columns.TryGetValue(column, out var i) ? cells[i] : throw new KeyNotFoundException($"The table {table} has no {column}.");
}
