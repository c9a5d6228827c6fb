/*
 * Frames a posed figure in a square picture and maps places in space onto it. For picks the frame
 * from two mounts for a bust, or from the places of the whole figure, and Project then turns a
 * place into picture coordinates. Both go through Flat, so the frame and the drawn places share
 * one measure.
 */
namespace Engine;

using System.Numerics;

/// <summary>Looks at a figure that faces it half-turned. <paramref name="Middle"/> and <paramref name="Half"/> frame the view, measured 1 m ahead.</summary>
internal sealed record PortraitCamera(Vector3 Eye, Vector3 Forward, Vector2 Middle, float Half)
{
    private const float Distance = 7, Margin = 1.05f;

    /// <summary>
    /// Forward along +Z gives Right +X and Up +Y; a vertical Forward would leave nothing to
    /// normalize. The copies made in For take this value over, which is right only while they keep
    /// Forward.
    /// </summary>
    private Vector3 Right { get; } = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, Forward));
    private Vector3 Up => Vector3.Cross(Forward, Right);

    public static PortraitCamera For(PortraitView view, FigurePoser poser)
    {
        var scale = poser.Model.Scale;
        var head = poser.Mount(FigureMount.Head, FigurePicture.Stance).Translation;
        var body = poser.Mount(FigureMount.Body, FigurePicture.Stance).Translation;
        var forward = Vector3.Transform(Vector3.UnitZ, Angles3.ToRotation(new Vector3(view == PortraitView.Bust ? 4 : 7, 0, 0)));
        var camera = new PortraitCamera(body - forward * Distance * scale, forward, Vector2.Zero, 1);
        // Half is a slope: .47 / 7 is about .067, which at the eye's distance of 7 * scale covers
        // .47 * scale to each side.
        if (view == PortraitView.Bust) return camera with { Middle = camera.Flat(Vector3.Lerp(body, head, .62f)), Half = .47f / Distance };

        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var place in FigurePicture.Places(poser))
        {
            min = Vector2.Min(min, camera.Flat(place));
            max = Vector2.Max(max, camera.Flat(place));
        }
        var size = max - min;
        return camera with { Middle = (min + max) / 2, Half = MathF.Max(size.X, size.Y) / 2 * Margin };
    }

    /// <summary>Place in a square picture, y down; z is the nearness.</summary>
    public Vector3 Project(Vector3 place, int size)
    {
        // The frame becomes -1..1, so with size 100 a place at Middle lands on 50, 50.
        var flat = (Flat(place) - Middle) / Half;
        return new Vector3((flat.X + 1) * size / 2, (1 - flat.Y) * size / 2, 1 / Vector3.Dot(place - Eye, Forward));
    }

    private Vector2 Flat(Vector3 place)
    {
        var way = place - Eye;
        return new Vector2(Vector3.Dot(way, Right), Vector3.Dot(way, Up)) / Vector3.Dot(way, Forward);
    }
}
