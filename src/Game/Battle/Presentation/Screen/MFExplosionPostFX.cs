using System.Numerics;
using Engine;

/// <summary>Rings that run over the picture of the camera on its object and bend what lies below. Off while there are none.</summary>
public class MFExplosionPostFX : ImageEffect
{
    [Record]
    public class S_WaveParams
    {
        public float m_Amplitude = 0.3f, m_Freq = 20, m_Speed = 1.4f, m_Duration = 1.5f, m_Radius = 1, m_Delay;
        public Color m_WaveColor = Color.White;
    }

    private const int Slots = 4;

    [State] private readonly (Vector2 Centre, double Start, S_WaveParams Params)?[] waves = new (Vector2, double, S_WaveParams)?[Slots];

    protected override string Shader => "waves";

    /// <summary>The one of this scene, if it has any.</summary>
    public static MFExplosionPostFX? Ins => Newest.Of<MFExplosionPostFX>();

    protected override void OnStarted() => IsEnabled = Array.Exists(waves, wave => wave is not null);

    /// <param name="screenPos">From 0 to 1, from the lower left.</param>
    public void EmitGrenadeExplosionWave(Vector2 screenPos, S_WaveParams wave)
    {
        int slot = Array.FindIndex(waves, used => used is null);
        if (slot < 0)
        {
            Log.Warning("Out of free wave-emitter slots");
            return;
        }
        waves[slot] = (screenPos, Clock.SceneTime + wave.m_Delay, wave);
        IsEnabled = true;
    }

    protected override void OnFrame()
    {
        for (int i = 0; i < Slots; i++)
            if (waves[i] is { } wave && Clock.SceneTime >= wave.Start + wave.Params.m_Duration) waves[i] = null;
        for (int i = 0; i < Slots; i++) Show(i);
        IsEnabled = Array.Exists(waves, static wave => wave is not null);
    }

    private void Show(int slot)
    {
        var place = Vector4.Zero;
        var colour = Vector4.Zero;
        if (waves[slot] is { } wave && Clock.SceneTime >= wave.Start)
        {
            var p = wave.Params;
            float passed = (float)(Clock.SceneTime - wave.Start), left = 1 - passed / p.m_Duration;
            // The ring trembles as it runs, and grows weaker.
            float strength = p.m_Amplitude * left * (0.75f + 0.25f * MathF.Cos(passed * p.m_Freq));
            place = new(wave.Centre, MathF.Min(passed * p.m_Speed, p.m_Radius * p.m_Speed * p.m_Duration), strength);
            colour = new(p.m_WaveColor.R, p.m_WaveColor.G, p.m_WaveColor.B, p.m_WaveColor.A);
        }
        EffectMaterial.Set("_Wave" + slot, place);
        EffectMaterial.Set("_Color" + slot, colour);
    }
}
