/// <summary>Starts a buff on the one reached, with an effect and an icon.</summary>
public abstract class SkillBuffGiver : SkillEffectBase
{
    public SkillAffectIndex affectIndex;
    public string? buffEffect;
    public int IconId;

    protected override SkillAffectIndex Channel => affectIndex;
}
