using Engine;
using Game;

/// <summary>Keeps the skill hidden, its parts idle, until the caster's life runs out.</summary>
public class SkillActiveOnUserDeath : SkillBaseAssist
{
    public bool modelFadeOut;

    /// <summary>Switches off the renderers that the caster hides at his death.</summary>
    public bool hide;

    /// <summary>The skill waits on the caster, not where it was cast.</summary>
    public bool follow;

    protected override void OnSpawned()
    {
        if (User is not { characterHealth: var health } user) return;
        health.doPreDeath += Wake;
        skillBase.Tie(() => health.doPreDeath -= Wake);
        WatchDeath(_ => Vanish(user));
        if (follow) Host.SetParent(user.Host);
        Host.Active = false;
    }

    private bool Wake()
    {
        if (Host.Exists()) Host.Active = true;
        return false;
    }

    private void Vanish(CharacterCom user)
    {
        if (hide)
            foreach (var renderer in user.characterRenderer.ShouldHideOnDeath) renderer.IsEnabled = false;
        if (modelFadeOut && user.GetBelow<ModelFade>() is { } fade)
        {
            fade.fadeOut = true;
            fade.IsEnabled = true;
        }
    }
}

/// <summary>Brings the caster back at the moment of his death, and shows it by one of his skills, which has to be ready.</summary>
public class SkillRespawnPassive : SkillBaseAssist
{
    /// <summary>His life afterwards: percent of the maximum, and a flat amount.</summary>
    public SkillArg Pct, value;
    public int skillAnimationIndex = 2;
    public SceneObject? subEffect;
    public bool canOnlyUseOnce = true, enableImmunityAfterRespawn = true;
    public float immunityTime = 4;
    [State] private bool alreadyUsed;

    protected override void OnSpawned()
    {
        alreadyUsed = false;
        if (User?.characterHealth is not { } health) return;
        health.doPreDeath += Revive;
        skillBase.Tie(() => health.doPreDeath -= Revive);
    }

    private bool Revive()
    {
        if (canOnlyUseOnce && alreadyUsed || User is not { } user || SlotOf(skillAnimationIndex) is not { Useable: true } slot) return false;
        alreadyUsed = true;
        if (enableImmunityAfterRespawn) BuffImmunity.Immunity(user, immunityTime, 100, 0, null, 0);
        user.characterHealth.HP = user.characterHealth.HPMax * Share(Pct) + Of(value);
        user.characterSkill.InteruptSkill();
        // Casting this very skill again would bring a fresh revival with it.
        if (slot.isPassive) ShowSkillName();
        else user.characterSkill.UseSkill(skillAnimationIndex, user.Host.Position, false, null, null);
        if (subEffect is not null) Pool.SpawnEffect(subEffect, user.Host.Position);
        return true;
    }
}

/// <summary>From now on a blow that would kill the caster does nothing, by chance.</summary>
public class SkillImmunityWhenPreDeathHaveAChance : SkillEffect
{
    public SkillArg Rate;
    public string HudText = "";

    protected override void HandleOnSkillAffect(CharacterCom target)
    {
        if (User?.characterHealth is not { } health) return;
        SkillArg rate = Of(Rate);
        health.onBeforeHurt += Parry;
        skillBase.Tie(() => health.onBeforeHurt -= Parry, outlivesCast: true);

        float Parry(CharacterCom suffer, float damage, CharacterCom? murderer, bool critical, IReadOnlyDictionary<string, object>? args)
        {
            if (health.HP - damage > 0 || !Roll(rate)) return damage;
            HUDText.SpawnBuff(health, HudText);
            return 0;
        }
    }
}
