using Game;
using GameClient;

/// <summary>Holds and drives the buffs of one character.</summary>
public class CharacterBuff : CharacterCom
{
    public readonly BuffFaint buffFaint = new();
    public readonly BuffStun BuffStun = new();
    public readonly BuffRepel buffRepel = new();
    public readonly BuffSprint buffSprint = new();
    public readonly BuffAttackSpeed buffAttackSpeed = new();
    public readonly BuffAddDamage buffAddDamage = new();
    public readonly BuffReducePower BuffReducePower = new();
    public readonly BuffReboundDamage buffReboundDamage = new();
    public readonly BuffChangeDefense buffChangeDefense = new();
    public readonly BuffImmunity buffImmunity = new();
    public readonly BuffPower buffPower = new();
    public readonly BuffMoveSpeed buffMoveSpeed = new();
    public readonly BuffSarcasm buffSarcasm = new();
    public readonly BuffSpeedUpCD buffSpeedUpCd = new();
    public readonly BuffCritical buffCritical = new();
    public readonly BuffCriticalLv BuffCriticalLv = new();
    public readonly BuffDeCritical buffDeCritical = new();
    public readonly BuffTough BuffTough = new();
    public readonly BuffDodge buffDodge = new();
    public readonly BuffHit buffHit = new();
    public readonly BuffMaxHP buffMaxHp = new();
    public readonly BuffDeArmor buffDeArmor = new();
    public readonly BuffVampire BuffVampire = new();
    public readonly BuffVampireBySufferDamage BuffVampireBySufferDamage = new();
    public readonly BuffImmunityControl BuffImmunityControl = new();
    public readonly BuffSpecialSkillImmunity BuffSpecialSkillImmunity = new();
    public readonly BuffDeDamage buffDeDamage = new();

    public readonly List<BuffHoldCure> buffHoldCures = [];
    public readonly List<BuffHoldDamage> buffHoldDamages = [];

    /// <summary>Read by the damage formulas.</summary>
    public readonly List<SpecialEffect> effects = [];

    /// <summary>Seconds and icon of a buff that begins; the icon of one that is stopped.</summary>
    public Action<float, int>? OnBuffIconAdd;
    public Action<int>? OnBuffIconRemove;

    private BuffBase[] buffs = [];

    /// <summary>Every buff he can have at this moment, running or not.</summary>
    public IEnumerable<BuffBase> All => [.. buffs, .. buffHoldCures, .. buffHoldDamages];

    protected override void OnCreated()
    {
        base.OnCreated();
        characterHealth.doDeath += OnDeath;
        buffs =
        [
            buffFaint, BuffStun, buffRepel, buffSprint, buffAttackSpeed, buffAddDamage, BuffReducePower, buffReboundDamage, buffChangeDefense,
            buffImmunity, buffPower, buffMoveSpeed, buffSarcasm, buffSpeedUpCd, buffCritical, BuffCriticalLv, buffDeCritical, BuffTough, buffDodge,
            buffHit, buffMaxHp, buffDeArmor, BuffVampire, BuffVampireBySufferDamage, BuffImmunityControl, BuffSpecialSkillImmunity, buffDeDamage,
        ];
        foreach (var buff in buffs) buff.character = this;
    }

    public override void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity) => effects.Clear();

    /// <summary>Fresh hero data has put every value back to its base, under the buffs that still run.</summary>
    public override void OnFinishApplyHeroInfo()
    {
        foreach (var buff in buffs)
            if (buff is BuffBaseOverlayWithEffect { isAffect: true } stacking) stacking.UpdateValues();
    }

    protected override void OnFrame()
    {
        if (!characterHealth.isAlive) return;
        // The stun is the one kind that has work to do while it doesn't run.
        foreach (var buff in buffs)
            if (buff.isAffect || buff == BuffStun) buff.Update();
        Update(buffHoldCures);
        Update(buffHoldDamages);
    }

    private static void Update<T>(List<T> overTime) where T : BuffOverTime
    {
        for (int i = 0; i < overTime.Count; i++)
        {
            overTime[i].Update();
            if (overTime[i].isStoped) overTime.RemoveAt(i--);
        }
    }

    protected override void OnLateFrame()
    {
        if (characterHealth.isAlive) buffRepel.LateUpdate();
    }

    public void RemoveDebuff()
    {
        foreach (var buff in All) buff.OnRemoveDebuff();
    }

    public void RemoveBuff()
    {
        foreach (var buff in All) buff.OnRemoveBuff();
    }

    private void OnDeath(CharacterCom? murderer)
    {
        foreach (var buff in All) buff.Stop();
        // Simple buffs stand in no list: each is a component of its own.
        for (int i = 0; i < Host.Components.Count; i++)
            if (Host.Components[i] is SimpleBuff buff) buff.DestroySelf();
    }
}
