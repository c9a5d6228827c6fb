/*
 * Tests LoopListContent, a scrolling list that reuses a few row objects for many data items. The
 * constructor builds a window with a list inside it; a test fills the list with setData, moves it
 * through BarValue or Index, lets frames pass and compares the entries with where a plain list
 * would have them. The data of row i is the number i, so a row bound to the wrong item shows at
 * once. The rows report through static fields, which the constructor resets for each test, so
 * these tests must not run side by side; the shared collection sees to that.
 */
namespace Tests.Ui;

using System.Numerics;
using Engine;
using GameUI;

/// <summary>The recycling list: rows of 100 in a window of 550 show what a plain list would, with a handful of entries.</summary>
[Collection("client")]
public sealed class ListTests : IDisposable
{
    private readonly GameHost game = new();
    private readonly LoopListContent list;
    /// <summary>
    /// Counts the rows created since the constructor ran. It is static because the rows are made
    /// from templates and know nothing of the test that uses them.
    /// </summary>
    private static int made;

    /// <summary>What a row answers to being bound, refreshed or told that the list is full.</summary>
    private static Action<string>? answer;

    public sealed class ShownRow : BaseLoopListItem
    {
        public object? shown;

        protected override void OnCreated()
        {
            made++;
            base.OnCreated();
        }

        public override void OnSetItemData(int index, object data)
        {
            base.OnSetItemData(index, data);
            // Stored before the answer is called, because the answer may refill the list and bind
            // this same row again; storing afterwards would put the old item back.
            shown = data;
            answer?.Invoke("bound");
        }

        public override void RefreshData() => answer?.Invoke("refreshed");
        public override void OnStopedList() => answer?.Invoke("full");
    }

    private sealed class RowFiles : AssetSource
    {
        /// <summary>
        /// Both kinds of row are of the same class and size, so the tag is what tells them apart.
        /// </summary>
        public override byte[]? Read(string file) => file == "UI/Item/TaskListItem.xml" ? "<Tests.Ui.ListTests.ShownRow size=\"300 90\"/>"u8.ToArray()
            : file == "UI/Item/MailListItem.xml" ? "<Tests.Ui.ListTests.ShownRow size=\"300 90\" tag=\"mail\"/>"u8.ToArray()
            : file == "UI/Item/SectionItem.xml" ? "<Node size=\"300 60\"/>"u8.ToArray() : null;

        public override IEnumerable<string> Files => [];
    }

    public ListTests()
    {
        // The templates and the row type have to be known before a fill can create rows from them.
        Resources.AddSource(new RowFiles());
        ComponentTypes.Register(typeof(ShownRow).Assembly);
        made = 0;
        answer = null;
        var window = new SceneObject("window");
        window.AddRect().SizeOffset = new Vector2(600, 550);
        window.Add<ScrollView>().overscroll = Overscroll.Clamped;
        var content = new SceneObject("content", window);
        content.AddRect();
        list = content.Add<LoopListContent>();
        list.item = ListItemName.TaskListItem;
        World.Enter(window);
    }

    public void Dispose() => game.Dispose();

    private static List<object> Rows(int count) => [.. Enumerable.Range(0, count).Select(i => (object)i)];

    /// <summary>The rows whose entries lie in the window, in order, checked against where they stand.</summary>
    private int[] Seen()
    {
        var seen = new SortedDictionary<float, int>();
        foreach (ShownRow row in list.GetItemList())
        {
            Assert.Equal(row.itemIndex, row.shown);
            // Distance of the row's upper edge from the top of the window. Positions run downwards
            // as negative Y, so row 10 at -1000 with a BarValue of 1000 gives 0.
            float top = -row.Host.LocalPosition.Y - list.BarValue;
            // A row that ends exactly at the window's top edge does not count as seen. The small
            // share of X sorts the cells of one line from left to right, and Add throws if two
            // entries stand on the same spot.
            if (top > -100 && top < 550) seen.Add(top + row.Host.LocalPosition.X / 1000, row.itemIndex);
        }
        return [.. seen.Values];
    }

    [Fact]
    public void Shows_any_place_of_a_long_list_with_ten_entries()
    {
        int done = 0;
        list.setData(Rows(1000), false, () => done++);
        // With false as the second argument the fill is finished when setData returns: the
        // callback has run before any frame has passed.
        Assert.Equal((1, 10, 100_000f), (done, made, list.Host.Rect!.Height));

        // At 99,450, the furthest place, row 994 is half cut off at the top and row 999 ends at
        // the lower edge, which again makes six rows.
        foreach (var (place, first) in new[] { (0f, 0), (1000f, 10), (45_000f, 450), (99_450f, 994), (0f, 0) })
        {
            list.BarValue = place;
            World.Tick(0.016f);
            Assert.Equal(Enumerable.Range(first, 6), Seen());
        }
        list.Index = 995;
        World.Tick(0.016f);
        // Row 995 starts at 99,500, but the list ends at 100,000 and the window takes 550, so the
        // place is held at 99,450.
        Assert.Equal(99_450, list.BarValue);
        Assert.Equal(10, made);
        Assert.Equal(995, ((ShownRow)list.GetItem(995)!).shown);
        Assert.Null(list.GetItem(3));
    }

    [Fact]
    public void Fills_a_grid_and_takes_the_entries_of_the_last_fill()
    {
        list.rowCount = 4;
        list.setData(Rows(10), false);
        Assert.Equal(Enumerable.Range(0, 10), Seen());
        list.setData(Rows(3), false);
        Assert.Equal([0, 1, 2], Seen());
        list.setData([]);
        Assert.Empty(list.GetItemList());
        // The fills with 3 and with 0 items created nothing; the ten rows of the first fill were
        // enough.
        Assert.Equal(10, made);
    }

    [Fact]
    public void Comes_up_one_by_one_and_goes_on_after_it_was_hidden()
    {
        int done = 0;
        list.setData(Rows(8), () => done++);
        game.Play(0.1f);
        // Without the false the rows come up over several frames, so after a tenth of a second
        // some are there but not all eight.
        Assert.InRange(list.GetItemList().Length, 1, 7);
        list.Host.Active = false;
        game.Play(1);
        list.Host.Active = true;
        game.Play(0.5f);
        Assert.Equal((1, 8), (done, list.GetItemList().Length));

        // A new list ends the fill of the old one.
        list.setData(Rows(8), () => done = 100);
        list.setData(Rows(2), () => done++);
        game.Play(1);
        // The count goes from 1 to 2, so the callback of the replaced fill, which would have set
        // it to 100, never ran.
        Assert.Equal((2, 2), (done, list.GetItemList().Length));
    }

    [Fact]
    public void Goes_quietly_when_its_page_was_never_looked_at()
    {
        var page = list.Host.Parent!;
        // The page is hidden before its first frame and the list is never filled, so it is
        // destroyed without having shown anything.
        page.Active = false;
        World.Tick(0.016f);
        page.Destroy();
        World.Tick(0.016f);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Makes_room_for_headings_between_the_rows()
    {
        list.splitLines = [new() { pos = new(0, -250, 0), obj = "SectionItem", height = 80 }, new() { obj = "SectionItem", isShow = false, height = 500 }];
        list.setData(Rows(100), false);
        game.Play(0.1f);
        // 100 rows of 100 and the heading of 80 make 10,080; the heading with isShow false adds
        // nothing of its 500.
        Assert.Equal(10_080, list.Host.Rect!.Height);
        // The heading stands at 250. Row 2 starts at 200 and stays, row 3 would start at 300 and
        // moves to 380.
        Assert.Equal([0f, -100, -200, -380, -480], list.GetItemList().Where(e => e.itemIndex < 5).Select(e => e.Host.LocalPosition.Y));
        list.BarValue = 5080;
        World.Tick(0.016f);
        Assert.Equal([50, 51, 52, 53, 54, 55], Seen());
    }

    [Fact]
    public void Shows_what_a_plain_list_of_any_shape_would()
    {
        // The fixed seed gives the same shapes in each run, so a failure can be repeated. One list
        // serves for all of them and has to take every change of direction, columns and cell size.
        var random = new Random(5);
        for (int shape = 0; shape < 60; shape++)
        {
            bool isUpright = shape % 2 == 0;
            int columns = random.Next(1, 5), count = random.Next(1, 150);
            float pitch = random.Next(40, 200), room = random.Next(200, 900);
            // None to three headings, placed at multiples of half a row from 700, 1400 and 2100,
            // so that they fall on the edge of a row as well as in the middle of one.
            var headings = Enumerable.Range(1, random.Next(4)).Select(i => (at: i * 700 + random.Next(9) * pitch / 2, size: random.Next(20, 500))).ToArray();
            list.Host.Parent!.Rect!.SizeOffset = isUpright ? new(600, room) : new(room, 600);
            list.listDirection = (LoopListContent.ListDirection)(isUpright ? 1 : 0);
            list.rowCount = columns;
            (list.cellHeight, list.cellWidth) = isUpright ? (pitch, 60f) : (60f, pitch);
            list.splitLines = [.. headings.Select(h =>
                new LoopListContent.SplitLine { obj = "SectionItem", pos = isUpright ? new(0, -h.at, 0) : new(h.at, 0, 0), height = h.size, width = h.size })];
            list.setData(Rows(count), false);
            game.Play(0.1f);

            // The furthest scroll place: the number of lines rounded up, times the pitch, plus the
            // headings, less the window. 10 items in 4 columns make 13 / 4 = 3 lines. A list
            // shorter than its window gives 0.
            float way = MathF.Max(0, (count + columns - 1) / columns * pitch + headings.Sum(h => h.size) - room);
            foreach (float place in new[] { 0, way, way * random.NextSingle(), way * random.NextSingle(), 0 })
            {
                // A list that runs sideways counts its place in negative numbers.
                list.BarValue = isUpright ? place : -place;
                World.Tick(0.016f);
                var shown = list.GetItemList().ToDictionary(e => e.itemIndex, e => isUpright ? -e.Host.LocalPosition.Y : e.Host.LocalPosition.X);
                for (int i = 0; i < count; i++)
                {
                    // Each heading is compared with the position already moved by those before it.
                    // With a pitch of 100 and headings of 200 at 700 and 100 at 1400, row 12 goes
                    // from 1200 to 1400 and then to 1500.
                    float at = headings.Aggregate(i / columns * pitch, (p, h) => p >= h.at ? p + h.size : p);
                    // Rows that reach less than 1 into the window are left out, since rounding
                    // could decide either way. A row that should be seen but is missing makes the
                    // lookup throw.
                    if (at + pitch > place + 1 && at < place + room - 1) Assert.Equal(at, shown[i], 0.5f);
                }
            }
        }
    }

    [Fact]
    public void Shows_each_heading_once_when_hidden_while_it_fills()
    {
        list.splitLines = [new() { pos = new(0, -250, 0), obj = "SectionItem", height = 60 }];
        list.setData(Rows(8));
        game.Play(0.15f);
        // Hidden and shown again in the middle of the fill, which must go on without creating the
        // heading a second time.
        list.Host.Active = false;
        list.Host.Active = true;
        game.Play(1);
        Assert.Single(list.Host.Children, o => o.Name == "SectionItem");
        Assert.Equal(8, list.GetItemList().Length);
    }

    [Fact]
    public void Stays_empty_when_it_was_cleared_while_it_filled()
    {
        list.setData(Rows(8), () => Assert.Fail("The fill was given up."));
        game.Play(0.1f);
        list.ClearData();
        // Becoming active again resumes a fill that was interrupted, but one given up by ClearData
        // must stay given up.
        list.Host.Active = false;
        list.Host.Active = true;
        game.Play(1);
        Assert.Empty(list.GetItemList());
    }

    [Theory]
    [InlineData("bound")]
    [InlineData("refreshed")]
    [InlineData("full")]
    [InlineData("done")]
    public void Can_be_refilled_by_its_own_callbacks(string when)
    {
        int done = 0;
        List<string> since = [];
        void Refill(string what)
        {
            if (what != when) return;
            // Set before the refill. Otherwise the new rows would call Refill again when bound,
            // and the refills would never end.
            answer = since.Add;
            list.setData(Rows(3), true, () => done++);
        }
        answer = Refill;
        list.setData(Rows(20), false, () => Refill("done"));
        list.RefreshItemData();
        game.Play(1);
        Assert.Equal((1, 3), (done, list.GetItemList().Length));
        Assert.Equal([0, 1, 2], Seen());
        list.RefreshItemData();
        // Three calls of each kind belong to the three new rows alone: whatever was still under
        // way for the 20 old ones must stop as soon as the callback has refilled the list.
        Assert.Equal(["bound", "bound", "bound", "full", "full", "full", "refreshed", "refreshed", "refreshed"], since);

        list.setData(Rows(8));
        list.ClearData();
        game.Play(1);
        Assert.Empty(list.GetItemList());
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Starts_at_the_top_although_the_last_rows_were_flung()
    {
        list.setData(Rows(100), false);
        // The list is still gliding when the second fill comes; if the speed outlived it, the
        // place would have moved away from 0 half a second later.
        list.Host.Parent!.Get<ScrollView>()!.Velocity = new(0, 3000);
        game.Play(0.1f);
        list.setData(Rows(100), false);
        game.Play(0.5f);
        Assert.Equal(0, list.BarValue);
    }

    [Fact]
    public void Keeps_entries_of_different_kinds_apart()
    {
        list.setData(Rows(3), false);
        list.item = ListItemName.MailListItem;
        list.setData(Rows(3), false);
        // Rows kept from the first fill have no such tag, so finding one here would mean that it
        // was reused for the wrong template.
        Assert.All(list.GetItemList(), entry => Assert.Equal("mail", entry.Host.Tag));
    }
}
