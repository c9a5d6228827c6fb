using System.Numerics;
using Engine;
using Game;
using GameClient;
using HitArgs = System.Collections.Generic.IReadOnlyDictionary<string, object>;

/// <summary>A character's life and defence. Every hit and every heal passes through here.</summary>
public class CharacterHealth : CharacterCom
{
    /// <summary>So far below the ground a sinking body is hidden.</summary>
    private const float Buried = 5;

    /// <summary>What a tap hits to choose him.</summary>
    public CapsuleVolume enemySelectedTrigger;

    /// <summary>Half his width: reach and areas count to his skin.</summary>
    public float skinRadius = 0.5f;
    [Own] public DisplayHUD hud;

    /// <summary>The path of an effect that appears where he dies.</summary>
    public string _deathEffect = "";

    /// <summary>His body sinks into the ground.</summary>
    public bool dropAfterDeath;

    /// <summary>Each with what buffs add, and as the hero has it.</summary>
    [State] public float HPMax, originHPMax, Armor, originArmor, dodge, originDodge, DeCritical, OriginDeCritical;
    [State] public float Tough, OriginTough, See, OriginSee, DeDamage, OriginDeDamage, Vampire, originVampire;

    /// <summary>What the last potion gave.</summary>
    [State] public float HPRecover;
    [State] public bool isAlive = true;
    [State] public bool disableCure, isNeverHurt, startDrop;

    /// <summary>With the killer; once.</summary>
    public Action<CharacterCom?>? doDeath;

    /// <summary>Sufferer, damage, attacker, whether critical, and the hit's arguments.</summary>
    public Action<CharacterCom, float, CharacterCom?, bool, HitArgs?>? doHurt;

    /// <summary>The same before the hit; the last handler's answer is the damage.</summary>
    public Func<CharacterCom, float, CharacterCom?, bool, HitArgs?, float>? onBeforeHurt;
    public Action<float, CharacterCom?>? doCure;

    /// <summary>His life is spent. Any handler that answers true keeps him alive.</summary>
    public Func<bool>? doPreDeath;
    public Action? DoDodge;

    /// <summary>What immunity took off a hit, the attacker and the hit's arguments.</summary>
    public Action<float, CharacterCom?, HitArgs?>? DoImmunity;

    [State] private float _hp;

    public float HP { get => _hp; set => _hp = MathF.Max(0, MathF.Min(value, HPMax)); }

    public float LifeRatioDenominator => Client.System.GetMiscValue<float>("Arean.HeroLifeRatio");

    /// <summary>Whatever the maximum is.</summary>
    public void SetHPSafe(float value) => _hp = value;

    /// <summary>Duels would be over too soon with the life that heroes have elsewhere.</summary>
    public float GetLifeRatio(int level) =>
        Client.Game.Mode is GameMode.Conquest or GameMode.Arena && LifeRatioDenominator is > 0 and var denominator ? level / denominator + 1 : 1;

    protected override void OnCreated()
    {
        base.OnCreated();
        hud.SetCharacterHealth(this);
        characterState.doDeathEnd += OnDeathEndManual;
    }

    protected override void OnEnabled()
    {
        if (HP > 0) hud.ShowHud();
    }

    protected override void OnDisabled() => hud.HideHud();

    protected override void OnFrame() => Drop();

    public override void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity)
    {
        var (attr, buff) = heroInfo.FightAttrBuff;
        var map = applyIntensity ? Client.Game.MapInfo : null;
        HPMax = originHPMax = _hp = attr.Life * (map?.AttrFactor.Life ?? 1) * GetLifeRatio(heroInfo.Level);
        HPRecover = 0;
        Armor = originArmor = attr.Armor * (map?.AttrFactor.Armor ?? 1);
        dodge = originDodge = buff.Dodge;
        DeCritical = OriginDeCritical = buff.DeCritical;
        DeDamage = OriginDeDamage = buff.DeDamage;
        Vampire = originVampire = buff.Vampirism;
    }

    /// <summary>A hit as the formulas gave it; buffs and damage reduction still change it.</summary>
    /// <param name="direct">Nothing reduces it, and it steals no life.</param>
    /// <param name="customArgs">The keys "extra" and "die" change how its number looks.</param>
    /// <param name="isIgnoreImmunity">Passes by <see cref="onBeforeHurt"/>.</param>
    public void Damage(bool critical, float power, bool isIgnoreArmor, CharacterCom? murderer, bool direct = false, HitArgs? customArgs = null,
        bool isIgnoreImmunity = false)
    {
        if (!isAlive || isNeverHurt) return;
        if (IsDestructible && doHurt is not null)
        {
            doHurt(this, power, murderer, critical, customArgs);
            return;
        }
        if (!direct && characterBuff.buffImmunity.value >= 100)
        {
            hud.ShowPImmunity();
            return;
        }
        if (!direct) power = Reduced(power, murderer, customArgs);
        if (power > 0) CauseDamage(MathF.Max(power, 1), critical, murderer, direct, customArgs, isIgnoreImmunity);
    }

    private float Reduced(float power, CharacterCom? murderer, HitArgs? customArgs)
    {
        var (immunity, weakness) = (characterBuff.buffImmunity, characterBuff.buffAddDamage);
        if (murderer?.characterBuff.BuffReducePower is { } weakened) power = power * (1 - Share(weakened.value)) - weakened.Power;
        power = power * (1 - Share(immunity.value)) - immunity.reduceDamage;
        DoImmunity?.Invoke(Share(immunity.value) * power + immunity.reduceDamage, murderer, customArgs);
        power = power * (1 + Share(weakness.value)) + weakness.addDamage;
        return power * (1 - Math.Clamp(DeDamage * Client.Game.DeDamage, 0, 1));

        static float Share(float percent) => Math.Clamp(percent, 0, 100) * 0.01f;
    }

    /// <summary>Takes life, whatever buffs he has.</summary>
    public void CauseDamage(float damage, bool critical, CharacterCom? murderer, bool direct = false, HitArgs? customArgs = null, bool isIgnoreImmunity = false)
    {
        if (!isAlive) return;
        if (murderer is not null) GameFormula.ApplySpecialEffects(ref damage, this, murderer, this);
        if (!isIgnoreImmunity && onBeforeHurt is not null) damage = onBeforeHurt(this, damage, murderer, critical, customArgs);
        hud.LessHP(damage, critical, customArgs?.ContainsKey("extra") == true, customArgs?.ContainsKey("die") == true);
        float applied = MathF.Min(damage, HP);
        HP -= applied;
        doHurt?.Invoke(this, damage, murderer, critical, customArgs);
        GameEvent.Ins?.onCharacterHurt(murderer ?? this, this, applied, critical, direct, customArgs);
        if (!direct && murderer.Exists()) murderer.characterHealth.Vampirism(damage, this);
        // A handler above may have killed him already with a hit of its own.
        if (HP <= 0 && isAlive && !IsSaved() && isAlive) Die(murderer);
    }

    private bool IsSaved()
    {
        bool isSaved = false;
        foreach (var handler in Delegate.EnumerateInvocationList(doPreDeath)) isSaved |= handler();
        return isSaved;
    }

    private void Die(CharacterCom? murderer)
    {
        isAlive = false;
        characterState.ProcessEvent(CharacterFSM.Event.Death);
        ShowDeathEffect();
        doDeath?.Invoke(murderer);
    }

    public void ShowDeathEffect()
    {
        if (_deathEffect.Length > 0 && UResources.Load<SceneObject>(_deathEffect) is { } effect) Pool.SpawnEffect(effect, Position);
    }

    public void Suicide() => CauseDamage(2 * HP, critical: false, this, direct: true, customArgs: null, isIgnoreImmunity: true);

    /// <summary>A heal, of no more than he lacks.</summary>
    public void Cure(float power, CharacterCom? curer, bool critical = false)
    {
        float healed = MathF.Min(power, HPMax - HP);
        if (!isAlive || disableCure || healed <= 0) return;
        CauseCure(healed, curer, showHud: true, critical);
        doCure?.Invoke(healed, curer);
    }

    public void CauseCure(float power, CharacterCom? curer, bool showHud, bool critical = false)
    {
        HP += power;
        if (showHud) hud.AddHP(power, critical);
    }

    /// <summary>A potion: a share of his full life, or of what he has left.</summary>
    public void CauseRecover(float ratio, bool isMax)
    {
        if (!isAlive) return;
        HPRecover = (isMax ? HPMax : HP) * ratio;
        CauseCure(HPRecover, null, showHud: true);
    }

    /// <summary>Steals life with a hit that he has dealt.</summary>
    public void Vampirism(float power, CharacterCom sufferer)
    {
        if (isAlive && HP < HPMax) CauseVampirism(GameFormula.CalcVampirism(this, sufferer, power), sufferer);
    }

    public void CauseVampirism(float power, CharacterCom? sufferer) => CauseCure(power > 0 ? MathF.Max(power, 1) : power, this, showHud: power > 0);

    public void OnDeathEndManual()
    {
        characterControl.DisableAgent();
        startDrop = dropAfterDeath;
    }

    /// <summary>The event of the death clip. A figure on show gets up again.</summary>
    public void OnDeathAnimationEnd()
    {
        if (!isAlive) characterState.animator.speed = 0;
    }

    public void Drop()
    {
        if (!startDrop) return;
        Host.Position -= Vector3.UnitY * Clock.Delta;
        if (Position.Y < (LandLine.ins.Exists() ? LandLine.ins.Position.Y : 0) - Buried) Host.Active = false;
    }
}
