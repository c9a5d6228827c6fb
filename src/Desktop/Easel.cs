/*
 * Registers the component types, sets up an orthographic camera for the "ui" layer and a canvas,
 * then enters a copy of the template at the given path into the world; GameProgram also shows its
 * refusal this way.
 */
namespace Desktop;

using System.Numerics;
using Engine;

/// <summary>Shows a single template without the game around it: a kit part, a screen still being drawn, a scene.</summary>
internal static class Easel
{
    public static void Show(string path)
    {
        ComponentTypes.Register(typeof(Component).Assembly);
        ComponentTypes.Register(typeof(GameClient.Startup).Assembly);
        var eye = new SceneObject("InterfaceCamera") { Tag = "UICamera", LocalPosition = new Vector3(0, 0, -10) };
        var camera = eye.Add<Camera>();
        camera.orthographic = true;
        camera.depth = 100;
        camera.clear = CameraClear.DepthOnly;
        camera.cullingMask = LayerNames.Mask("ui");
        World.Enter(eye);
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        World.Enter(canvas);
        if (Resources.Load<SceneObject>(path) is not { } template) throw new FileNotFoundException($"There is no template {path}");
        // A template with a Rect goes below the canvas, any other enters without it.
        World.Enter(Templates.Copy(template), template.Rect is null ? null : canvas);
    }
}
