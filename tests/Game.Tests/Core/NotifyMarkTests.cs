/*
 * Checks how a notification mark passes its state up to its parents, and how links end when a mark
 * is reset or a parent cleaned.
 */
namespace Tests.Core;

using GameClient;

public class NotifyMarkTests
{
    [Fact]
    public void A_red_dot_lights_everything_above_it()
    {
        NotifyMark main = new(), menu = new(), tab = new(), a = new(), b = new();
        menu.SetParentNotify(main);
        a.SetParentNotify(menu);
        a.SetParentNotify(tab);
        b.SetParentNotify(menu);
        var order = new List<string>();
        main.OnChange += on => order.Add($"main {on}");
        a.OnChange += on => order.Add($"a {on}");
        // Drops whatever subscribing itself may have noted.
        order.Clear();

        a.ChangeNotify(true);
        b.ChangeNotify(true);
        b.ChangeNotify(true);
        // The parent reports before the child, and neither b's change nor its repetition makes
        // main report again.
        Assert.Equal(["main True", "a True"], order);
        a.ChangeNotify(false);
        // b still holds menu lit, while tab had only a.
        Assert.True(main && menu && !tab);
        b.Reset();
        Assert.False(main || menu);
        // Reset also cut the link, so b no longer reaches menu.
        b.ChangeNotify(true);
        Assert.False(menu);
    }

    [Fact]
    public void A_cleaned_list_still_lights_its_next_dots()
    {
        NotifyMark menu = new(), old = new(), next = new();
        old.SetParentNotify(menu);
        old.ChangeNotify(true);
        menu.CleanSub();
        old.Reset();
        next.SetParentNotify(menu);
        next.ChangeNotify(true);
        Assert.True(menu);
    }
}
