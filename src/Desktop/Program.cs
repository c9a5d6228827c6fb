using System.Numerics;
using Desktop;
using Engine;

Options options;
try
{
    options = Options.Parse(args);
}
catch (FormatException e)
{
    Console.Error.WriteLine(e.Message);
    return 2;
}

Resources.AddSource(new AssetFolder(Path.Combine(ShippedContent.Folder, "Resources")));
WorldArt.Shipped = new WorldArt(Path.Combine(ShippedContent.Folder, "world"));
var (width, height) = options.Size ?? (options.IsTv ? (1280, 720) : (540, 960));
using var window = new GameWindow("云起山河", width, height);

var eye = new SceneObject("InterfaceCamera") { Tag = "UICamera", LocalPosition = new Vector3(0, 0, -10) };
var camera = eye.Add<Camera>();
(camera.orthographic, camera.depth, camera.clear, camera.cullingMask) = (true, 100, CameraClear.DepthOnly, LayerNames.Mask("ui"));
World.Enter(eye);
var canvas = new SceneObject("Canvas");
canvas.Add<Canvas>();
World.Enter(canvas);
if (options.Screen is { } path)
{
    if (Resources.Load<SceneObject>(path) is { } template) World.Enter(Templates.Copy(template), template.Rect is null ? null : canvas);
    else Log.Error($"There is no template {path}");
}

int frames = 0;
while (!GameWindow.IsClosing && !World.IsQuitting)
{
    window.Listen();
    World.Tick(1f / 60);
    if (options.Shot is { } shot && ++frames == 60)
    {
        window.Save(shot);
        break;
    }
    window.Draw();
}
return 0;
