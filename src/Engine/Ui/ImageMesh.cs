/*
 * Appends coloured, textured triangles for a sprite in a box to a mesh that Graphic.Mesh has just
 * cleared. Fill settles the kind and widens the box by the sprite's padding, then hands both to
 * one method per kind. Sliced, Tiled and Part end in UiMesh.Quad, which drops boxes without area,
 * while Round and Pie share Fan and differ only in the outline they give it. No state is kept
 * between calls. Positions grow upwards but v grows downwards, so uvMin belongs to the upper left
 * corner.
 */
namespace Engine;

using System.Numerics;

/// <summary>Triangles for a sprite in a box.</summary>
internal static class ImageMesh
{
    internal static void Fill(UiMesh mesh, Sprite? sprite, Vector2 min, Vector2 max, uint color, ImageKind kind, float amount, FillDirection direction)
    {
        if (sprite is null)
        {
            // All corners share one uv point, so the box is a single flat colour.
            mesh.Quad(min, max, new(0.5f), new(0.5f), color);
            return;
        }
        var uv = sprite.Uv;
        Vector2 uvMin = new(uv.X, uv.Y), uvMax = new(uv.Z, uv.W);
        // Must be settled before the padding, whose scale depends on whether the kind is Sliced.
        if (kind == ImageKind.Auto) kind = sprite.Slice.IsZero ? ImageKind.Simple : ImageKind.Sliced;

        var box = max - min;
        var pad = sprite.Pad;
        if (!pad.IsZero)
        {
            // Shadows and bevels reach beyond the logical box; a stretched plain picture stretches them too.
            var scale = kind == ImageKind.Sliced ? Vector2.One : box / sprite.Size;
            // With a sprite 100 wide in a box 200 wide, a left pad of 10 moves the edge by 20, but
            // by 10 when sliced. Fill amounts and tiles then count from the widened box.
            min -= new Vector2(pad.Left, pad.Bottom) * scale;
            max += new Vector2(pad.Right, pad.Top) * scale;
        }

        switch (kind)
        {
            case ImageKind.Sliced: Sliced(mesh, sprite, min, max, color); break;
            case ImageKind.Tiled: Tiled(mesh, sprite, min, max, uvMin, uvMax, color); break;
            case ImageKind.Round:
                // A picture that isn't square shows the square in its middle.
                var spare = (uvMax - uvMin) * (Vector2.One - new Vector2(MathF.Min(sprite.Size.X, sprite.Size.Y)) / sprite.Size) / 2;
                // For a sprite of 200 by 100, spare is a quarter of the uv width at each side and
                // nothing in height.
                Round(mesh, min, max, uvMin + spare, uvMax - spare, color);
                break;
            case ImageKind.Filled when direction == FillDirection.Clockwise: Pie(mesh, min, max, uvMin, uvMax, color, amount); break;
            case ImageKind.Filled: Part(mesh, min, max, uvMin, uvMax, color, amount, direction); break;
            default: mesh.Quad(min, max, uvMin, uvMax, color); break;
        }
    }

    private static void Sliced(UiMesh mesh, Sprite sprite, Vector2 min, Vector2 max, uint color)
    {
        var t = new Vector2(sprite.Texture.Width, sprite.Texture.Height);
        var (s, a) = (sprite.Slice, sprite.Area);
        var size = max - min;
        // A box smaller than its corners together shrinks all of them by one factor.
        float k = MathF.Min(1, MathF.Min(size.X / MathF.Max(1, s.Width), size.Y / MathF.Max(1, s.Height)));
        // Left and right slices of 30 in a box 40 wide give k = 2/3: corners of 20 and an empty
        // middle, which Quad drops.
        Span<float> x = [min.X, min.X + s.Left * k, max.X - s.Right * k, max.X];
        // Runs from top to bottom like v, so row 0 is the top row in both.
        Span<float> y = [max.Y, max.Y - s.Top * k, min.Y + s.Bottom * k, min.Y];
        // The slices are not scaled by k here, so a shrunken corner still shows its whole piece of
        // the picture.
        Span<float> u = [a.X / t.X, (a.X + s.Left) / t.X, (a.X + a.Width - s.Right) / t.X, (a.X + a.Width) / t.X];
        Span<float> v = [a.Y / t.Y, (a.Y + s.Top) / t.Y, (a.Y + a.Height - s.Bottom) / t.Y, (a.Y + a.Height) / t.Y];
        // A middle 80 long collapses to one line at a room of 9, since 72 < 80, but is stretched
        // from 10 on.
        var (middleX, middleY) = (Middle(u, x[2] - x[1], a.Width - s.Width), Middle(v, y[1] - y[2], a.Height - s.Height));
        mesh.Vertices.EnsureCapacity(9 * 6);
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
            {
                var (left, right) = column == 1 ? middleX : (u[column], u[column + 1]);
                var (top, bottom) = row == 1 ? middleY : (v[row], v[row + 1]);
                mesh.Quad(new(x[column], y[row + 1]), new(x[column + 1], y[row]), new(left, top), new(right, bottom), color);
            }
    }

    /// <summary>
    /// What a stretched middle shows. Where the corners leave it hardly any room that is one line: the whole would be drawn from the picture's
    /// smallest copies, in which its edges have run into it.
    /// </summary>
    private static (float From, float To) Middle(ReadOnlySpan<float> edges, float room, float length) =>
        room * 8 < length ? ((edges[1] + edges[2]) / 2, (edges[1] + edges[2]) / 2) : (edges[1], edges[2]);

    private static void Tiled(UiMesh mesh, Sprite sprite, Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, uint color)
    {
        var tile = new Vector2(sprite.Area.Width, sprite.Area.Height);
        // Starts at the upper left, so tiles are cut only at the right and bottom.
        for (float y = max.Y; y > min.Y; y -= tile.Y)
            for (float x = min.X; x < max.X; x += tile.X)
            {
                // A tile of 64 with 36 left gives 0.5625, which shortens box and uv alike, so the
                // picture is cut and not squeezed.
                var part = Vector2.Min(tile, new(max.X - x, y - min.Y)) / tile;
                mesh.Quad(new(x, y - part.Y * tile.Y), new(x + part.X * tile.X, y), uvMin, uvMin + (uvMax - uvMin) * part, color);
            }
    }

    private static void Part(UiMesh mesh, Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, uint color, float amount, FillDirection direction)
    {
        var (size, uv) = (max - min, uvMax - uvMin);
        switch (direction)
        {
            case FillDirection.FromLeft: max.X = min.X + size.X * amount; uvMax.X = uvMin.X + uv.X * amount; break;
            case FillDirection.FromRight: min.X = max.X - size.X * amount; uvMin.X = uvMax.X - uv.X * amount; break;
            // The picture's foot lies at uvMax.Y, so an amount of 0.25 over v 0 to 1 shows 0.75 to
            // 1.
            case FillDirection.FromBottom: max.Y = min.Y + size.Y * amount; uvMin.Y = uvMax.Y - uv.Y * amount; break;
            default: min.Y = max.Y - size.Y * amount; uvMax.Y = uvMin.Y + uv.Y * amount; break;
        }
        mesh.Quad(min, max, uvMin, uvMax, color);
    }

    private static void Round(UiMesh mesh, Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, uint color) =>
        Fan(mesh, min, max, uvMin, uvMax, color, 1, static angle => new(MathF.Sin(angle), MathF.Cos(angle)));

    /// <summary>Clockwise from the top, to the edge of the box.</summary>
    private static void Pie(UiMesh mesh, Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, uint color, float share) =>
        Fan(mesh, min, max, uvMin, uvMax, color, share, static angle =>
        {
            var d = new Vector2(MathF.Sin(angle), MathF.Cos(angle));
            // Pushes the circle's point out to the square: at 45 degrees (0.71, 0.71) becomes (1,
            // 1). The corners fall on steps 8, 24, 40 and 56 of Fan's 64, so no triangle cuts one
            // off.
            return d / MathF.Max(MathF.Abs(d.X), MathF.Abs(d.Y));
        });

    private static void Fan(UiMesh mesh, Vector2 min, Vector2 max, Vector2 uvMin, Vector2 uvMax, uint color, float share, Func<float, Vector2> edge)
    {
        const int Steps = 64;
        // Rounded up so that a last, narrower triangle ends exactly at the share: 0.3 gives 20
        // steps, the last held at 0.3 instead of 0.3125.
        int count = (int)MathF.Ceiling(Steps * share);
        if (share <= 0) return;
        var centre = At(Vector2.Zero);
        var last = At(edge(0));
        for (int i = 1; i <= count; i++)
        {
            var next = At(edge(MathF.Min(i / (float)Steps, share) * 2 * MathF.PI));
            // Centre, last, next runs clockwise, the same winding as Quad.
            mesh.Vertices.Add(centre);
            mesh.Vertices.Add(last);
            mesh.Vertices.Add(next);
            last = next;
        }

        UiVertex At(Vector2 d)
        {
            // Turns -1 to 1 around the centre into shares 0 to 1 of the box; v is taken from
            // uvMax.Y back to uvMin.Y because it grows downwards.
            var f = (d + Vector2.One) / 2;
            return new()
            {
                Position = min + (max - min) * f, Uv = new(uvMin.X + (uvMax.X - uvMin.X) * f.X, uvMax.Y + (uvMin.Y - uvMax.Y) * f.Y), Color = color,
            };
        }
    }
}
