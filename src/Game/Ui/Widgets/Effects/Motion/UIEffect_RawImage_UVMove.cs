using System.Numerics;
using Engine;

/// <summary>Lets a picture flow through its element.</summary>
[UiElement]
public class UIEffect_RawImage_UVMove : Component
{
    [Own] public RawImage? texture;

    /// <summary>Rounds a second.</summary>
    public float speed = 1;

    /// <summary>The part of the picture that is seen at the start and at the end of a round.</summary>
    public Vector4 from = Vector4.One, to = new(-1, -1, 1, 1);

    [State] private float _time;

    protected override void OnFrame()
    {
        if (!texture.Exists()) return;
        _time += Clock.RealDelta * speed;
        _time -= MathF.Floor(_time);
        texture.Area = Vector4.Lerp(from, to, _time);
    }
}
