namespace Engine;

using System.Numerics;

/// <summary>How a text is laid out, all in design pixels.</summary>
internal struct TextSpec
{
    internal Font Font;
    internal float Size, Spacing, LineHeight;
    internal bool Bold, HasTags, Wraps;
    /// <summary>Turns regular, with more air between the lines, once a paragraph needs a third line.</summary>
    internal bool Runs;
    /// <summary>More lines than this are cut off behind "…"; 0 shows all.</summary>
    internal int MostLines;
}

/// <summary>One character of a text as it is shown. Tags have none.</summary>
internal struct TextLetter
{
    /// <summary>Its place in the text as written.</summary>
    internal int Source;
    /// <summary>0 for what has no shape: the second half of a pair, a kept room, a line break.</summary>
    internal int Character;
    internal float X, Advance, Size;
    internal FontFace Face;
    internal int Shape;
    internal Color? Color;
    internal bool IsRoom;
}

internal struct TextLine
{
    internal int First, Count;
    internal float Width, Height;
    /// <summary>From the top of the text down to the baseline.</summary>
    internal float Baseline;
}

/// <summary>
/// Breaks a text into lines and places its characters. One is shared by all texts: it is quicker to lay a text out again
/// than to keep what came of it.
/// </summary>
internal sealed class TextLayout
{
    internal static readonly TextLayout Shared = new();

    private readonly TextTags tags = new();
    private TextLetter[] letters = new TextLetter[256];
    private TextLine[] lines = new TextLine[16];
    private int letterCount, lineCount;
    private float spacing;
    private bool hasLongParagraph;

    internal Span<TextLetter> Letters => letters.AsSpan(0, letterCount);
    internal Span<TextLine> Lines => lines.AsSpan(0, lineCount);
    internal Vector2 Size { get; private set; }

    internal void Run(string text, in TextSpec spec, float width)
    {
        var s = spec;
        Read(text, s);
        Break(s, width);
        if (s.Runs && hasLongParagraph)
        {
            s.Bold = false;
            s.LineHeight = MathF.Max(s.LineHeight, TextStyle.RunningLineHeight);
            Read(text, s);
            Break(s, width);
        }
        if (s.MostLines > 0 && lineCount > s.MostLines || s.MostLines == 1 && lineCount == 1 && lines[0].Width > width) Cut(s, width);
        Measure(s);
    }

    private void Read(string text, in TextSpec spec)
    {
        letterCount = 0;
        spacing = spec.Spacing;
        tags.Begin(new TextLook { Size = spec.Size, Bold = spec.Bold });
        for (int i = 0; i < text.Length; i++)
        {
            char c = text[i];
            if (c == '<' && spec.HasTags && tags.Take(text.AsSpan(i)) is > 0 and var length)
            {
                if (tags.Room > 0) Add(i, 0, spec.Font, tags.Look, tags.Room);
                i += length - 1;
                continue;
            }
            if (char.IsHighSurrogate(c) && i + 1 < text.Length && char.IsLowSurrogate(text[i + 1]))
            {
                Add(i, char.ConvertToUtf32(c, text[i + 1]), spec.Font, tags.Look, 0);
                Add(++i, 0, spec.Font, tags.Look, 0);
            }
            else Add(i, c == '\t' ? ' ' : c, spec.Font, tags.Look, 0);
        }
    }

    private void Add(int source, int character, Font font, in TextLook look, float room)
    {
        if (letterCount == letters.Length) Array.Resize(ref letters, letterCount * 2);
        ref var letter = ref letters[letterCount++];
        letter = new TextLetter
        {
            Source = source, Character = character, Size = look.Size, Color = look.Color, Face = font.Face(look.Bold), IsRoom = room > 0,
        };
        if (room > 0) letter.Advance = letter.Size = room;
        else if (character is not (0 or '\n' or '\r'))
        {
            var found = letter.Face.Find(character);
            letter.Shape = found.Shape;
            letter.Advance = found.Advance * look.Size + spacing;
        }
    }

    private void Break(in TextSpec spec, float width)
    {
        lineCount = 0;
        hasLongParagraph = false;
        // Half a pixel of tolerance: a box that was made as wide as its text must hold it.
        float limit = spec.Wraps ? width + 0.5f + spacing : float.PositiveInfinity;
        int first = 0, inParagraph = 1, canBreakAt = -1;
        float x = 0;
        for (int i = 0; i < letterCount; i++)
        {
            ref var letter = ref letters[i];
            if (letter.Character == '\n')
            {
                letter.X = x;
                EndLine(first, i + 1);
                first = i + 1;
                x = 0;
                inParagraph = 1;
                canBreakAt = -1;
                continue;
            }
            if (i > first && CanBreak(letters[i - 1], letter)) canBreakAt = i;
            // Spaces at the end of a line hang over its edge.
            if (x + letter.Advance > limit && i > first && letter.Character != ' ' && letter.Advance > 0)
            {
                int at = canBreakAt > first ? canBreakAt : i;
                EndLine(first, at);
                first = at;
                x = 0;
                canBreakAt = -1;
                for (int k = at; k < i; k++)
                {
                    letters[k].X = x;
                    x += letters[k].Advance;
                }
                if (++inParagraph > 2) hasLongParagraph = true;
            }
            letter.X = x;
            x += letter.Advance;
        }
        EndLine(first, letterCount);
    }

    private void EndLine(int first, int end)
    {
        if (lineCount == lines.Length) Array.Resize(ref lines, lineCount * 2);
        lines[lineCount++] = new TextLine { First = first, Count = end - first };
        Widen(ref lines[lineCount - 1]);
    }

    /// <summary>The width without the spaces at the end.</summary>
    private void Widen(ref TextLine line)
    {
        int last = line.First + line.Count - 1;
        while (last >= line.First && letters[last].Character is ' ' or '\n' or '\r') last--;
        line.Width = last < line.First ? 0 : letters[last].X + letters[last].Advance - (letters[last].Advance > 0 ? spacing : 0);
    }

    private static bool CanBreak(in TextLetter before, in TextLetter after)
    {
        if (after.Character is ' ' or '\r' || after.Character == 0 && !after.IsRoom) return false;
        if (before.Character == ' ') return true;
        if (!IsWide(before) && !IsWide(after)) return false;
        return !Closing.Contains((char)after.Character) && !Opening.Contains((char)before.Character) || after.IsRoom;
    }

    private const string Closing = "，。、；：？！）》」』】〕〉”’…—～·％,.;:?!)]}%";
    private const string Opening = "（《「『【〔〈“‘([{";

    /// <summary>Chinese and its punctuation, between which a line may end.</summary>
    private static bool IsWide(in TextLetter l) => l.Character >= 0x2E80 || l.IsRoom || l.Character is '“' or '”' or '‘' or '’' or '…' or '—';

    private void Cut(in TextSpec spec, float width)
    {
        lineCount = Math.Min(lineCount, spec.MostLines);
        ref var last = ref lines[lineCount - 1];
        var dots = spec.Font.Face(spec.Bold).Find('…');
        float room = dots.Advance * spec.Size;
        int end = last.First + last.Count;
        while (end > last.First && (letters[end - 1].Character is ' ' or '\n' || letters[end - 1].X + letters[end - 1].Advance + room > width)) end--;
        letterCount = end;
        var look = end > last.First ? letters[end - 1] : default;
        Add(end > 0 ? letters[end - 1].Source : 0, '…', spec.Font, new TextLook { Size = spec.Size, Bold = spec.Bold, Color = look.Color }, 0);
        letters[end].X = end > last.First ? look.X + look.Advance : 0;
        last.Count = end + 1 - last.First;
        Widen(ref last);
    }

    private void Measure(in TextSpec spec)
    {
        float width = 0, height = 0;
        var face = spec.Font.Face(spec.Bold);
        foreach (ref var line in Lines)
        {
            float size = 0;
            for (int i = line.First; i < line.First + line.Count; i++) size = MathF.Max(size, letters[i].Size);
            if (size == 0) size = spec.Size;
            line.Height = size * spec.LineHeight;
            line.Baseline = height + (line.Height + (face.Ascent - face.Descent) * size) / 2;
            height += line.Height;
            width = MathF.Max(width, line.Width);
        }
        Size = new(width, height);
    }
}
