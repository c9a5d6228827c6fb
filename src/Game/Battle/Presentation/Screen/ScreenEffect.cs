using System.Numerics;
using Engine;

/// <summary>An effect on the whole picture that weak devices do without.</summary>
public abstract class ScreenEffect : ImageEffect
{
    public int enableDeviceScore;

    protected override void OnEnabled()
    {
        if (DeviceLevel.Score < enableDeviceScore) IsEnabled = false;
        else SetValues(EffectMaterial);
    }

    protected override void OnLateFrame() => SetValues(EffectMaterial);

    protected abstract void SetValues(Material material);
}

/// <summary>Shows the negative, as far as <see cref="m"/> says.</summary>
public class BrsScreenColorNegative : ScreenEffect
{
    public static BrsScreenColorNegative? instance => Newest.Of<BrsScreenColorNegative>();

    public float m = 1;

    protected override string Shader => "negative";

    protected override void OnCreated() => IsEnabled = false;
    protected override void SetValues(Material material) => material.Set("_M", m);
}

/// <summary>Adds the light of a colour.</summary>
public class BrsScreenColorAdd : ScreenEffect
{
    public static BrsScreenColorAdd? instance => Newest.Of<BrsScreenColorAdd>();

    public Color color = Color.White;

    protected override string Shader => "add";

    protected override void SetValues(Material material) => material.Color = color;
}

/// <summary>Pulls the picture towards a point.</summary>
public class BrsScreenExploreIn : ScreenEffect
{
    public static BrsScreenExploreIn? instance => Newest.Of<BrsScreenExploreIn>();

    public Vector2 center = new(0.5f);

    /// <summary>Radius, pull and sharpness.</summary>
    public float R, P, Q;

    protected override string Shader => "pinch";

    protected override void SetValues(Material material)
    {
        material.Set("_RPQ", new Vector4(R, P, Q, 0));
        material.Set("_Center", new Vector4(center, 0, 0));
    }
}
