/*
 * Gives scripts static calls that look up fighters and change their movement, defence, life and
 * visibility, along with the screen fade, the camera and the boss display. Heroes, Everybody and
 * Enemies are queries that run anew at each use, so they follow the current state of the battle.
 * Single fighters come from HeroAt and EnemyAt as null when absent, and the operations pass over
 * null. Enemy lookups start from a hero, usually the led one, and find nobody without him.
 */
using System.Numerics;
using Engine;
using Game;
using GameUI;

/// <summary>
/// How scripts steer a running battle. "heroId" is a place in the team and "_heroId" a number of the catalogue; "enemyId" counts through
/// the first side that is hostile to the led hero. An operation on somebody who isn't there does nothing.
/// </summary>
public static partial class GameLuaInterface
{
    /// <summary>The share of his life that is left to somebody who mustn't die.</summary>
    private const float LastOfLife = 0.1f;

    /// <summary>
    /// Missing members are skipped, so a position in this sequence isn't a heroId. With the second
    /// of three places empty, the third hero comes second here but is still HeroAt(2).
    /// </summary>
    private static IEnumerable<Hero> Heroes => Hero.HeroList.Where(hero => hero.Exists())!;
    private static IEnumerable<CharacterCom> Everybody => CharacterManager.allCharacters.Values.SelectMany(side => side).Where(c => c.Exists());

    /// <summary>
    /// Covers all hostile sides, whereas an enemyId reaches only into the first.
    /// </summary>
    private static IEnumerable<CharacterCom> Enemies =>
        Hero.currentControledHero.Exists() ? CharacterManager.GetAllEnemy(Hero.currentControledHero).Values.SelectMany(side => side) : [];

    private static Hero? HeroAt(int heroId) => Hero.HeroList.ElementAtOrDefault(heroId) is var hero && hero.Exists() ? hero : null;
    private static CharacterCom? EnemyAt(int enemyId) => GetEnemyByID(Hero.currentControledHero, enemyId);

    /// <summary>
    /// Returns 0 when no hero is led, so callers have to read 0 as nobody.
    /// </summary>
    public static int GetControlHeroId() => Hero.currentControledHero.Exists() ? Hero.currentControledHero.info.Data.ID : 0;

    public static Hero? GetHeroById(int _heroId) => Heroes.FirstOrDefault(hero => hero.info.Data.ID == _heroId);

    public static int GetHeroIndex(int _heroId)
    {
        // Searched in HeroList, not in Heroes, so that the result fits HeroAt.
        if (GetHeroById(_heroId) is { } hero) return Hero.HeroList.IndexOf(hero);
        Log.Error("没有对应的英雄 ID：" + _heroId);
        return -1;
    }

    public static CharacterCom? GetEnemyByID(CharacterCom? c, int id) =>
        c.Exists() ? CharacterManager.GetAllEnemy(c).Values.FirstOrDefault()?.ElementAtOrDefault(id) : null;

    /// <summary>
    /// Vector3.Zero stands for an enemy that wasn't found.
    /// </summary>
    public static Vector3 GetAttackTargetPosition(int heroID, int enemyId) =>
        GetEnemyByID(HeroAt(heroID), enemyId) is { } enemy ? GetWorldToUIPlane(enemy.Position) : Vector3.Zero;

    /// <summary>The point of the interface that covers a point of the world.</summary>
    public static Vector3 GetWorldToUIPlane(Vector3 pos) => UpdatePosition.GetWorldToUI(pos);

    /// <summary>
    /// Gives an order to the led hero only; MoveTeamToCommonWorldPos sends each hero.
    /// </summary>
    public static void MoveTeamToWorldPos(Vector3 pos) => MoveControlHeroToWorldPos(pos);
    public static void MoveControlHeroToWorldPos(Vector3 pos) => Send(Hero.currentControledHero, pos);
    public static void MoveHeroToWorldPos(int heroId, Vector3 pos) => Send(HeroAt(heroId), pos);

    /// <summary>They line up along a diagonal that begins there.</summary>
    public static void MoveTeamToCommonWorldPos(Vector3 pos)
    {
        // The first hero goes to pos, the second to pos + (1, 0, 1), the third to pos + (2, 0, 2).
        // Missing members leave no gap in the line.
        foreach (var (k, hero) in Heroes.Index()) Send(hero, pos + new Vector3(k, 0, k));
    }

    private static void Send(Hero? hero, Vector3 pos)
    {
        if (hero.Exists()) hero.characterState.ProcessEvent(CharacterFSM.Event.Run_to_position, pos);
    }

    public static void StopTeamAttack()
    {
        foreach (var hero in Heroes) hero.characterAttack.StopAttack();
    }

    /// <summary>Switches it on whatever the flag says; scripts rely on that.</summary>
    public static void OpenEnemyAutoFindPath(bool isOpen)
    {
        foreach (var enemy in Enemies) enemy.characterAi.AutoFindPath = true;
    }

    public static void CloseAllHeroAutoFindPath()
    {
        foreach (var hero in Heroes) hero.characterAi.AutoFindPath = false;
    }

    public static void CloseAllHatred()
    {
        Log.Info("关闭所有仇恨");
        // Destructible fighters keep their setting, and those without Hatred are passed over.
        foreach (var fighter in Everybody.Where(c => !c.IsDestructible)) fighter.characterAttack.Hatred?.TakeEffect = false;
    }

    public static void MakeCharacterHold(CharacterCom? c) => c?.characterState.Hold();
    public static void MakeCharacterUnHold(CharacterCom? c) => c?.characterState.UnHold();
    /// <summary>
    /// The list is a copy, so the loop doesn't depend on the sides staying unchanged while fighters
    /// are held.
    /// </summary>
    public static void HoldAllEnemies() => Enemies.ToList().ForEach(MakeCharacterHold);
    public static void UnHoldAllEnemies() => Enemies.ToList().ForEach(MakeCharacterUnHold);
    public static void HoldAllHeros() => Heroes.ToList().ForEach(MakeCharacterHold);
    public static void UnHoldAllHeros() => Heroes.ToList().ForEach(MakeCharacterUnHold);
    public static void HideEnemy(int heroId, int enemyId) => GetEnemyByID(HeroAt(heroId), enemyId).SetShown(false);
    public static void ShowEnemy(int heroId, int enemyId) => GetEnemyByID(HeroAt(heroId), enemyId).SetShown(true);

    public static void SetCharacterAnimationSpeed(bool isHero, int cID, float speed)
    {
        // The flag decides how cID is read: as a place in the team or as an enemyId.
        if ((isHero ? HeroAt(cID) : EnemyAt(cID)) is not { } who) return;
        if (!isHero) Log.Info($"change Speed {isHero}  cId {cID}  speed {speed}");
        who.characterState.animator.speed = speed;
    }

    /// <summary>
    /// Current and origin value are written together, so the old armour isn't kept. For a null
    /// character the right side isn't evaluated either.
    /// </summary>
    public static void SetArmor(CharacterCom? c, float armor) => c?.characterHealth.Armor = c.characterHealth.originArmor = armor;
    public static void SetDodge(CharacterCom? c, float dodge) => c?.characterHealth.dodge = c.characterHealth.originDodge = dodge;

    public static void CloseAllHeroMiss(int enemyId) => Heroes.ToList().ForEach(Expose);

    public static void CloseAllEnemyMiss(int heroId, int enemy0, int enemy1, int enemy2)
    {
        foreach (int id in new[] { enemy0, enemy1, enemy2 }) Expose(GetEnemyByID(HeroAt(heroId), id));
    }

    /// <summary>
    /// Takes the armour as well as the dodge, so the calls named after missing also make hits
    /// stronger.
    /// </summary>
    private static void Expose(CharacterCom? c)
    {
        SetArmor(c, 0);
        SetDodge(c, 0);
    }

    public static void MakeHeroNotDie(CharacterCom? hero, bool notDie)
    {
        // Each true adds the handler once more, so it takes as many calls with false to remove it.
        // Removing one that isn't there does nothing.
        if (notDie) hero?.characterHealth.doHurt += OnHurtButNotDie;
        else hero?.characterHealth.doHurt -= OnHurtButNotDie;
    }

    public static void OnHurtButNotDie(CharacterCom suffer, float damage, CharacterCom? murderer, bool critical, IReadOnlyDictionary<string, object>? args)
    {
        var health = suffer.characterHealth;
        // With an HPMax of 1000 the floor is 100: an HP of 40 is raised to 100, and 350 stays.
        health.HP = MathF.Max(health.HP, LastOfLife * health.HPMax);
    }

    /// <summary>His life doesn't rise beyond his old maximum.</summary>
    public static void SetHeroHp(CharacterCom? c, float hp)
    {
        // HP is written first, while the old maximum still applies; the other order would let it
        // rise to the new one.
        c?.characterHealth.HP = hp;
        c?.characterHealth.HPMax = hp;
    }

    /// <summary>
    /// FadeOut covers the picture with black and FadeIn uncovers it. Ins makes a ScreenFade if
    /// there is none, so no check is needed.
    /// </summary>
    public static void FadeOut(float time) => ScreenFade.Ins.FadeOut(Color.Black, time);
    public static void FadeIn(float time) => ScreenFade.Ins.FadeIn(Color.Black, time);

    /// <summary>Does what a hot fix makes of it.</summary>
    public static void SmoothMoveToWorldPosition(Vector3 position, float maxDelta) { }

    public static void EnableCameraUpdate() => GameModeCampaignCamera.Ins?.EnableFollowGroup();

    public static void ShowBossWarning(int enemyId)
    {
        // Does nothing unless the fighter has an Enemy component and a campaign with an interface
        // is there to show it.
        if (EnemyAt(enemyId)?.Get<Enemy>() is { } enemy) GameModeCampaign.Ins?.uiInterface?.ShowBossHP(enemy.enemyDef, enemy.characterHealth);
    }
}
