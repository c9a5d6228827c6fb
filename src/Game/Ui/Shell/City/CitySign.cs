namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>Keeps a sign of the city as large on the screen as it was drawn, however far away its building stands.</summary>
public class CitySign : Component
{
    public Image sign;
    [State] private Canvas? canvas;

    protected override void OnStarted()
    {
        canvas = this.GetBelow<Canvas>();
        Fit();
        Screen.Resized += Fit;
    }

    protected override void OnDestroyed() => Screen.Resized -= Fit;

    /// <summary>Whether a ray from the city's camera passes through its board.</summary>
    public bool IsHitBy(Ray ray)
    {
        if (!sign.Host.ActiveInTree) return false;
        float distance = Vector3.Dot(Host.Position - ray.Origin, Host.Forward) / Vector3.Dot(ray.Direction, Host.Forward);
        var aside = (ray.Origin + ray.Direction * distance - Host.Position) / Host.Scale.X;
        var board = sign.Host.Rect!;
        return MathF.Abs(Vector3.Dot(aside, Host.Right)) <= board.Width / 2 && MathF.Abs(Vector3.Dot(aside, Host.Up)) <= board.Height / 2;
    }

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
