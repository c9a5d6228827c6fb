namespace GameUI;

using Engine;

/// <summary>A layer of the city and how far it moves when the city is scrolled.</summary>
[Record]
public class ParallaxLayerDef
{
    public ParallaxLayer Layer;
    public float Speed = 1;
}

/// <summary>One layer of the city; a faster one seems nearer.</summary>
public class ParallaxLayer : Component
{
    /// <summary>Linked by the city when it is created.</summary>
    [State] public ParallaxLayerDef? Def { get; set; }

    public void SetPosition(float left, float right, float position, float speed) =>
        Host.LocalPosition = Host.LocalPosition with { X = -(left + (right - left) * position) * speed };
}
