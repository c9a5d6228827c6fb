/*
 * Shared base for opposing heroes: Create spawns the model, lets the subclass's join turn it into
 * a rival, and only then applies the hero's attributes and switches on automatic skills.
 * Pathfinding, death reports and skill call-outs are set up in OnCreated.
 */
using System.Numerics;
using Engine;
using Game;
using GameClient;

/// <summary>A hero of another player's team.</summary>
public abstract class Rival : CharacterCom
{
    /// <summary>His place in the team, and on the play screen.</summary>
    [State] public int index;

    /// <summary>
    /// The definition must carry a HeroInfo, as it is used unchecked.
    /// </summary>
    protected static T Create<T>(Vector3 position, Quaternion rotation, EnemyDef enemyDef, Func<SceneObject, T> join) where T : Rival
    {
        var hero = enemyDef.HeroInfo!;
        var rival = join(CharacterManager.InsCharacterFromPreload(hero.Data.Data.Prefab, position, rotation));
        rival.c.ApplyAttr(hero, applyIntensity: false);
        rival.characterAi.AutoUseSkill = true;
        return rival;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        characterAi.AutoFindPath = true;
        characterHealth.doDeath += HandleOnDeath;
        characterSkill.OnSkillPrepare += (_, slot) => this.CallOut(slot, GameObjectManager.Ins.hudSkillNameEnemy);
    }

    /// <summary>
    /// GetType() reports the concrete subclass, so listeners can tell kinds of rival apart.
    /// </summary>
    public void HandleOnDeath(CharacterCom? murderer) => GameEvent.Ins.OnCharacterDead(GetType(), this, murderer);

    public override void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity) =>
        characterHealth.hud.InitProgress(heroInfo, GameObjectManager.Ins.simpleRedProgHUDPrefab, false)?.ChangeProgressColor(HUDProgressBase.Red);
}
