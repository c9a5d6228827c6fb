using System.Numerics;
using Engine;
using GameUI;

/// <summary>Lets a camera draw into a frame of the interface, so that a model keeps its size against the frame.</summary>
public class CharacterCamera : Component
{
    public Camera? sourceCamera;

    /// <summary>Marks at two corners of the frame.</summary>
    public SceneObject? topLeft, bottomRight;

    /// <summary>Half the height that is seen when the frame is as high as the screen.</summary>
    public float fullSize = 1;

    protected override void OnEnabled() => SetCamera();

    public void SetCamera()
    {
        if (!sourceCamera.Exists() || !topLeft.Exists() || !bottomRight.Exists() || MainUICamera.instance?.UICamera is not { } eye) return;
        Vector3 upper = eye.WorldToScreen(topLeft.Position), lower = eye.WorldToScreen(bottomRight.Position);
        var (width, height) = (Screen.Width, Screen.Height);
        sourceCamera.viewport = new(upper.X / width, lower.Y / height, (lower.X - upper.X) / width, (upper.Y - lower.Y) / height);
        sourceCamera.orthographicSize = fullSize * sourceCamera.viewport.W;
    }
}
