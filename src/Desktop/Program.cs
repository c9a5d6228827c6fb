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
var (width, height) = options.Size ?? (options.IsTv ? (1280, 720) : (540, 960));
using var window = new GameWindow("云起山河", width, height);

var eye = new SceneObject("InterfaceCamera") { Tag = "UICamera", LocalPosition = new Vector3(0, 0, -10) };
eye.Add<Camera>().orthographic = true;
World.Enter(eye);
var canvas = new SceneObject("Canvas");
canvas.Add<Canvas>();
World.Enter(canvas);
if (options.Screen is { } path)
{
    if (Resources.Load<SceneObject>(path) is { } template) Templates.CopyInto(template, canvas);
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
