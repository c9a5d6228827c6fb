namespace Engine;

using System.Numerics;

/// <summary>Makes a picture just as large as its place needs, undistorted, whatever the window's shape. What is too much is cut off.</summary>
[UiElement]
public sealed class Cover : Component
{
    protected internal override void OnEnabled()
    {
        Fit();
        Screen.Resized += Fit;
    }

    protected internal override void OnDisabled() => Screen.Resized -= Fit;

    void Fit()
    {
        if (Host.Get<Image>()?.Sprite is not { } sprite || Host.Parent?.Rect is not { } place) return;
        var share = place.Size / sprite.Size;
        Host.Rect!.Size = sprite.Size * MathF.Max(share.X, share.Y);
    }
}
