/*
 * Builds a hip roof from four slopes, then lays rods over its hips and ridge. Draw reads the plan,
 * the constructor the profile and colours, from the same element. Slope works in a space of its
 * own, with x along the eaves and z outwards, and Turned brings its corners to the right side of
 * the roof. Ribs repeats the plan and spread of Slope at the corners, so a change to the outline
 * has to be made in both.
 */
namespace Engine;

using System.Numerics;
using System.Xml.Linq;

/// <summary>
/// A hip roof with curved slopes, raised corners and tile ribs; it stands on its eaves. A roof with a flat top carries
/// the next storey.
/// </summary>
internal sealed class RoofShape
{
    /// <summary>
    /// Rows of the underside that get faces, counted from the eaves; higher up it stays open.
    /// </summary>
    private const int UnderRows = 2;
    private const float EavesSpread = .04f;

    private readonly ShapePen pen;
    private readonly Vector3 tiles, under, trim;
    private readonly float height, lift, curve, tile, thick;
    private readonly int rows;

    private RoofShape(XElement element, ShapePen pen)
    {
        this.pen = pen;
        height = element.Vector("size", Vector3.One).Y;
        lift = element.Number("lift", height * .22f);
        curve = element.Number("curve", 1.7f);
        tile = element.Number("tile", .32f);
        thick = element.Number("thick", height * .07f);
        rows = element.Count("k", 4);
        // The pen's colour on entry is that of the tiles. It has to be kept here, because Slope
        // overwrites pen.Colour.
        tiles = pen.Colour;
        under = pen.Colours.Read(element, "under", "beam");
        trim = pen.Colours.Read(element, "trim", "ridge");
    }

    public static void Draw(XElement element, ShapePen pen)
    {
        var size = element.Vector("size", Vector3.One);
        float halfWidth = size.X / 2, halfDepth = size.Z / 2;
        // Ridge and flat are half the lengths of the top in x and z. A plan of 8 by 6 gives ridge
        // 4 - 3 = 1, so the hips run at 45 degrees seen from above; a square plan ends in a point.
        var ridge = element.Number("ridge", MathF.Max(0, halfWidth - halfDepth));
        var flat = element.Number("flat", 0);
        var roof = new RoofShape(element, pen);
        for (int quarter = 0; quarter < 4; quarter++)
            if (quarter % 2 == 0)
                roof.Slope(halfWidth, halfDepth, ridge, flat, quarter);
            else
                roof.Slope(halfDepth, halfWidth, flat, ridge, quarter);
        pen.Colour = roof.trim;
        roof.Ribs(halfWidth, halfDepth, ridge, flat, element.Number("rib", roof.tile * .36f));
    }

    /// <summary>Height at the share <paramref name="up"/> from eaves to ridge; <paramref name="along"/> is -1..1 along the eaves.</summary>
    private float Height(float along, float up) =>
        height * (MathF.Pow(up, curve) * .75f + up * .25f) + lift * Fourth(along) * (1 - up) * (1 - up);

    /// <summary>
    /// Rises late, so lift and spread act mostly near the corners: .5 gives .0625, and 1 gives 1.
    /// </summary>
    private static float Fourth(float value) => value * value * value * value;

    /// <summary>
    /// Half and ridge run along the eaves, depth and flat across them, which is why Draw swaps both
    /// pairs for odd quarters.
    /// </summary>
    private void Slope(float half, float depth, float ridge, float flat, int quarter)
    {
        // Odd columns are crests and even ones valleys: half 4 and tile .32 give 25 tiles and 50
        // columns. The even count leaves both outer columns without a crest, so neighbouring
        // slopes meet at the corners.
        var columns = 2 * Math.Max(4, (int)MathF.Round(2 * half / tile));
        var above = new Corner[(columns + 1) * (rows + 1)];
        var below = new Corner[(columns + 1) * (rows + 1)];
        for (int column = 0; column <= columns; column++)
        {
            var x = -half + 2 * half * column / columns;
            var rib = column % 2 == 1 ? tile * .16f : 0;
            // A column outside the ridge ends on the hip. With half 4 and ridge 1, x = 2.5 gives
            // 1.5 / 3 = .5, and at that share the hip below is 4 * .5 + 1 * .5 = 2.5 too.
            var reach = MathF.Abs(x) <= ridge ? 1 : (half - MathF.Abs(x)) / MathF.Max(1e-4f, half - ridge);
            for (int row = 0; row <= rows; row++)
            {
                var up = reach * row / rows;
                var hip = half * (1 - up) + ridge * up;
                // At the tip of a pointed roof the width shrinks to zero and can't be divided by.
                var along = hip < 1e-4f ? 0 : x / hip;
                var spread = 1 + EavesSpread * Fourth(along) * (1 - up);
                var point = new Vector3(x * spread, Height(along, up), (depth * (1 - up) + flat * up) * spread);
                var at = column * (rows + 1) + row;
                // A column that ends on the hip drops its crest there to meet the next slope; one
                // that reaches the ridge keeps it and meets the same crest from the opposite side.
                above[at] = Turned(point + new Vector3(0, row < rows || reach >= 1 ? rib : 0, 0), quarter);
                below[at] = Turned(point - new Vector3(0, thick, 0), quarter);
            }
        }
        for (int column = 0; column < columns; column++)
        {
            int left = column * (rows + 1), right = left + rows + 1;
            for (int row = 0; row < rows; row++)
            {
                pen.Colour = tiles * (row == 0 ? .86f : 1) * (column % 2 == 0 ? 1.04f : .97f);
                pen.Quad(above[left + row], above[right + row], above[right + row + 1], above[left + row + 1]);
                if (row >= UnderRows) continue;
                pen.Colour = under;
                // The corners run the other way round than those of the tiles, so that these faces
                // look down.
                pen.Quad(below[left + row], below[left + row + 1], below[right + row + 1], below[right + row]);
            }
            pen.Colour = trim;
            pen.Quad(below[left], below[right], above[right], above[left]);
        }
    }

    /// <summary>
    /// These are turns about y and not mirror images, so the order of corners stays valid: +z goes
    /// to +x, -z and -x for quarters 1, 2 and 3.
    /// </summary>
    private Corner Turned(Vector3 point, int quarter) => quarter switch
    {
        0 => pen.Point(point.X, point.Y, point.Z),
        1 => pen.Point(point.Z, point.Y, -point.X),
        2 => pen.Point(-point.X, point.Y, -point.Z),
        _ => pen.Point(-point.Z, point.Y, point.X),
    };

    private void Ribs(float halfWidth, float halfDepth, float ridge, float flat, float rib)
    {
        Span<RodShapes.Ring> rings = stackalloc RodShapes.Ring[6];
        for (int corner = 0; corner < 4; corner++)
        {
            float sideX = corner % 2 == 0 ? 1 : -1, sideZ = corner < 2 ? 1 : -1;
            for (int i = 0; i < 6; i++)
            {
                // The last ring reaches over the eaves and curls up.
                var up = 1 - i / 5f * 1.05f;
                // For the last ring, up is 1 - 1.05 = -.05. Height would raise that negative
                // number to a fractional power and get NaN, so it takes the clamped value, while
                // the plan goes on outwards.
                var inside = MathF.Max(up, 0);
                var spread = 1 + EavesSpread * (1 - inside);
                var isTip = i == 5;
                rings[i] = Ring(
                    (halfWidth * (1 - up) + ridge * up) * sideX * spread,
                    Height(1, inside) + rib * .55f + (isTip ? lift * .35f : 0),
                    (halfDepth * (1 - up) + flat * up) * sideZ * spread,
                    isTip ? rib * .45f : rib);
            }
            RodShapes.Draw(pen, rings, 4);
        }
        // A flat top or a point has no ridge line to cover.
        if (flat > 0 || ridge <= 0) return;
        var end = ridge + rib;
        RodShapes.Draw(pen,
        [
            Ring(-end, height + rib * 1.8f, 0, rib * 1.35f), Ring(-end * .8f, height + rib * .9f, 0, rib * 1.35f),
            Ring(end * .8f, height + rib * .9f, 0, rib * 1.35f), Ring(end, height + rib * 1.8f, 0, rib * 1.35f),
        ], 4);
        // An ornament at both ends of the ridge: three rings that rise, lean back inwards and
        // taper from 1.3 to .4 of the rib.
        for (int side = -1; side <= 1; side += 2)
            RodShapes.Draw(pen,
            [
                Ring(side * end, height + rib * 1.2f, 0, rib * 1.3f), Ring(side * (end + rib * .3f), height + rib * 3.2f, 0, rib),
                Ring(side * (end - rib * 1.2f), height + rib * 5.2f, 0, rib * .4f),
            ], 4);
    }

    private RodShapes.Ring Ring(float x, float y, float z, float radius) =>
        new(pen.Point(x, y, z).Position, radius * pen.Size, pen.Bone);
}
