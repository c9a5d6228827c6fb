using System.Numerics;
using Engine;
using Game;
using GameClient;

/// <summary>Makes a character the boss of the room. He fights from where he stands and can't die: every hit is given back to him, and counted.</summary>
public class FakeWorldBoss : CharacterCom
{
    public const CharacterUnion Union = (CharacterUnion)0x8000;
    private const float SpareLife = 9999999, SecondsBetweenFlashes = 0.8f;

    [State] private GameModeFakeWorldBoss gameMode;
    [State] private int _level;

    [State] public FakeWorldBossDamageInfo DamageInfo { get; private set; }
    [State] public FakeWorldBossHeroDamgeInfo HeroDamgeInfo { get; private set; }

    private HeroInfo Record => gameMode.bossEnemyDef.HeroInfo!;

    public static FakeWorldBoss Create(Vector3 position, Quaternion rotation, EnemyDef enemyDef)
    {
        var model = CharacterManager.InsCharacterFromPreload(enemyDef.HeroInfo!.Data.Data.Prefab, position, rotation);
        model.Add<Enemy>().enemyDef = enemyDef;
        var boss = model.Add<FakeWorldBoss>();
        boss.JoinEnemies(new AIBase(boss.characterAi), alwaysFinishAttack: false);
        boss.TakeSide(Union, allies: Union, enemies: ~Union);
        boss.characterControl.DisableAgent();
        boss.characterRenderer.FlashRest = SecondsBetweenFlashes;
        boss.c.ApplyAttr(enemyDef.HeroInfo, applyIntensity: false);
        boss.characterAi.AutoFindPath = boss.characterAi.AutoUseSkill = true;
        return boss;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        gameMode = GameModeFakeWorldBoss.Ins!;
        gameMode.Boss = this;
        DamageInfo = new FakeWorldBossDamageInfo(gameMode.worldBossInfo, gameMode.MinePlayer);
        HeroDamgeInfo = new FakeWorldBossHeroDamgeInfo(gameMode.mod.Team);
        gameMode.uiInterface?.ShowBossHP(gameMode.bossEnemyDef, DamageInfo);
        _level = gameMode.worldBossData.GetLevelByDamage(DamageInfo.Damage);
        Record.Level.SetLevel(_level);
        characterHealth.doHurt += OnDoHurt;
        this.ListenWhileAlive(CheckLevelUp, EventEnum.Game_WorldBoss_OnDamageChange);
    }

    public override void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity)
    {
        characterHealth.hud.HideHud();
        BuffImmunityControl.ImmunityControl(this, -1, null, 0);
    }

    private void OnDoHurt(CharacterCom suffer, float damage, CharacterCom? murderer, bool critical, IReadOnlyDictionary<string, object>? args)
    {
        // What is still in the air after the last report comes too late.
        if (murderer is not null && !gameMode.HasEnded && gameMode.MinePlayer.CurrentHeros.Contains(murderer.c))
        {
            gameMode.MinePlayer.DamageOnClient += (long)damage;
            HeroDamgeInfo.OnBossHurt(murderer.c.info!, damage);
        }
        characterHealth.SetHPSafe(characterHealth.HP + damage is > 0 and var life ? life : SpareLife);
        DamageInfo.OnDamgeChange();
    }

    /// <summary>Only the server's total raises him, never a hit here.</summary>
    private void CheckLevelUp()
    {
        int level = gameMode.worldBossData.GetLevelByDamage(DamageInfo.Damage);
        if (level <= _level) return;
        _level = level;
        Record.Level.SetLevel(level);
        c.ApplyAttr(Record, applyIntensity: true);
        BuffFaint.Faint(this, gameMode.mod.BossFaintTime, "", 0);
    }
}

/// <summary>The boss's life as this client sees it: the server's total, and what it hasn't heard of yet.</summary>
public class FakeWorldBossDamageInfo(BossInfo info, FakeWorldBossPlayer player)
{
    private readonly long _floorUpDamage = info.Data.Life;
    private int lastFloor = info.CurrentDamageLevel;

    public long Damage => info.TotalDamage + player.DamageOnClient + player.DamageOnBuffer;
    public int Floor => (int)(Damage / _floorUpDamage) + 1;
    public long MinePlayerDamage => player.TotalDamage();

    /// <summary>The share of the floor that is left: above 0, up to 1.</summary>
    public float T => (float)((double)(Floor * _floorUpDamage - Damage) / _floorUpDamage);

    public void OnDamgeChange()
    {
        if (Floor == lastFloor) return;
        int before = lastFloor;
        lastFloor = Floor;
        Client.EventMgr.SendEvent(EventEnum.Game_WorldBoss_FloorChanged, before, lastFloor);
    }
}

/// <summary>What each of the player's heroes has dealt in this room, over all his lives.</summary>
public class FakeWorldBossHeroDamgeInfo(TeamInfo? team)
{
    public List<HeroDamageStatis> HeroDamageStatises { get; } = [.. team?.Members.Select(hero => new HeroDamageStatis(hero, 0)) ?? []];

    public void OnBossHurt(HeroInfo hero, float damage)
    {
        foreach (var record in HeroDamageStatises)
            if (record.Hero.Data.ID == hero.Data.ID) record.Damage += damage;
    }
}
