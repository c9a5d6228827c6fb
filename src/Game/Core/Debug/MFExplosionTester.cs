using Engine;

/// <summary>Sends a ring over the screen from every press.</summary>
public class MFExplosionTester : Component
{
    public MFExplosionPostFX.S_WaveParams Params = new();

    protected override void OnFrame()
    {
        if (Input.IsPointerPressed) MFExplosionPostFX.Ins?.EmitGrenadeExplosionWave(Input.Pointer / Screen.Size, Params);
    }
}
