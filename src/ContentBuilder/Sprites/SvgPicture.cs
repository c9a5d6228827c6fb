/*
 * Draws SVG text into a bitmap and hands back its bytes, with colours multiplied by alpha. Parse
 * first lets Check walk the whole XML, which yields the drawing's size and rejects what may not be
 * drawn, and only then gives the text to the drawing library. Bad input ends in a ContentException
 * that carries the shown path and a line.
 */
namespace ContentBuilder.Sprites;

using System.Xml;
using SkiaSharp;
using Svg.Skia;

/// <summary>Turns an SVG into pixels of its own size.</summary>
public static class SvgPicture
{
    /// <param name="path">The file to read.</param>
    /// <param name="shownPath">Its name in messages.</param>
    /// <param name="width">The width in pixels, if not the drawing's own.</param>
    public static Pixels Load(string path, string shownPath, int width = 0) => Parse(File.ReadAllText(path), shownPath, width);

    public static Pixels Parse(string svg, string shownPath, int width = 0)
    {
        var (ownWidth, height) = Check(svg, shownPath);
        // One factor serves both sides, so the proportions stay: a drawing of 200 by 100 asked for
        // at width 300 gets 1.5 and becomes 300 by 150. Fractions of a pixel are cut off.
        var scale = width == 0 ? 1 : width / (float)ownWidth;
        width = (int)(ownWidth * scale);
        height = (int)(height * scale);
        using var drawing = new SKSvg();
        if (drawing.FromSvg(svg) is not { } picture)
            throw new ContentException(shownPath, 1, "expected an SVG that can be drawn");
        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Scale(scale);
            canvas.DrawPicture(picture);
        }
        // The span points into the bitmap's own memory, which is released on return, so the bytes
        // are copied out.
        return new(width, height, bitmap.GetPixelSpan().ToArray());
    }

    // The drawing library forgives what it does not know, so what it would leave out is found here.
    private static (int Width, int Height) Check(string svg, string shownPath)
    {
        using var reader = XmlReader.Create(new StringReader(svg), new XmlReaderSettings { DtdProcessing = DtdProcessing.Prohibit });
        var place = (IXmlLineInfo)reader;
        try
        {
            reader.MoveToContent();
            if (reader.LocalName != "svg" || !Size("width", out var width) || !Size("height", out var height))
                throw new ContentException(shownPath, place.LineNumber, "expected <svg> with width and height in whole pixels, 1 to 2044");
            // Reading on to the end also brings out malformed XML anywhere in the text, which the
            // catch below reports with its line.
            while (reader.Read())
                if (reader.NodeType == XmlNodeType.Element && reader.LocalName is "text" or "style" or "filter" or "image")
                    throw new ContentException(shownPath, place.LineNumber, $"expected shapes and gradients only, <{reader.LocalName}> is not drawn");
            return (width, height);
        }
        catch (XmlException e)
        {
            throw new ContentException(shownPath, e.LineNumber, "expected well-formed XML: " + e.Message);
        }

        // A missing attribute, a unit as in 24px or a fraction as in 24.5 does not parse and
        // counts as no size.
        bool Size(string name, out int value) => int.TryParse(reader.GetAttribute(name), out value) && value is > 0 and <= 2044;
    }
}
