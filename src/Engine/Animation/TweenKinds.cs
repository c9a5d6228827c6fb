namespace Engine;

using System.Numerics;

/// <summary>Leads a value from <see cref="from"/> to <see cref="to"/>, which both start as the usual one.</summary>
public abstract class Tween<T>(T usual, Func<T, T, float, T> mix) : Tween
{
    public T from = usual, to = usual;

    public abstract T value { get; set; }

    protected override void OnUpdate(float factor, bool isFinished) => value = mix(from, to, factor);
    public override void SetStartToCurrentValue() => from = value;
    public override void SetEndToCurrentValue() => to = value;
}

/// <summary>Moves the object: its local position, or its place in the world.</summary>
public class TweenPosition() : Tween<Vector3>(Vector3.Zero, Smoothing.Between)
{
    public bool world;

    public override Vector3 value
    {
        get => world ? Host.Position : Host.LocalPosition;
        set { if (world) Host.Position = value; else Host.LocalPosition = value; }
    }
}

public class TweenScale() : Tween<Vector3>(Vector3.One, Smoothing.Between)
{
    public override Vector3 value { get => Host.LocalScale; set => Host.LocalScale = value; }
}

/// <summary>Turns the object by its local angles in degrees, so a way of 360 is a whole turn.</summary>
public class TweenRotation() : Tween<Vector3>(Vector3.Zero, Smoothing.Between)
{
    public override Vector3 value { get => Host.LocalAngles; set => Host.LocalAngles = value; }
}

/// <summary>Flies from the place of one object to that of another, wherever they are by then.</summary>
public class TweenTransform : Tween
{
    public SceneObject? from, to;

    protected override void OnUpdate(float factor, bool isFinished)
    {
        if (from.Exists() && to.Exists()) Host.Position = Smoothing.Between(from.Position, to.Position, factor);
    }
}

[UiElement]
public class TweenWidth() : Tween<float>(100, Smoothing.Between)
{
    public override float value { get => Host.Rect!.Width; set => Host.Rect!.Width = value; }
}

[UiElement]
public class TweenHeight() : Tween<float>(100, Smoothing.Between)
{
    public override float value { get => Host.Rect!.Height; set => Host.Rect!.Height = value; }
}
