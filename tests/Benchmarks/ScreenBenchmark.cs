/*
 * Measures how long a dialog takes to open and be drawn when its template is new, and how many
 * frames a kept one needs to come back. PageFiles answers each page name with the same XML, so
 * only the name is new and the work stays equal. Run adds the sources and registers the page's
 * assembly before Startup.Run and the first Open. Draw then ticks, paints into the shared list and
 * reports its vertices.
 */
namespace Benchmarks;

using System.Text;
using System.Xml.Linq;
using Desktop;
using Engine;
using GameClient;
using GameUI;

/// <summary>Opens dialogs of a hundred elements, each from a template of its own that nobody has read yet, and one again that is kept.</summary>
internal class ScreenBenchmark : IBenchmark
{
    /// <summary>
    /// Kept is negative so that it never meets a counted page, and Describe and Open tell it by
    /// that.
    /// </summary>
    private const int Pages = 60, Kept = -1;

    private readonly UiDrawList picture = new();

    public void Run()
    {
        // A temporary data folder keeps the run away from a player's own data; it is deleted last.
        var folder = Storage.DataFolder = Directory.CreateTempSubdirectory("screens-").FullName;
        Log.Written += (_, _) => { };
        Resources.AddSource(new AssetFolder(Path.Combine(ShippedContent.Folder, "Resources")));
        Resources.AddSource(new PageFiles());
        UResources.AddStreamingSource(new AssetFolder(Path.Combine(ShippedContent.Folder, "StreamingAssets")));
        ComponentTypes.Register(typeof(BenchmarkPage).Assembly);
        Startup.Run();
        World.Tick(0.016f);

        int page = 0;
        var text = PageFiles.Text;
        var times = new List<double>();
        // Ratio adds five turns of warm-up, so 55 turns open pages 0 to 59, each once. The list of
        // times holds all 60, the warm-up included.
        var ratio = Measure.Ratio(() => times.Add(Measure.Time(() => Open(page++))), () => XDocument.Parse(text), Pages - 5);
        times.Sort();
        Console.WriteLine($"screen: a new dialog of {BenchmarkPage.Elements} elements stands after {times[times.Count / 2]:0.0} ms, "
            + $"{ratio:0.0} times what its XML alone takes to read");

        Open(Kept);
        UI.Dialog.GetBaseUI<BenchmarkPage>(UIType.Dialog_HeroChose)!.HideUI();
        int frames = 0;
        UI.Dialog.ShowUI<BenchmarkPage>(BenchmarkPage.Describe(Kept));
        // It counts as standing once 600 vertices are drawn, six an element. After 100 frames the
        // loop gives up and 100 is printed.
        do frames++;
        while (Draw() < BenchmarkPage.Elements * 6 && frames < 100);
        Console.WriteLine($"screen: one that is kept stands after {frames} frame{(frames == 1 ? "" : "s")}");
        World.Reset();
        Directory.Delete(folder, recursive: true);
    }

    private void Open(int page)
    {
        UI.Dialog.ShowUI<BenchmarkPage>(BenchmarkPage.Describe(page));
        Draw();
        // The kept page stays open here, as Run hides it itself.
        if (page != Kept) UI.Dialog.CloseUI();
    }

    private int Draw()
    {
        World.Tick(0.016f);
        UiPainter.Paint(MainUICamera.instance!.UICamera!, picture);
        return picture.Vertices.Length;
    }
}

public class BenchmarkPage : DialogUI
{
    public const int Elements = 100;

    public static BaseUIInfo Describe(int page) => new(UIType.Dialog_HeroChose, ["UI/Benchmark/Page" + page]) { IsNotCloseClear = page < 0 };
}

/// <summary>The same page under as many names as anybody asks for: fifty framed pictures with a line of text each.</summary>
file sealed class PageFiles : AssetSource
{
    public static string Text { get; } = Write();

    /// <summary>
    /// Fifty pictures with a text in each make the 100 elements, five to a row: picture 7 lies at
    /// 420, 210.
    /// </summary>
    private static string Write()
    {
        var text = new StringBuilder("<Benchmarks.BenchmarkPage>");
        for (int i = 0; i < BenchmarkPage.Elements / 2; i++)
            text.Append($"""<Image sprite="btn-round-jade" size="180 150" at="{20 + i % 5 * 200} {40 + i / 5 * 170}"><Text text="第{i}号英雄" style="body-dark"/></Image>""");
        return text.Append("</Benchmarks.BenchmarkPage>").ToString();
    }

    /// <summary>
    /// The list is empty, yet Read answers any name under its prefix, and null for others.
    /// </summary>
    public override IEnumerable<string> Files => [];
    public override byte[]? Read(string file) => file.StartsWith("UI/Benchmark/", StringComparison.Ordinal) ? Encoding.UTF8.GetBytes(Text) : null;
}
