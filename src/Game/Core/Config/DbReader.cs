namespace NorPlugin.Data.SQLite;

using Microsoft.Data.Sqlite;

/// <summary>The rows of a table, one at a time. Read cells through <see cref="SqlReaderExt"/>.</summary>
public sealed class DbReader
{
    private enum Cell { Int, Long, Float, Bool, Text }

    private readonly SqliteDataReader rows;
    private readonly Dictionary<string, int> columns = [];
    private readonly Cell[] kinds;

    internal DbReader(SqliteDataReader rows)
    {
        this.rows = rows;
        kinds = new Cell[rows.FieldCount];
        for (int i = 0; i < kinds.Length; i++)
        {
            columns.TryAdd(rows.GetName(i), i);
            kinds[i] = rows.GetDataTypeName(i).ToLowerInvariant() switch
            {
                "long" or "bigint" => Cell.Long,
                "float" or "real" or "double" => Cell.Float,
                "bool" or "boolean" => Cell.Bool,
                "text" or "string" => Cell.Text,
                _ => Cell.Int,
            };
        }
    }

    /// <summary>Moves to the next row; false after the last one.</summary>
    public bool Read() => rows.Read();

    internal int IndexOf(string column) => columns.GetValueOrDefault(column, -1);

    /// <summary>Rows cast their cells and never convert them, so a cell comes in exactly its column's declared type.</summary>
    internal object this[int column] => rows.IsDBNull(column) ? DBNull.Value : kinds[column] switch
    {
        Cell.Int => rows.GetInt32(column),
        Cell.Long => rows.GetInt64(column),
        Cell.Float => rows.GetFloat(column),
        Cell.Bool => rows.GetBoolean(column),
        _ => rows.GetString(column),
    };

    internal void Close() => rows.Dispose();
}
