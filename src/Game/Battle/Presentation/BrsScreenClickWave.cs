using Engine;

/// <summary>Rings that run over the screen from a touch.</summary>
public class BrsScreenClickWave : Component
{
    public static BrsScreenClickWave? Ins;

    public void OnClick() { }
}
