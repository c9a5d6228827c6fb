using System.Numerics;
using Engine;

/// <summary>A ring that runs over the screen from its middle.</summary>
public class BrsScreenClickWave : Component
{
    public static BrsScreenClickWave? Ins;

    public MFExplosionPostFX.S_WaveParams Params = new();

    protected override void OnCreated() => Ins = this;

    protected override void OnDestroyed()
    {
        if (Ins == this) Ins = null;
    }

    public void OnClick() =>
        MFExplosionPostFX.Ins?.EmitGrenadeExplosionWave(new Vector2(Screen.Width / 2, Screen.Height / 2) / Screen.Size, Params);
}
