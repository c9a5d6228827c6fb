/*
 * Lays boxes out on square pages and returns a page and corner for each, in the order the boxes
 * came. Pack gives each page as many of the smallest remaining boxes as its search finds room for.
 * TryPage is the trial it repeats: it starts from an empty page and writes corners into the shared
 * array, even when it fails midway.
 */
namespace ContentBuilder.Sprites;

/// <summary>Places boxes on pages: each as low as the skyline lets it, then as far left.</summary>
public static class Packer
{
    public const int PageSize = 2048;

    /// <summary>
    /// Page and corner for every box. Small boxes share the first pages, so that a screen made of them needs one texture.
    /// </summary>
    public static (int Page, int X, int Y)[] Pack(IReadOnlyList<(int Width, int Height)> boxes)
    {
        var places = new (int, int, int)[boxes.Count];
        var left = Enumerable.Range(0, boxes.Count).OrderBy(i => Math.Max(boxes[i].Width, boxes[i].Height)).ThenBy(i => i).ToList();
        for (int page = 0; left.Count > 0; page++)
        {
            // With 5 boxes left the first trial takes 3; if 3 fit and 4 do not, the loop ends with
            // fits at 3 and over at 4.
            int fits = 1, over = left.Count + 1;
            while (over - fits > 1)
            {
                var middle = (fits + over) / 2;
                if (TryPage(boxes, left.Take(middle), page, places))
                    fits = middle;
                else
                    over = middle;
            }
            // The last trial may have failed and left its corners behind, so the chosen count is
            // laid again. A count of 1 was not tried before, so an oversized box shows here.
            if (!TryPage(boxes, left.Take(fits), page, places))
                throw new ArgumentException("a box is larger than a page");
            left.RemoveRange(0, fits);
        }
        return places;
    }

    private static bool TryPage(IReadOnlyList<(int Width, int Height)> boxes, IEnumerable<int> chosen, int page, (int, int, int)[] places)
    {
        var skyline = new List<(int X, int Y, int Width)> { (0, 0, PageSize) };
        foreach (var i in chosen.OrderByDescending(i => boxes[i].Height).ThenByDescending(i => boxes[i].Width).ThenBy(i => i))
        {
            var (width, height) = boxes[i];
            // Only a top of PageSize - height or less can beat this start: for height 48 that is
            // 2000.
            var (best, bestY) = (-1, PageSize - height + 1);
            for (int s = 0; s < skyline.Count && skyline[s].X + width <= PageSize; s++)
            {
                var top = 0;
                for (int t = s; t < skyline.Count && skyline[t].X < skyline[s].X + width; t++)
                    top = Math.Max(top, skyline[t].Y);
                if (top < bestY)
                {
                    best = s;
                    bestY = top;
                }
            }
            if (best < 0) return false;
            var x = skyline[best].X;
            places[i] = (page, x, bestY);
            var end = x + width;
            while (best < skyline.Count && skyline[best].X + skyline[best].Width <= end)
                skyline.RemoveAt(best);
            // A piece covered in part keeps its right end. A box of 100 by 50 on an empty page
            // leaves (0, 50, 100) and (100, 0, 1948).
            if (best < skyline.Count && skyline[best].X < end)
                skyline[best] = (end, skyline[best].Y, skyline[best].X + skyline[best].Width - end);
            skyline.Insert(best, (x, bestY + height, width));
        }
        return true;
    }
}
