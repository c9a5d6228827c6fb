/*
 * Measures two things in one world with a canvas and a camera: whether a list's cost grows with
 * its rows, and what an unchanging screen costs per frame in time and memory. The lists are filled
 * before they are scrolled, and are destroyed before the icons and texts are placed, so that they
 * don't count in the second figure.
 */
namespace Benchmarks;

using System.Numerics;
using Desktop;
using Engine;
using GameUI;

/// <summary>A list of 10,000 rows beside one of 100, and the cost of a screen full of icons and texts that doesn't change.</summary>
internal class WidgetBenchmark : IBenchmark
{
    private const float Frame = 1 / 60f;

    public void Run()
    {
        World.Reset();
        Resources.AddSource(new AssetFolder(Path.Combine(ShippedContent.Folder, "Resources")));
        ComponentTypes.Register(typeof(Component).Assembly);
        ComponentTypes.Register(typeof(GameClient.Startup).Assembly);
        var eye = World.Enter(new SceneObject("InterfaceCamera") { Tag = "UICamera", LocalPosition = new(0, 0, -10) }).Add<Camera>();
        eye.orthographic = true;
        eye.depth = 100;
        var canvas = World.Enter(new SceneObject("Canvas"));
        canvas.Add<Canvas>();

        LoopListContent few = List(canvas), many = List(canvas);
        List<object> short100 = Rows(100), long10000 = Rows(10_000);
        var fill = Benchmarks.Measure.Ratio(() => many.setData(long10000, false), () => few.setData(short100, false));
        var scroll = Benchmarks.Measure.Ratio(() => Scroll(many, 4000), () => Scroll(few, 4000), turns: 200);
        Console.WriteLine($"lists: 10,000 rows fill in {fill:0.00} and scroll in {scroll:0.00} of the time of 100 ({many.GetItemList().Length} entries)");
        // The parent of the list's host is the window that List made, so its scroll view goes too.
        many.Host.Parent!.DestroyNow();
        few.Host.Parent!.DestroyNow();

        for (int i = 0; i < 200; i++) Place(canvas, "UI/Item/CommonItemIcon", i);
        for (int i = 0; i < 100; i++) Place(canvas, "UI/Item/CommonTagItem", i);
        var list = new UiDrawList();
        // The first 200 frames aren't measured, so that the cost of first use stays out of the
        // figures.
        var (time, bytes) = Measure.Frame(() =>
        {
            World.Tick(Frame);
            UiPainter.Paint(eye, list);
        }, warmUp: 200, frames: 50);
        Console.WriteLine($"widgets: a frame with 200 icons and 100 texts takes {time:0.00} ms and {bytes:0} bytes");
        World.Reset();
    }

    private static List<object> Rows(int count) => [.. Enumerable.Range(0, count).Select(static i => (object)i.ToString())];

    private static LoopListContent List(SceneObject canvas)
    {
        var window = new SceneObject("window");
        window.AddRect().Size = new(900, 1400);
        window.Add<ScrollView>();
        var content = new SceneObject("content", window);
        content.AddRect();
        var list = content.Add<LoopListContent>();
        list.item = ListItemName.CommonTagItem;
        list.cellHeight = 80;
        // The window enters the world only when the list in it has its item and cell height.
        World.Enter(window, canvas);
        return list;
    }

    private static void Scroll(LoopListContent list, float step)
    {
        // Wraps around at the end, where 1400 is the window's height: 100 rows of 80 leave 6600 to
        // scroll, so 4000 is followed by 8000 % 6600 = 1400.
        list.BarValue = (list.BarValue + step) % (list.GetDataLength() * list.cellHeight - 1400);
        World.Tick(Frame);
    }

    private static void Place(SceneObject canvas, string template, int i)
    {
        var made = Templates.CopyInto(Resources.Load<SceneObject>(template)!, canvas);
        // Fills rows of 15 from one corner: number 199 is in column 4 of row 13, at (-210, 840).
        // Icons and texts both count from 0, so the texts lie over the first 100 icons.
        made.Rect!.AnchoredPosition = new Vector2(i % 15 * 70 - 490, i / 15 * 130 - 850);
        if (made.Get<CommonTagItem>() is { } tag) tag.OnSetItemData(i, "第" + i + "行");
    }
}
