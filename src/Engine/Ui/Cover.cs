namespace Engine;

using System.Numerics;

/// <summary>Makes a picture just as large as its place needs, undistorted, whatever the window's shape. What is too much is cut off.</summary>
[UiElement]
public sealed class Cover : Component
{
    /// <summary>A picture that takes its place where there is more width than height.</summary>
    public string wide = "";
    [State] private Sprite? upright;

    protected internal override void OnEnabled()
    {
        Fit();
        Screen.Resized += Fit;
    }

    protected internal override void OnDisabled() => Screen.Resized -= Fit;

    private void Fit()
    {
        if (Host.Get<Image>() is not { Sprite: { } sprite } image || Host.Parent?.Rect is not { } place) return;
        if (wide.Length > 0)
        {
            upright ??= sprite;
            image.Sprite = sprite = (place.Size.X > place.Size.Y ? Resources.Load<Sprite>(wide) : null) ?? upright;
        }
        var share = place.Size / sprite.Size;
        Host.Rect!.Size = sprite.Size * MathF.Max(share.X, share.Y);
    }
}
