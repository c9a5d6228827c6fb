namespace NorPlugin.Focus;

using System.Numerics;
using Engine;
using GameUI;

/// <summary>What an arrow can lead to; README.md has a picture.</summary>
public partial class FocusItem
{
    private protected virtual FocusItem? Choose(FocusDirType dir, List<FocusItem> items)
    {
        var here = Place.Of(this, dir);
        bool isInRow = dir is FocusDirType.Left or FocusDirType.Right;
        var ahead = items.Where(item => item != this && item.IsActive && CanSee(item))
            .Select(item => Place.Of(item, dir)).Where(o => o.IsAheadOf(here)).ToList();
        // A list is left only at its end.
        foreach (var list in ListsAround(Host))
            if (ChooseAmong(ahead.FindAll(o => o.Item.Host.IsWithin(list))) is { } next) return next;
        var best = ChooseAmong(ahead);
        return best?.IsInBar == true && !IsAside ? ChooseAmong(ahead.FindAll(o => !o.Item.IsAside && o.IsInSightOf(here))) ?? best : best;

        FocusItem? ChooseAmong(List<Place> near)
        {
            var first = near.Where(o => o.IsInLaneOf(here)).MinBy(o => o.Start);
            var choice = near.Where(o => first is null || (o.IsInLaneOf(here) ? o.Start < first.End : IsBefore(first, o)));
            // Where two are equally near, the first wins: not the one that cancels.
            return Search(VectorOf(dir), [.. choice.Select(o => o.Item).OrderBy(item => item.IsAside)]) ?? first?.Item;
        }

        bool IsBefore(Place first, Place o) => first.IsBehind(o) && (!isInRow || o.WayFrom(here) < first.WayFrom(here));
    }

    /// <summary>What is scrolled out of sight can be reached only from inside its list.</summary>
    private bool CanSee(FocusItem item) =>
        ListsAround(item.Host).All(list => Host.IsWithin(list) || list.Rect!.Contains(item.GetFocusPos(ignorePos: true)));

    /// <summary>The bars come last, after all that their screen has in that direction.</summary>
    private bool IsInBar => this is not Focus3DItem && this.GetAbove<BaseUI>() is null;

    /// <summary>From the innermost to the outermost.</summary>
    private static IEnumerable<SceneObject> ListsAround(SceneObject element)
    {
        for (var list = element.GetAbove<ScrollView>(); list is not null; list = list.Host.Parent?.GetAbove<ScrollView>()) yield return list.Host;
    }

    /// <summary>Half its width and height in the world.</summary>
    private protected virtual Vector2 Half
    {
        get
        {
            if (Host.Rect is not { } rect) return Vector2.Zero;
            Span<Vector3> corners = stackalloc Vector3[4];
            rect.GetCorners(corners);
            return Vector2.Abs((corners[2] - corners[0]).AsVector2()) / 2;
        }
    }

    /// <summary>An element as the arrow meets it: X runs with the arrow, Y across.</summary>
    private sealed record Place(FocusItem Item, Vector2 Middle, Vector2 Half)
    {
        /// <summary>How far neighbours may overlap.</summary>
        private const float Touch = 0.02f;

        public float Start => Middle.X - Half.X;
        public float End => Middle.X + Half.X;

        public static Place Of(FocusItem item, FocusDirType dir)
        {
            var middle = Turned(item.GetFocusPos(ignorePos: true).AsVector2());
            return new(item, dir is FocusDirType.Left or FocusDirType.Down ? -middle : middle, Turned(item.Half));

            Vector2 Turned(Vector2 v) => dir is FocusDirType.Up or FocusDirType.Down ? new(v.Y, v.X) : v;
        }

        /// <summary>The middle of one lies across from the other.</summary>
        public bool IsInLaneOf(Place o) => MathF.Abs(Middle.Y - o.Middle.Y) < MathF.Max(Half.Y, o.Half.Y);

        public bool IsBehind(Place o) => Start > o.End - Touch;

        /// <summary>The way there doesn't lead more aside than ahead.</summary>
        public bool IsInSightOf(Place o) => MathF.Abs(Middle.Y - o.Middle.Y) < Middle.X - o.Middle.X;

        /// <summary>Longer, the more steeply it leaves the row, which the eye follows.</summary>
        public float WayFrom(Place o)
        {
            var way = Middle - o.Middle;
            return way.X + 2 * way.Y * way.Y / way.X;
        }

        /// <summary>In the lane half of one may overlap the other, as a row and a button that stands in it.</summary>
        public bool IsAheadOf(Place o) => IsInLaneOf(o) ? Start > o.Middle.X || Middle.X > o.End : IsBehind(o);
    }
}
