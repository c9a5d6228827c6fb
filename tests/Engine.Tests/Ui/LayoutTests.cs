/*
 * Compares layouts that were changed step by step with freshly made copies of the same tree. Grow
 * builds random trees, Change alters a random element, and positions are read in between so that
 * results get remembered. AssertSame then walks the changed tree and its copy side by side. A
 * separate test checks that a failing measurement in one row leaves another row intact.
 */
namespace Tests;

using System.Numerics;
using Engine;

/// <summary>Places and sizes are worked out only when asked for. After any changes they must be those of a copy that was made just now.</summary>
public class LayoutTests : UiTest
{
    /// <summary>
    /// The fixed seed makes a run repeat the same trees and changes, so a failure can be
    /// reproduced. Adding or removing one random call shifts everything after it.
    /// </summary>
    private readonly Random random = new(3);
    /// <summary>
    /// Holds what Grow has made for the current tree, without the root, so the root itself is never
    /// changed.
    /// </summary>
    private readonly List<SceneObject> all = [];

    private Vector2 Pick(float from, float to) => new(float.Lerp(from, to, random.NextSingle()), float.Lerp(from, to, random.NextSingle()));
    private SceneObject Any => all[random.Next(all.Count)];

    /// <summary>
    /// Called with depth 1 and stops at 4. With up to three children at each step, a top element
    /// brings at most 1 + 3 + 9 + 27 = 40 objects.
    /// </summary>
    private void Grow(SceneObject parent, int depth)
    {
        var o = new SceneObject(all.Count.ToString(), parent);
        all.Add(o);
        var rect = o.AddRect();
        if (random.Next(3) == 0) rect.Stretch();
        else rect.SizeOffset = Pick(10, 300);
        Component? _ = random.Next(6) switch
        {
            0 => o.Add<Row>(),
            1 => o.Add<Column>(),
            2 => o.Add<Grid>(),
            3 => o.Add<Layers>(),
            4 => o.Add<Text>(),
            _ => null,
        };
        for (int i = depth < 4 ? random.Next(4) : 0; i > 0; i--) Grow(o, depth + 1);
    }

    /// <summary>
    /// Applies one random change. Some do nothing, such as a new text for an element without Text,
    /// or a move that is refused.
    /// </summary>
    private void Change(SceneObject o)
    {
        var rect = o.Rect!;
        switch (random.Next(13))
        {
            case 0: rect.SizeOffset = Pick(10, 300); break;
            case 1: rect.AnchoredPosition = Pick(-50, 50); break;
            case 2: o.Active = !o.Active; break;
            case 3: if (o.Get<Text>() is { } text) text.Value = new string('字', random.Next(12)); break;
            case 4: o.LocalScale = new(0.5f + random.NextSingle()); break;
            case 5: rect.Pivot = Pick(0, 1); break;
            case 6: rect.AnchorMax = Pick(0.5f, 1); break;
            case 7: rect.Grow = random.Next(3); break;
            case 8: rect.IgnoresLayout = !rect.IgnoresLayout; break;
            case 9: o.SiblingIndex = random.Next(4); break;
            case 10: rect.ExtentX = (Extent)random.Next(3); break;
            case 11: rect.ExtentY = (Extent)random.Next(3); break;
            default:
                var parent = Any;
                // Climbs from the new parent to the top. If the climb meets o, the parent is o
                // itself or lies below it, and the move would close a circle, so it is skipped.
                // Reaching null proves the move possible.
                for (var above = parent; above != o; above = above.Parent)
                    if (above is null)
                    {
                        o.SetParent(parent, keepWorld: random.Next(2) == 0);
                        return;
                    }
                break;
        }
    }

    private static void AssertSame(SceneObject changed, SceneObject fresh)
    {
        // Skips an inactive element together with everything below it. The other comparisons allow
        // 0.3 for rounding.
        if (!changed.Active) return;
        Assert.True(Vector3.Distance(changed.Position, fresh.Position) < 0.3f, changed.Name);
        Assert.True(Vector2.Distance(changed.Rect!.Size, fresh.Rect!.Size) < 0.3f, changed.Name);
        for (int i = 0; i < changed.Children.Count; i++) AssertSame(changed.Children[i], fresh.Children[i]);
    }

    [Fact]
    public void Changes_leave_nothing_stale()
    {
        for (int tree = 0; tree < 400; tree++)
        {
            all.Clear();
            var root = Box(canvas, 0, 0, 800, 900);
            for (int i = 0; i < 3; i++) Grow(root, 1);
            for (int i = 0; i < 12; i++)
            {
                Change(Any);
                // Whoever asks in between makes it remember.
                _ = (Any.Position, Any.Rect!.Size, Any.LocalPosition);
            }
            // The copy takes over the current settings under the same canvas, so its layout has to
            // be worked out from them. Both trees are destroyed afterwards to keep the canvas from
            // filling up over 400 rounds.
            var copy = Templates.CopyInto(root, canvas);
            AssertSame(root, copy);
            root.DestroyNow();
            copy.DestroyNow();
        }
    }

    private sealed class Broken : Component, IMeasured
    {
        public int MeasurePriority => 0;
        public Vector2 Measure(float width) => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void An_element_that_cannot_be_measured_stops_no_other_row()
    {
        var (one, other) = (Box(canvas, 0, 0, 800, 100), Box(canvas, 0, 100, 800, 100));
        one.Add<Row>();
        // With its width set to follow the content, the element has to be measured, which throws.
        World.Enter(new SceneObject("broken"), one).AddRect().ExtentX = Extent.Content;
        one.Children[0].Add<Broken>();
        // Reading a position is what sets off the layout, and with it the failure.
        _ = one.Position;

        other.Add<Row>().justify = Align.End;
        var last = World.Enter(new SceneObject("last"), other);
        last.AddRect().Size = new(200, 100);
        // Pushed to the right end, a box 200 wide has its middle at 800 - 200 / 2 = 700.
        Assert.Equal(700, last.LocalPosition.X);
        Assert.Contains("broken", problems[0]);
    }
}
