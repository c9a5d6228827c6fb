/*
 * Turns the rows of a dotted table into JSON objects, groups them by owner and writes each group
 * into a new column of the owner's table. Fold does the SQL and picks the shape, Read makes the
 * objects, and Layout and Steps nest them. It runs on filled tables, inside the caller's
 * transaction, and drops the folded table.
 */
namespace ContentBuilder.Tables;

using System.Text.Json.Nodes;
using Microsoft.Data.Sqlite;

/// <summary>
/// A table named Owner.Column doesn't ship: it becomes a text column of its owner, in JSON. Its first column names the owner's row, the
/// others are the keys, and empty cells are left out. Each owner gets the list of his rows; with a column Wave, a layout of enemy groups;
/// with a column WaveCount, one such list for each count.
/// </summary>
public static class Folding
{
    private const string Wave = "Wave", WaveCount = "WaveCount";

    public static void Fold(SqliteConnection connection, Table table, IReadOnlyList<Table> tables)
    {
        // A name without a dot, or with more than one, leaves the table as it is.
        if (table.Name.Split('.') is not [var ownerName, var column]) return;
        // The first column must also point at the owner, so Database has already checked that its
        // numbers, except 0, name existing rows.
        var owner = tables.FirstOrDefault(other => other.Name == ownerName && other.Name == table.Columns[0].Target)
            ?? throw new ContentException(table.File, 1, $"expected a first column that names rows of {ownerName}");
        if (owner.Columns.Any(other => other.Name == column))
            throw new ContentException(owner.File, 1, $"expected no column {column}, since {table.File} makes it");

        // The rows are held in memory from here on, since the next command drops their table. Read
        // has closed its reader by then; an open one would block the drop.
        var rows = Read(connection, table);
        bool Has(string name) => table.Columns.Any(other => other.Name == name);
        using var command = connection.CreateCommand();
        command.CommandText = $"""ALTER TABLE {owner.Name} ADD "{column}" text DEFAULT ''; DROP TABLE "{table.Name}" """;
        command.ExecuteNonQuery();
        command.CommandText = $"""UPDATE {owner.Name} SET "{column}" = @json WHERE "{owner.Columns[0].Name}" = @owner""";
        foreach (var own in rows.GroupBy(row => row.Owner, row => row.Cells))
        {
            command.Parameters.Clear();
            command.Parameters.AddWithValue("@owner", own.Key);
            JsonNode json = Has(Wave) ? Layout(own) : Has(WaveCount) ? Steps(own, column) : new JsonArray([.. own]);
            command.Parameters.AddWithValue("@json", json.ToJsonString());
            command.ExecuteNonQuery();
        }
    }

    private static JsonObject Layout(IEnumerable<JsonObject> enemies)
    {
        // The groups must be complete before Wave is removed: grouping is lazy, and afterwards
        // every key would be null. Only the order of the numbers survives, so waves 1 and 3 become
        // the first and second group.
        var waves = enemies.GroupBy(enemy => (long?)enemy[Wave]).OrderBy(wave => wave.Key).ToList();
        foreach (var enemy in enemies) enemy.Remove(Wave);
        return new() { ["EnemyGroups"] = new JsonArray([.. waves.Select(wave => new JsonObject { ["Enemys"] = new JsonArray([.. wave]) })]) };
    }

    private static JsonArray Steps(IEnumerable<JsonObject> rows, string listName)
    {
        var steps = rows.GroupBy(row => (long?)row[WaveCount]).OrderBy(step => step.Key).ToList();
        foreach (var row in rows) row.Remove(WaveCount);
        // Unlike a wave's number, the count is written out, once per step instead of in each row:
        // {"WaveCount": 3, listName: [...]}.
        return [.. steps.Select(step => new JsonObject { [WaveCount] = step.Key, [listName] = new JsonArray([.. step]) })];
    }

    private static List<(object Owner, JsonObject Cells)> Read(SqliteConnection connection, Table table)
    {
        using var command = connection.CreateCommand();
        command.CommandText = $"""SELECT * FROM "{table.Name}" ORDER BY rowid""";
        using var reader = command.ExecuteReader();
        List<(object, JsonObject)> rows = [];
        while (reader.Read())
        {
            JsonObject cells = [];
            // Index comes before Skip, so i still is the column's place in the reader.
            foreach (var (i, column) in table.Columns.Index().Skip(1).Where(cell => !reader.IsDBNull(cell.Index)))
                cells[column.Name] = column.Type switch
                {
                    "text" => reader.GetString(i),
                    "float" => reader.GetDouble(i),
                    "bool" => reader.GetBoolean(i),
                    _ => reader.GetInt64(i),
                };
            rows.Add((reader.GetValue(0), cells));
        }
        return rows;
    }
}
