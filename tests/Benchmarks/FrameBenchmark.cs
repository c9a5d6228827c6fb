/*
 * Times a frame of one built scene as the window's painter draws it against the same frame drawn
 * by BareFrame, then prints the ratio and the bytes that the painter allocates. Build fills the
 * World and leaves camera, scenery and figures in the fields, so it has to run before BareFrame is
 * made from them. Both sides show the window after drawing, so that cost is in both times. The
 * World is static, and Run empties it at the end.
 */
namespace Benchmarks;

using System.Numerics;
using Desktop;
using Engine;
using Image = Engine.Image;

/// <summary>A fight of 13 figures on the road under 300 pictures, drawn by the renderer and by bare calls that know what comes.</summary>
internal unsafe class FrameBenchmark : IBenchmark
{
    private const int Width = 540, Height = 960, Pictures = 300;

    private static readonly string[] Names =
        ["spear", "drum", "maiden", "archer", "healer", "raider", "guard", "raider", "bomber", "shaman", "guard", "raider", "bomber"];

    private readonly List<FigureRenderer> figures = [];
    private Camera eye = null!;
    private SceneryRenderer scenery = null!;

    public void Run()
    {
        Resources.AddSource(new AssetFolder(Path.Combine(ShippedContent.Folder, "Resources")));
        WorldArt.Shipped = new WorldArt(Path.Combine(ShippedContent.Folder, "world"));
        using var window = new GameWindow("", Width, Height, isForPictures: false);
        Build();
        var painter = window.Painter;
        var bare = new BareFrame(eye, scenery, figures, Pictures);
        // Run ticks once here and not between the frames, so both sides draw a scene that stands
        // still.
        World.Tick(0.01f);
        var ratio = Measure.Ratio(
            () =>
            {
                painter.PaintWhole();
                window.Show();
            },
            () =>
            {
                bare.Draw();
                window.Show();
            });
        // Ratio has already painted 65 times, so what the first frames allocate isn't counted. The
        // division below is between whole numbers: 250 bytes in 100 frames print as 2.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < 100; i++) painter.PaintWhole();
        Console.WriteLine($"frame: drawing takes {ratio:0.00} of the time of bare calls; "
            + $"{(GC.GetAllocatedBytesForCurrentThread() - before) / 100} bytes allocated a frame");
        World.Reset();
    }

    private void Build()
    {
        eye = World.Enter(new SceneObject("Camera") { Tag = "MainCamera", LocalPosition = new(0, 12.8f, -7.8f), LocalAngles = new(52, 0, 0) }).Add<Camera>();
        var place = new SceneObject("Scenery");
        scenery = place.Add<SceneryRenderer>();
        scenery.scenery = "bamboo";
        World.Enter(place);
        for (int i = 0; i < Names.Length; i++)
        {
            // Four to a row, from x -2.25 to 2.25. The whole-number i / 4 sets the row, so the
            // last figure, 12, stands alone at x -2.25, z 4.6.
            var o = new SceneObject(Names[i]) { LocalPosition = new((i % 4 - 1.5f) * 1.5f, 0, i / 4 * 2.2f - 2) };
            var figure = o.Add<FigureRenderer>();
            figure.figure = Names[i];
            figures.Add(figure);
            World.Enter(o);
        }
        var ui = World.Enter(new SceneObject("InterfaceCamera") { Tag = "UICamera", LocalPosition = new(0, 0, -10) }).Add<Camera>();
        ui.orthographic = true;
        ui.depth = 100;
        ui.clear = CameraClear.DepthOnly;
        ui.cullingMask = 0;
        var canvas = World.Enter(new SceneObject("Canvas"));
        canvas.Add<Canvas>();
        for (int i = 0; i < Pictures; i++)
        {
            var o = new SceneObject("Picture", canvas);
            var rect = o.AddRect();
            // Place and size come from BareFrame, so that the two ways of drawing can't drift
            // apart.
            rect.AnchoredPosition = BareFrame.PlaceOf(i);
            rect.SizeOffset = new(BareFrame.PictureSize);
            o.Add<Image>().Sprite = Sprites.Find("btn-round-jade");
        }
    }
}
