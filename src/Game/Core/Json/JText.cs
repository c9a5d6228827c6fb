/*
 * Appends JSON string literals and finished real numbers to the builder that the caller passes in.
 * AppendQuoted copies runs of Plain characters whole and leaves what lies between them to
 * AppendEscaped.
 */
namespace NorPlugin.Data.Json;

using System.Buffers;
using System.Text;

/// <summary>How texts and real numbers are written: pure ASCII, and a real number always looks like one.</summary>
internal static class JText
{
    private static readonly SearchValues<char> Plain = SearchValues.Create(
        [.. Enumerable.Range(' ', '~' - ' ' + 1).Select(c => (char)c).Where(c => c is not '"' and not '\\')]);

    public static void AppendQuoted(StringBuilder writer, string text)
    {
        writer.Append('"');
        var rest = text.AsSpan();
        while (true)
        {
            var run = rest.IndexOfAnyExcept(Plain);
            if (run < 0) break;
            writer.Append(rest[..run]);
            AppendEscaped(writer, rest[run]);
            rest = rest[(run + 1)..];
        }
        writer.Append(rest).Append('"');
    }

    private static void AppendEscaped(StringBuilder writer, char c)
    {
        writer.Append('\\');
        switch (c)
        {
            case '"' or '\\': writer.Append(c); break;
            case '\b': writer.Append('b'); break;
            case '\t': writer.Append('t'); break;
            case '\n': writer.Append('n'); break;
            case '\f': writer.Append('f'); break;
            case '\r': writer.Append('r'); break;
            default: writer.Append('u').Append(((int)c).ToString("X4")); break;
        }
    }

    public static void AppendReal(StringBuilder writer, string text)
    {
        writer.Append(text);
        // Without the mark, 5 would come back from JReader as a JInt; 5.0 comes back as a JFloat.
        // 1E+20 has its mark already.
        if (text.AsSpan().IndexOfAny('.', 'E') < 0) writer.Append(".0");
    }
}
