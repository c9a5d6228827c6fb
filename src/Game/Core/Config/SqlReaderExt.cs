namespace NorPlugin.Data.SQLite;

using System.Diagnostics.CodeAnalysis;

/// <summary>
/// Cells of the current row by column name. An unknown column raises in every form; "optional" is about empty cells.
/// </summary>
public static class SqlReaderExt
{
    /// <summary>The cell as int, long, float, bool or string by its column's type, or <see cref="DBNull"/>.</summary>
    public static object GetValue(this DbReader reader, string column)
    {
        var index = DbAccess.GetColumnIndex(reader, column);
        return index >= 0 ? reader[index]
            : throw new KeyNotFoundException($"SqliteDataReader:GetValue() colume \"{column}\" not found!");
    }

    public static string? GetNullableString(this DbReader reader, string column) =>
        reader.GetValue(column) is var cell and not DBNull ? (string)cell : null;

    public static T? GetNullable<T>(this DbReader reader, string column) where T : struct =>
        reader.GetValue(column) is var cell and not DBNull ? (T)cell : null;

    [return: NotNullIfNotNull(nameof(def))]
    public static T? OptValue<T>(this DbReader reader, string column, T? def) =>
        reader.GetValue(column) is var cell and not DBNull ? (T)cell : def;
}
