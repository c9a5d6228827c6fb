/*
 * Splits text into rows in one pass, without looking back. Read and its local functions share the
 * position, the line counter and the cell being built, so each must leave the position just behind
 * what it consumed. A row carries the line it starts on, even when quoted cells run over several
 * lines.
 */
namespace ContentBuilder.Tables;

using System.Text;

/// <summary>One line of cells; a cell left empty is null, an empty text is written "".</summary>
public sealed record CsvRow(int Line, string?[] Cells);

/// <summary>Comma-separated cells, quoted where they hold a comma, a quote or a line break. Lines starting with # are remarks.</summary>
public static class Csv
{
    public static List<CsvRow> Read(string text, string shownPath)
    {
        var rows = new List<CsvRow>();
        var cells = new List<string?>();
        var cell = new StringBuilder();
        var (at, line) = (0, 1);
        while (at < text.Length)
        {
            var start = line;
            // This is tested only where a row begins, so blank lines vanish too, and a first cell
            // that starts with # has to be quoted.
            if (text[at] is '#' or '\r' or '\n')
            {
                var end = text.IndexOf('\n', at);
                at = end < 0 ? text.Length : end + 1;
                line++;
                continue;
            }
            // The body runs once more after a comma even at the end of the text, so "a," gives two
            // cells, the second null.
            do
            {
                var quoted = at < text.Length && text[at] == '"';
                if (quoted)
                    ReadQuoted(start);
                else
                    while (at < text.Length && text[at] is not (',' or '\r' or '\n'))
                        cell.Append(text[at++]);
                cells.Add(cell.Length == 0 && !quoted ? null : cell.ToString());
                cell.Clear();
            }
            while (Pass(','));
            Pass('\r');
            if (!Pass('\n') && at < text.Length)
                throw new ContentException(shownPath, line, "expected a comma or the end of the line after a quoted cell");
            line++;
            rows.Add(new(start, [.. cells]));
            cells.Clear();
        }
        return rows;

        bool Pass(char expected)
        {
            if (at >= text.Length || text[at] != expected) return false;
            at++;
            return true;
        }

        // Starts on the opening quote and stops behind the closing one. A doubled quote stands for
        // one: the first is stepped over and the second appended, so "a""b" reads as a"b.
        void ReadQuoted(int start)
        {
            for (at++; ; at++)
            {
                if (at >= text.Length)
                    throw new ContentException(shownPath, start, "expected a closing quote");
                if (text[at] == '"' && (++at >= text.Length || text[at] != '"')) return;
                if (text[at] == '\n')
                    line++;
                cell.Append(text[at]);
            }
        }
    }
}
