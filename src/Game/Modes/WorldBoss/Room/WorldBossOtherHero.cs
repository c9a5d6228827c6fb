/*
 * Turns a scene model into a computer-driven ally in the boss's room. Create adds the component,
 * gives it an AI and a side, and applies the attributes of the given HeroInfo. The overridden
 * hooks then report its skills, spawn and death. On a death the room looks for the owner by
 * NickName, so SetNickName has to run before this hero can fall.
 */
using Engine;
using Game;
using GameClient;

/// <summary>Makes a character the hero of another player in the boss's room. He helps, but what he deals counts for nobody here.</summary>
public class WorldBossOtherHero : CharacterCom
{
    /// <summary>His player's name.</summary>
    [State] public string NickName = "";

    public static WorldBossOtherHero Create(SceneObject model, HeroInfo info)
    {
        var hero = model.Add<WorldBossOtherHero>();
        hero.JoinHeroes(new AIBase(hero.characterAi));
        // The complement of the boss's union makes all other unions allies, so the boss's side is
        // the one left to attack.
        hero.TakeSide(CharacterUnion.Union_4, allies: ~FakeWorldBoss.Union, enemies: FakeWorldBoss.Union);
        hero.c.ApplyAttr(info, applyIntensity: false);
        hero.characterAi.AutoFindPath = true;
        hero.characterAi.AutoAvoidSkill = false;
        hero.characterAi.AutoUseSkill = true;
        return hero;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        characterSkill.OnSkillPrepare += (_, slot) => this.CallOut(slot, GameObjectManager.Ins.hudSkillNameAlly);
        characterHealth.doDeath += murderer => GameEvent.Ins.OnCharacterDead(typeof(WorldBossOtherHero), this, murderer);
    }

    protected override void OnStarted() => GameEvent.Ins.OnCharacterSpawn(typeof(WorldBossOtherHero), this);

    public override void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity) =>
        characterHealth.hud.InitProgress(heroInfo, GameObjectManager.Ins.progressHUDPrefab, false);

    /// <summary>
    /// The first name is just displayed; the second is compared with FakeWorldBossPlayer.PlayerName
    /// on death, so any decoration belongs in the first.
    /// </summary>
    public void SetNickName(string hudName, string name)
    {
        characterHealth.hud.InitNickName(hudName);
        NickName = name;
    }
}
