namespace Engine;

using System.Numerics;

public enum ImageKind { Auto, Simple, Sliced, Tiled, Filled, Round }

public enum FillDirection { FromLeft, FromRight, FromBottom, FromTop, Clockwise }

/// <summary>A sprite. It is sliced by itself when the sprite says how.</summary>
public sealed class Image : Graphic, IMeasured
{
    private Sprite? sprite;
    private ImageKind kind;
    private float fillAmount = 1;
    private FillDirection fillDirection;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (ReferenceEquals(sprite, value)) return;
            bool sameSize = sprite?.Size == value?.Size;
            sprite = value;
            Redraw();
            if (!sameSize) Host?.Rect?.ContentChanged();
        }
    }

    public ImageKind Kind { get => kind; set { kind = value; Redraw(); } }

    /// <summary>The share that is shown, 0 to 1, when the kind is <see cref="ImageKind.Filled"/>.</summary>
    public float FillAmount { get => fillAmount; set { if (fillAmount != value) { fillAmount = Math.Clamp(value, 0, 1); Redraw(); } } }

    public FillDirection FillDirection { get => fillDirection; set { fillDirection = value; Redraw(); } }

    public override Texture? Texture => sprite?.Texture;

    int IMeasured.MeasurePriority => 1;
    public Vector2 Measure(float width) => sprite?.Size ?? Vector2.Zero;

    protected override void Fill(UiMesh mesh)
    {
        var rect = Host.Rect!;
        ImageMesh.Fill(mesh, sprite, rect.Min, rect.Max, Color.Packed, kind, fillAmount, fillDirection);
    }
}

/// <summary>Any texture, or the part of it that <see cref="Area"/> names.</summary>
public class RawImage : Graphic, IMeasured
{
    private Texture? texture;
    private Vector4 area = new(0, 0, 1, 1);

    public override Texture? Texture => texture;

    /// <summary>Left, bottom, width and height in shares of the texture; beyond 0 to 1 it repeats.</summary>
    public Vector4 Area { get => area; set { if (area != value) { area = value; Redraw(); } } }

    public void Show(Texture? value)
    {
        bool sameSize = (texture?.Width, texture?.Height) == (value?.Width, value?.Height);
        texture = value;
        Redraw();
        if (!sameSize) Host?.Rect?.ContentChanged();
    }

    int IMeasured.MeasurePriority => 1;
    public Vector2 Measure(float width) => texture is null ? Vector2.Zero : new(texture.Width, texture.Height);

    protected override void Fill(UiMesh mesh)
    {
        if (texture is null) return;
        var rect = Host.Rect!;
        mesh.Quad(rect.Min, rect.Max, new(area.X, 1 - area.Y - area.W), new(area.X + area.Z, 1 - area.Y), Color.Packed);
    }
}

/// <summary>Draws nothing but takes hits: the ground of a touch area.</summary>
public sealed class TouchArea : Graphic
{
    public override Texture? Texture => null;
    protected override void Fill(UiMesh mesh) { }
}
