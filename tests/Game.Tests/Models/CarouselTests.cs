/*
 * Builds a ring of RotateItem objects round a middle and checks which item RotateController brings
 * to the front after presses, arrow steps and a direct jump. Make has to run first, because it
 * creates the ring that Press and the tests use. Movement takes game time, so a press or step is
 * followed by Play before the front item is read.
 */
namespace Tests.Models;

using System.Numerics;
using Engine;

[Collection("client")]
public sealed class CarouselTests : IDisposable
{
    private readonly GameHost game = new();
    private RotateController ring = null!;

    public void Dispose() => game.Dispose();

    /// <summary>Items around the middle, the first in front, each linked to the one that a step to the right brings.</summary>
    private List<RotateItem> Make(int count)
    {
        var middle = World.Enter(new SceneObject("middle"));
        ring = World.Enter(new SceneObject("ring")).Add<RotateController>();
        ring.center = middle;
        var items = new List<RotateItem>();
        for (int i = 0; i < count; i++)
        {
            // The angle grows by a full turn divided by count, starting at the front. With three
            // items they stand at about (0, 0, -3), (2.6, 0, 1.5) and (-2.6, 0, 1.5).
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            var item = new SceneObject($"{i}", middle) { LocalPosition = new Vector3(sin, 0, -cos) * 3 }.Add<RotateItem>();
            item.Center = middle;
            item.OffsetPos = new(i, 0, 0);
            items.Add(item);
        }
        // Linking needs a loop of its own, since an item's successor must exist first; the modulo
        // closes the ring from the last back to item 0. Init follows once all links are set.
        for (int i = 0; i < count; i++) items[i].nextItem = items[(i + 1) % count];
        items.ForEach(item => item.Init());
        return items;
    }

    private void Press(float seconds, float way)
    {
        Input.FeedPointer(new(500, 500), true);
        game.Step();
        ring.OnButton(true);
        ring.OnMove(way, 0, 0);
        game.Play(seconds);
        Input.FeedPointer(new(500 + way, 500), false);
        game.Step();
        ring.OnButton(false);
        // A second of play lets the released ring come to rest before anything is checked.
        game.Play(1);
    }

    [Theory]
    [InlineData(0.2f, -40, 1)]   // a swipe to the left steps to the right
    [InlineData(0.2f, 40, 2)]
    [InlineData(0.2f, -8, 0)]    // too short a way
    [InlineData(0.7f, -100, 1)]  // too long a time: whatever is nearest
    public void A_press_turns_the_ring_to_rest_with_one_item_in_front(float seconds, float way, int front)
    {
        var items = Make(3);
        Press(seconds, way);
        Assert.Same(items[front], ring.Front);
        Assert.Same(ring.Front, ring.GetFrontItem(0));
        // Compares the whole list of front items, so a second item that also claims the front
        // fails the test.
        Assert.Equal([front], Enumerable.Range(0, 3).Where(i => items[i].IsFront));
        Assert.Equal(0, ring.Front!.Host.Position.X, 0.05f);
    }

    [Fact]
    public void Arrows_step_round_the_ring_and_pass_its_offsets_on()
    {
        var items = Make(3);
        // A step to the right hands each item the offset of the one before it: 0 1 2 becomes 2 0
        // 1, then 1 2 0. A step to the left undoes this, and the front item is the one with offset
        // 0.
        foreach (var (right, front, offsets) in new[] { (true, 1, "2 0 1"), (true, 2, "1 2 0"), (false, 1, "2 0 1"), (false, 0, "0 1 2") })
        {
            ring.ShowNext(right);
            // A press while the ring is on its way changes nothing.
            ring.OnButton(true);
            game.Play(1);
            Assert.Same(items[front], ring.GetFrontItem(0));
            Assert.Equal(offsets, string.Join(' ', items.Select(item => item.OffsetPos.X)));
        }

        ring.ShowItemImmediately(items[2]);
        Assert.Same(items[2], ring.GetFrontItem(0));
        items.ForEach(item => item.Reset());
        ring.ShowNext(true);
        Assert.Empty(ring.GetSortList());
    }
}
