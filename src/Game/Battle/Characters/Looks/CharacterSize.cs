using System.Numerics;
using Engine;

/// <summary>Fits the room that a character takes, and the place of his bar, to the size of his figure.</summary>
public class CharacterSize : CharacterCom
{
    /// <summary>A finger needs more room than a blade.</summary>
    private const float TapMargin = 0.4f;
    private const float ElbowRoom = 0.15f, AboveHead = 0.3f;

    /// <summary>Both for a figure whose scale is 1.</summary>
    public float radius = 0.4f, height = 1.9f;

    protected override void OnCreated()
    {
        base.OnCreated();
        Fit();
    }

    public void Fit()
    {
        float scale = (characterState.animator.Figure?.Poser?.Model.Scale ?? 1) * characterRenderer.BodyScale.LocalScale.Y;
        var (wide, tall) = (radius * scale, height * scale);
        characterHealth.skinRadius = wide;
        characterControl.agent.radius = wide + ElbowRoom;
        Shape(this.Get<CapsuleVolume>()!, wide, tall);
        Shape(characterHealth.enemySelectedTrigger, wide + TapMargin, tall + TapMargin);
        characterHealth.hud.target.SetLocalPositionY(tall + AboveHead);
    }

    private static void Shape(CapsuleVolume volume, float radius, float height)
    {
        volume.radius = radius;
        volume.height = height;
        volume.centre = new Vector3(0, height / 2, 0);
    }
}
