/*
 * Gives tests of the interface a screen, a camera and a canvas, with helpers to build elements and
 * to move a pointer. Box and Template put live elements under a parent or the canvas. Press, Move
 * and Release feed the pointer and run a frame for each step, and take places in pixels from the
 * upper left corner, as Box does.
 */
namespace Tests;

using System.Numerics;
using Engine;

/// <summary>A screen of 1080 × 1920 with one canvas, so that a design pixel is a pixel, and a finger.</summary>
public abstract class UiTest : EngineTest
{
    protected readonly Camera camera;
    protected readonly SceneObject canvas;

    protected UiTest()
    {
        Screen.SetSize(1080, 1920);
        var eye = Enter("eye", new(0, 0, -10));
        eye.Tag = "UICamera";
        camera = eye.Add<Camera>();
        camera.orthographic = true;
        canvas = Enter("canvas");
        canvas.Add<Canvas>();
    }

    /// <summary>A live element. Its place counts from the upper left corner of the parent.</summary>
    protected static SceneObject Box(SceneObject parent, float x, float y, float width, float height, string name = "box")
    {
        var o = new SceneObject(name);
        var rect = o.AddRect();
        // Anchors and pivot sit in the upper left corner and Y grows upwards, so a box 100 below
        // the top gets -100.
        rect.AnchorMin = rect.AnchorMax = rect.Pivot = new(0, 1);
        rect.AnchoredPosition = new(x, -y);
        rect.SizeOffset = new(width, height);
        rect.IgnoresLayout = true;
        return World.Enter(o, parent);
    }

    /// <summary>
    /// Takes the same way as a file of the game, through the loader, with a source that knows only
    /// this text. A result that is no SceneObject throws.
    /// </summary>
    protected SceneObject Template(string xml) =>
        Templates.CopyInto(Resources.LoadFrom(new OneFile("UI/Test.xml", xml), "UI/Test", typeof(SceneObject)) as SceneObject
            ?? throw new FormatException("the template cannot be read"), canvas);

    protected sealed class OneFile(string name, string text) : AssetSource
    {
        public override byte[]? Read(string path) => path == name ? System.Text.Encoding.UTF8.GetBytes(text) : null;
        public override IEnumerable<string> Files => [name];
    }

    /// <summary>
    /// Turns Y round, as the pointer counts from the bottom: (200, 40) becomes (200, 1880). The
    /// 1920 must match the height set in the constructor.
    /// </summary>
    private static Vector2 Pixel(float x, float y) => new(x, 1920 - y);

    protected static void Press(float x, float y)
    {
        Input.FeedPointer(Pixel(x, y), true);
        World.Tick(1 / 60f);
    }

    /// <summary>
    /// Drags with the pointer held down, in equal steps from where it is now; the last step lands
    /// exactly on the target.
    /// </summary>
    protected static void Move(float x, float y, int frames = 8)
    {
        var (from, to) = (Input.Pointer, Pixel(x, y));
        for (int i = 1; i <= frames; i++)
        {
            Input.FeedPointer(Vector2.Lerp(from, to, i / (float)frames), true);
            World.Tick(1 / 60f);
        }
    }

    protected static void Release()
    {
        Input.FeedPointer(Input.Pointer, false);
        World.Tick(1 / 60f);
    }

    protected static void Tap(float x, float y)
    {
        Press(x, y);
        Release();
    }
}
