namespace Engine;

using System.Numerics;

public enum TextAlign { Start, Center, End }

/// <summary>Chinese text with tags for colour and size.</summary>
public class Text : Graphic, IMeasured
{
    string text = "";
    string style = "";

    /// <summary>A named look of the interface style: size, weight, colour and shadow at once.</summary>
    public string Style { get => style; set { style = value; Redraw(); Host?.Rect?.ContentChanged(); } }
    float size;
    TextAlign align = TextAlign.Center, alignY = TextAlign.Center;

    /// <summary>The text as written, tags included.</summary>
    public string Value
    {
        get => text;
        set
        {
            value ??= "";
            if (text == value) return;
            text = value;
            Redraw();
            Host?.Rect?.ContentChanged();
        }
    }

    public float FontSize { get => size > 0 ? size : 30; set { size = value; Redraw(); Host?.Rect?.ContentChanged(); } }
    public TextAlign Align { get => align; set { align = value; Redraw(); } }
    public TextAlign AlignY { get => alignY; set { alignY = value; Redraw(); } }

    public float PreferredWidth => Measure(float.PositiveInfinity).X;
    public float PreferredHeight => Measure(Host.Rect!.Size.X).Y;

    public override Texture? Texture => null;

    int IMeasured.MeasurePriority => 2;
    public virtual Vector2 Measure(float width) => new(MathF.Min(width, text.Length * FontSize), FontSize * 1.25f);

    protected override void Fill(UiMesh mesh) { }
}
