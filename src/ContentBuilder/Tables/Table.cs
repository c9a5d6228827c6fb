namespace ContentBuilder.Tables;

using System.Globalization;

/// <param name="Target">The table in whose first column every value except 0 must stand.</param>
public sealed record Column(string Name, string Type, bool IsUnique, string? Target);

/// <summary>The numbers that a row stands for, and the column that holds them.</summary>
public sealed record RowRange(int Column, long First, long Last);

/// <summary>
/// A table of the configuration database: the file's name, its first row (Name:type, a ! behind it when every value must be
/// different, a &gt;Item when it names rows of the table Item) and its rows. A row with a range such as 1..100 in a whole-number cell
/// stands for many: n runs through the range, and cells that begin with = are SQL expressions in n.
/// </summary>
public sealed class Table
{
    private static readonly string[] Types = ["int", "long", "float", "bool", "text"];

    public string Name { get; }
    public string File { get; }
    public IReadOnlyList<Column> Columns { get; }
    public IReadOnlyList<CsvRow> Rows { get; }

    public Table(string name, string shownPath, string text)
    {
        Name = name;
        File = shownPath;
        var rows = Csv.Read(text, shownPath);
        if (rows.Count == 0)
            throw new ContentException(shownPath, 1, "expected a first row with columns such as ID:int,Name:text");
        Columns = [.. rows[0].Cells.Select(ReadColumn)];
        if (Columns.DistinctBy(c => c.Name).Count() < Columns.Count)
            throw new ContentException(shownPath, rows[0].Line, "expected every column name once");
        Rows = [.. rows.Skip(1)];
        CheckRows();

        Column ReadColumn(string? cell) =>
            cell?.Split('>') is [var plain, .. var target] && plain.TrimEnd('!').Split(':') is [{ Length: > 0 } column, var type]
            && Types.Contains(type) && column.All(c => char.IsLetterOrDigit(c) || c == '_')
                ? new(column, type, plain.EndsWith('!'), target.FirstOrDefault())
                : throw new ContentException(shownPath, rows[0].Line, $"expected Name:type with one of {string.Join(", ", Types)}, not {cell}");
    }

    private void CheckRows()
    {
        var taken = new Dictionary<(int, string?), int>();
        foreach (var row in Rows)
        {
            if (row.Cells.Length != Columns.Count)
                throw new ContentException(File, row.Line, $"expected {Columns.Count} cells, not {row.Cells.Length}");
            var isMany = Range(row) is not null;
            for (int i = 0; i < Columns.Count; i++)
            {
                if (!isMany)
                    Value(row, i);
                if (Columns[i].IsUnique && !taken.TryAdd((i, row.Cells[i]), row.Line))
                    throw new ContentException(File, row.Line, $"expected a new {Columns[i].Name}, {row.Cells[i]} stands in line {taken[(i, row.Cells[i])]}");
            }
        }
    }

    public RowRange? Range(CsvRow row)
    {
        for (int i = 0; i < Columns.Count; i++)
            if (Columns[i].Type == "int" && row.Cells[i]?.Split("..") is [var a, var b] && long.TryParse(a, out var first) && long.TryParse(b, out var last))
                return new(i, first, last);
        return null;
    }

    public object Value(CsvRow row, int column)
    {
        if (row.Cells[column] is not { } text) return DBNull.Value;
        var culture = CultureInfo.InvariantCulture;
        switch (Columns[column].Type)
        {
            case "int" when int.TryParse(text, NumberStyles.AllowLeadingSign, culture, out var number):
                return number;
            case "long" when long.TryParse(text, NumberStyles.AllowLeadingSign, culture, out var number):
                return number;
            case "float" when double.TryParse(text, NumberStyles.Float, culture, out var number):
                return number;
            case "bool" when text is "true" or "false":
                return text == "true" ? 1 : 0;
            case "text":
                return text;
            default:
                throw new ContentException(File, row.Line, $"expected {Columns[column].Name} as {Columns[column].Type}, not {text}");
        }
    }
}
