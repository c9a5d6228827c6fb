using Engine;

/// <summary>Lets a material glow along a curve of seconds: all that share it pulse together.</summary>
public class PulseMatAnim : Component
{
    /// <summary>Left out, it is the material of the renderer on this object.</summary>
    public Material? mat;
    public Curve _LightPowerCurve = new();

    [State] private float t;

    protected override void OnCreated() => mat ??= this.Get<Renderer>() is { } own ? own.sharedMaterials.FirstOrDefault() ?? own.Material : null;

    protected override void OnFrame()
    {
        t += Clock.Delta;
        mat?.Set("_LightPower", _LightPowerCurve.At(t));
    }
}

/// <summary>Draws one of several looks at every show, by their weights.</summary>
public class RandomTexOnEnable : Component
{
    [Record]
    public class TexInfo
    {
        public Texture? Tex;
        public Color Color = Color.White;
        public int RandRate;
    }

    public TexInfo[] Texs = [];
    [Own] public Renderer renderer;
    public string TexNameID = "_MainTex", ColorNameID = "_Color";

    protected override void OnEnabled()
    {
        int weight = 0;
        foreach (var look in Texs) weight += look.RandRate;
        int drawn = Dice.Range(0, weight);
        foreach (var look in Texs)
        {
            drawn -= look.RandRate;
            if (drawn >= 0) continue;
            renderer.Material.Set(TexNameID, look.Tex);
            renderer.Material.Set(ColorNameID, look.Color);
            return;
        }
    }
}

/// <summary>Multiplies a value of a material by a curve after each show; a value that isn't set counts as 1.</summary>
public class MatFloatScaleByCurve : Component
{
    [Own] public Renderer Rend;
    public int MaterialIndex;
    public string PropertyName = "_AlphaValue";
    public Curve Curve = new();
    public float TotalTime;
    public bool UseSharedMat;

    [State] private Material? mat;
    [State] private float oriValue, usedTime;

    protected override void OnEnabled()
    {
        mat ??= (UseSharedMat ? Rend.sharedMaterials : Rend.Materials)[MaterialIndex];
        oriValue = mat.GetFloat(PropertyName, 1);
        usedTime = 0;
        mat.Set(PropertyName, oriValue * Curve.At(0));
    }

    protected override void OnFrame()
    {
        usedTime += Clock.Delta;
        mat?.Set(PropertyName, oriValue * Curve.At(usedTime < TotalTime ? usedTime / TotalTime : 1));
    }

    protected override void OnDisabled() => mat?.Set(PropertyName, oriValue);
}
