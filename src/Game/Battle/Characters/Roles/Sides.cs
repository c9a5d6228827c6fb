using Engine;
using Game;
using GameClient;

/// <summary>What the roles have in common: putting a fresh character on a side, and calling out his skills.</summary>
public static class Sides
{
    /// <summary>Ground and doorways.</summary>
    private const int Everywhere = 7;

    /// <summary>How fast opponents run in duels, where the ground is wide.</summary>
    internal const float DuelSpeed = 7;

    public static void JoinHeroes(this CharacterCom one, AIBase mind)
    {
        var layers = LayerManager.ins;
        Join(one, mind, CharacterUnion.Union_2, layers.playerTag, layers.player, layers.enemy);
        one.characterHealth.enemySelectedTrigger.Host.Active = false;
        one.c.EnableGameCharacterCom();
    }

    public static void JoinEnemies(this CharacterCom one, AIBase mind, bool alwaysFinishAttack)
    {
        var layers = LayerManager.ins;
        Join(one, mind, CharacterUnion.Union_4, layers.enemyTag, layers.enemy, layers.player);
        LayerManager.SetLayerRecursion(one.characterHealth.enemySelectedTrigger.Host, layers.enemySelect);
        one.characterAttack.alwaysFinishAttack = alwaysFinishAttack;
        one.c.EnableGameCharacterCom();
    }

    private static void Join(CharacterCom one, AIBase mind, CharacterUnion side, string tag, LayerMask own, LayerMask others)
    {
        one.Host.Tag = tag;
        LayerManager.SetLayerRecursion(one.Host, own);
        var attack = one.characterAttack;
        attack.allyLayer = own;
        attack.attackLayer = others;
        one.TakeSide(side, allies: side, enemies: ~side);
        one.characterHealth.dropAfterDeath = true;
        one.characterAi.InitAI(mind);
        one.characterControl.agent.areaMask = Everywhere;
    }

    /// <summary>Before his first frame.</summary>
    public static void TakeSide(this CharacterCom one, CharacterUnion side, CharacterUnion allies, CharacterUnion enemies)
    {
        one.characterState.union = side;
        one.characterAttack.allyUnion = allies;
        one.characterAttack.enemyUnion = enemies;
    }

    /// <summary>Lets the name of a skill rise from its caster.</summary>
    public static void CallOut(this CharacterCom caster, CharacterSkillSlot slot, SceneObject? template, Color? tint = null)
    {
        if (slot.clientInfo?.Data is not { } skill) return;
        var body = caster.characterSkill.MountOf(MountPointType.Body);
        if (tint is { } colour) HUDText.Spawn(template, body, skill.Name, colour);
        else HUDText.Spawn(template, body, skill.Name);
    }

    /// <summary>
    /// Orders an opponent's heroes by career; among the first career the strongest comes first, among the others the one with
    /// the shortest reach. Empty places stay where they are.
    /// </summary>
    internal static void LineUp(IList<EnemyDef> team)
    {
        for (int i = 0; i < team.Count; i++)
            for (int k = i + 1; k < team.Count; k++)
                if (team[i] is { HeroInfo: { } first } && team[k] is { HeroInfo: { } later } && LineRank(later).CompareTo(LineRank(first)) < 0)
                    (team[i], team[k]) = (team[k], team[i]);
    }

    internal static (int career, float within) LineRank(HeroInfo hero) =>
        hero.Data.Data.Career?.ID is 1 ? (1, -hero.BattlePoint) : (hero.Data.Data.Career?.ID ?? 0, hero.Data.Data.AttackRange);
}
