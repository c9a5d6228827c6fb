namespace NorPlugin.Focus;

using System.Numerics;
using Engine;

/// <summary>Which elements an arrow can mean; among them the weights of the focused one decide.</summary>
public sealed partial class FocusManager
{
    private FocusItem Next(FocusItem from, FocusDirType dir)
    {
        var here = Extent.Of(from, dir);
        var ahead = CurrentFocusItems!.Where(item => item != from && item.IsActive && IsInReach(item, from))
            .Select(item => (Item: item, At: Extent.Of(item, dir))).Where(o => o.At.Middle > here.To || o.At.IsNested(here)).ToList();
        // A list is left only at its end, and nothing is passed over that stands in the way.
        for (var list = from.GetAbove<ScrollView>(); ; list = list.Host.Parent?.GetAbove<ScrollView>())
        {
            var near = ahead.FindAll(o => list is null || IsBelow(o.Item, list.Host));
            if (near.FindAll(o => o.At.IsInLine(here) && !o.At.IsNested(here)) is { Count: > 0 } inLine)
            {
                var first = inLine.MinBy(o => o.At.From);
                var next = from.Get(dir, [.. near.Where(o => o.At.IsBetween(here, first.At)).Select(o => o.Item)]);
                return next == from && !from.IsClosed(dir) ? first.Item : next;
            }
            if (list is null) return from.Get(dir, [.. ahead.Select(o => o.Item)]);
        }
    }

    /// <summary>What is scrolled out of sight can be reached only from inside its list.</summary>
    private static bool IsInReach(FocusItem item, FocusItem from)
    {
        for (var list = item.GetAbove<ScrollView>(); list is not null; list = list.Host.Parent?.GetAbove<ScrollView>())
            if (!list.Host.Rect!.Contains(item.GetFocusPos(ignorePos: true)) && !IsBelow(from, list.Host)) return false;
        return true;
    }

    private static bool IsBelow(FocusItem item, SceneObject above)
    {
        for (var at = item.Host; at is not null; at = at.Parent)
            if (at == above) return true;
        return false;
    }

    /// <summary>Where an element begins and ends along an arrow, and across it.</summary>
    private readonly record struct Extent(float From, float To, float Low, float High)
    {
        /// <summary>
        /// Half the size of what has none, such as a building; how far neighbours may overlap; and the share of the smaller one that two in line have
        /// in common.
        /// </summary>
        private const float Sign = 0.2f, Touch = 0.02f, LeastInCommon = 0.3f;

        public float Middle => (From + To) / 2;

        public static Extent Of(FocusItem item, FocusDirType dir)
        {
            Span<Vector3> corners = stackalloc Vector3[4];
            if (item is not Focus3DItem && item.Host.Rect is { } rect) rect.GetCorners(corners);
            else
            {
                corners.Fill(item.GetFocusPos(ignorePos: true) + new Vector3(Sign, Sign, 0));
                corners[0] -= new Vector3(2 * Sign, 2 * Sign, 0);
            }
            var extent = new Extent(float.MaxValue, float.MinValue, float.MaxValue, float.MinValue);
            foreach (var corner in corners)
            {
                var (along, across) = dir switch
                {
                    FocusDirType.Left => (-corner.X, corner.Y),
                    FocusDirType.Right => (corner.X, corner.Y),
                    FocusDirType.Up => (corner.Y, corner.X),
                    _ => (-corner.Y, corner.X),
                };
                extent = new(MathF.Min(extent.From, along), MathF.Max(extent.To, along), MathF.Min(extent.Low, across), MathF.Max(extent.High, across));
            }
            return extent;
        }

        public bool IsInLine(Extent o) => MathF.Min(High, o.High) - MathF.Max(Low, o.Low) > LeastInCommon * MathF.Min(High - Low, o.High - o.Low);

        /// <summary>Neither beyond what lies first in line nor beside the focused element.</summary>
        public bool IsBetween(Extent here, Extent first) => From < first.To - Touch && (IsInLine(here) || From > here.To - Touch);

        /// <summary>A row and what stands in it.</summary>
        public bool IsNested(Extent o) => IsWithin(o) || o.IsWithin(this);

        private bool IsWithin(Extent o) => From >= o.From && To <= o.To && Low >= o.Low && High <= o.High;
    }
}
