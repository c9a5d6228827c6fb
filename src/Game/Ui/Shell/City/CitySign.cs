namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>Keeps a sign of the city as large on the screen as it was drawn, however far away its building stands.</summary>
public class CitySign : Component
{
    [State] private Canvas? canvas;

    protected override void OnStarted()
    {
        canvas = this.GetBelow<Canvas>();
        Fit();
        Screen.Resized += Fit;
    }

    protected override void OnDestroyed() => Screen.Resized -= Fit;

    private void Fit()
    {
        if (canvas?.Camera is not { } camera || MainUICamera.instance is not { } main) return;
        float depth = Vector3.Dot(Host.Position - camera.Host.Position, camera.Host.Forward);
        float visible = 2 * depth * MathF.Tan(camera.fieldOfView * MathF.PI / 360);
        float above = Host.Parent?.Scale.X ?? 1;
        Host.LocalScale = new Vector3(visible / main.UIHeight / above);
        Host.Rotation = camera.Host.Rotation;
    }
}
