using System.Numerics;
using Engine;

/// <summary>A ring that runs over the screen from its middle.</summary>
public class BrsScreenClickWave : Component
{
    public static BrsScreenClickWave? Ins => Newest.Of<BrsScreenClickWave>();

    public MFExplosionPostFX.S_WaveParams Params = new();

    public void OnClick() =>
        MFExplosionPostFX.Ins?.EmitGrenadeExplosionWave(new Vector2(Screen.Width / 2, Screen.Height / 2) / Screen.Size, Params);
}
