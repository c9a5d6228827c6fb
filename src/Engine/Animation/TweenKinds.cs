namespace Engine;

using System.Numerics;

/// <summary>Moves the object: its local position, or its place in the world.</summary>
public class TweenPosition : Tween
{
    public Vector3 from, to;
    public bool world;

    public Vector3 value
    {
        get => world ? Host.Position : Host.LocalPosition;
        set { if (world) Host.Position = value; else Host.LocalPosition = value; }
    }

    protected override void OnUpdate(float factor, bool isFinished) => value = Smoothing.Between(from, to, factor);
    public override void SetStartToCurrentValue() => from = value;
    public override void SetEndToCurrentValue() => to = value;
}

public class TweenScale : Tween
{
    public Vector3 from = Vector3.One, to = Vector3.One;

    public Vector3 value { get => Host.LocalScale; set => Host.LocalScale = value; }

    protected override void OnUpdate(float factor, bool isFinished) => value = Smoothing.Between(from, to, factor);
    public override void SetStartToCurrentValue() => from = value;
    public override void SetEndToCurrentValue() => to = value;
}

/// <summary>Turns the object by its local angles in degrees, so a way of 360 is a whole turn.</summary>
public class TweenRotation : Tween
{
    public Vector3 from, to;

    public Vector3 value { get => Host.LocalAngles; set => Host.LocalAngles = value; }

    protected override void OnUpdate(float factor, bool isFinished) => value = Smoothing.Between(from, to, factor);
    public override void SetStartToCurrentValue() => from = value;
    public override void SetEndToCurrentValue() => to = value;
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
public class TweenWidth : Tween
{
    public float from = 100, to = 100;

    public float value { get => Host.Rect!.Width; set => Host.Rect!.Width = value; }

    protected override void OnUpdate(float factor, bool isFinished) => value = Smoothing.Between(from, to, factor);
    public override void SetStartToCurrentValue() => from = value;
    public override void SetEndToCurrentValue() => to = value;
}

[UiElement]
public class TweenHeight : Tween
{
    public float from = 100, to = 100;

    public float value { get => Host.Rect!.Height; set => Host.Rect!.Height = value; }

    protected override void OnUpdate(float factor, bool isFinished) => value = Smoothing.Between(from, to, factor);
    public override void SetStartToCurrentValue() => from = value;
    public override void SetEndToCurrentValue() => to = value;
}
