/*
 * Builds an SQLite database in a temporary file and returns its bytes; the file is deleted whether
 * or not that succeeds. Build creates all tables, fills them, checks the references between them
 * and lets Folding turn some into columns of others, all in one transaction. The order matters:
 * the check needs every row in place, and folding drops tables that the check reads.
 */
namespace ContentBuilder.Tables;

using Microsoft.Data.Sqlite;

/// <summary>Writes the tables into one database file that opens with its password only.</summary>
public static class Database
{
    public static byte[] Build(IReadOnlyList<Table> tables, string password)
    {
        var path = Path.GetTempFileName();
        try
        {
            // A pooled connection would keep the file open after its using block, in the way of
            // reading and deleting it below.
            var place = new SqliteConnectionStringBuilder { DataSource = path, Password = password, Pooling = false };
            using (var connection = new SqliteConnection(place.ConnectionString))
            {
                connection.Open();
                // Without a journal SQLite cannot roll back, which costs nothing here because a
                // failed build throws its file away. The mode has to be set before the transaction
                // begins.
                Run(connection, "PRAGMA journal_mode = OFF");
                using var transaction = connection.BeginTransaction();
                foreach (var table in tables)
                    Run(connection, $"CREATE TABLE [{table.Name}] ({string.Join(", ", table.Columns.Select(c => $"\"{c.Name}\" {c.Type}"))})");
                // Expressions may ask other tables, so plain tables come first.
                foreach (var table in tables.OrderBy(t => t.Rows.Any(r => t.Range(r) is not null)))
                    Fill(connection, table);
                // The list is completed before anything is thrown, so one run reports the broken
                // references of all tables together.
                var missing = tables.SelectMany(table => MissingTargets(connection, table, tables)).ToList();
                if (missing.Count > 0) throw new AggregateException(missing);
                foreach (var table in tables)
                    Folding.Fold(connection, table, tables);
                transaction.Commit();
            }
            return File.ReadAllBytes(path);
        }
        finally
        {
            File.Delete(path);
        }
    }

    private static void Fill(SqliteConnection connection, Table table)
    {
        // One command serves all plain rows; only its parameter values change, matched to the
        // columns by position.
        using var insert = connection.CreateCommand();
        insert.CommandText = $"INSERT INTO [{table.Name}] VALUES ({string.Join(", ", table.Columns.Select((_, i) => "@" + i))})";
        for (int i = 0; i < table.Columns.Count; i++)
            insert.Parameters.AddWithValue("@" + i, DBNull.Value);
        foreach (var row in table.Rows)
        {
            if (table.Range(row) is { } range)
            {
                FillRange(connection, table, row, range);
                continue;
            }
            for (int i = 0; i < table.Columns.Count; i++)
                insert.Parameters[i].Value = table.Value(row, i);
            insert.ExecuteNonQuery();
        }
    }

    /// <summary>
    /// Lets SQLite count and insert all rows of a range with one statement. The cells 1..3 and
    /// =n*10 select n and CAST((n*10) AS INTEGER), which gives (1, 10), (2, 20) and (3, 30).
    /// </summary>
    private static void FillRange(SqliteConnection connection, Table table, CsvRow row, RowRange range)
    {
        using var command = connection.CreateCommand();
        var cells = new List<string>();
        for (int i = 0; i < table.Columns.Count; i++)
            if (i == range.Column)
            {
                cells.Add("n");
            }
            else if (row.Cells[i] is ['=', .. var expression])
            {
                // SQLite would store 3.5 in an int column as it is. The cast makes =n/2.0 give 3
                // at n = 7.
                var type = table.Columns[i].Type switch { "float" => "REAL", "text" => "TEXT", _ => "INTEGER" };
                cells.Add($"CAST(({expression}) AS {type})");
            }
            else
            {
                // A cell without = is the same in every row of the range. Table's constructor does
                // not check the values of range rows, so a wrong one throws here.
                cells.Add("@" + i);
                command.Parameters.AddWithValue("@" + i, table.Value(row, i));
            }
        command.CommandText = $"""
            WITH RECURSIVE counter(n) AS (SELECT {range.First} UNION ALL SELECT n + 1 FROM counter WHERE n < {range.Last})
            INSERT INTO [{table.Name}] SELECT {string.Join(", ", cells)} FROM counter
            """;
        try
        {
            command.ExecuteNonQuery();
        }
        catch (SqliteException e)
        {
            throw new ContentException(table.File, row.Line, "expected SQL expressions in n: " + e.Message);
        }
    }

    /// <summary>The line that gave a row of the finished table; they are numbered from 1.</summary>
    private static int LineOf(Table table, long number)
    {
        foreach (var row in table.Rows)
        {
            // Rowids follow the order in which Fill inserts, so each line uses up as many numbers
            // as it made rows. With one plain row, then 1..10, number 5 falls to 4 and then to -6,
            // which picks the range's line.
            number -= table.Range(row) is { } range ? range.Last - range.First + 1 : 1;
            if (number <= 0) return row.Line;
        }
        return 1;
    }

    /// <summary>The first cell of each column that names a row which isn't there.</summary>
    private static IEnumerable<ContentException> MissingTargets(SqliteConnection connection, Table table, IReadOnlyList<Table> tables)
    {
        for (int i = 0; i < table.Columns.Count; i++)
        {
            var column = table.Columns[i];
            if (column.Target is null) continue;
            var target = tables.FirstOrDefault(t => t.Name == column.Target)
                ?? throw new ContentException(table.File, 1, $"expected a table {column.Target} for {column.Name}");
            using var command = connection.CreateCommand();
            // 0 stands for no reference, and an empty cell drops out as well because a comparison
            // with NULL is not true.
            command.CommandText = $"""
                SELECT rowid, "{column.Name}" FROM [{table.Name}] WHERE "{column.Name}" <> 0
                AND "{column.Name}" NOT IN (SELECT "{target.Columns[0].Name}" FROM {target.Name}) LIMIT 1
                """;
            using var missing = command.ExecuteReader();
            if (missing.Read())
                yield return new(table.File, LineOf(table, missing.GetInt64(0)),
                    $"expected {column.Name} to name a row of {target.Name}, {missing.GetValue(1)} does not");
        }
    }

    private static void Run(SqliteConnection connection, string sql)
    {
        using var command = connection.CreateCommand();
        command.CommandText = sql;
        command.ExecuteNonQuery();
    }
}
