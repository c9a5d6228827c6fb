/*
 * Stages a fight without a real map. OnStarted puts a made-up map and team into the client's game
 * and loads the scene; the map's CreateMode then supplies Rules, which spawns both sides, toughens
 * them and decides the end on each death. Make builds the heroes of both sides alike, so enemies
 * are heroes wrapped in an EnemyDef. GalleryDamage ranks the team that was set here.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using Game;
using GameClient;

/// <summary>
/// For developers: all controls of a fight over a staged one, five heroes against eight enemies, which the server knows nothing of.
/// "./run --level 30 --screen GalleryFight" shows it, and the fight's benchmark measures it.
/// </summary>
public class GalleryFight : DialogUI
{
    private const int Level = 30;

    /// <summary>So that it lasts until every skill has been seen.</summary>
    private const float Toughness = 4;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_GalleryFight, ["UI/Gallery/GalleryFight"], 0);

    /// <summary>Who fights, by their numbers in the catalogue; the first enemy leads the others.</summary>
    public int[] heroes = [], enemies = [];

    /// <summary>Where they fight, a template of Scenes.</summary>
    public string scene;
    public HUDProgressTeam bossBar;
    public FightTeam team;

    public static void Show() => UI.Dialog.ShowUI<GalleryFight>(ThisInfo);

    protected override void OnStarted()
    {
        var game = Client.Game;
        // Map, mode and team are all in place before the scene is loaded, because Rules reads the
        // team when it starts.
        game.MapInfo = new Map(this);
        game.Mode = GameMode.None;
        game.TimeLimit = game.DefaultTimeLimit;
        game.GameInfo.Team = new TeamInfo();
        game.GameInfo.Team.SetHeros(heroes.Select(Make));
        team.Show(game.GameInfo.Team);
        Scenes.Load(scene);
    }

    private static HeroInfo Make(int id)
    {
        // Each number must be in the catalogue, as the ID is read from the result without a check.
        var hero = new HeroInfo(Client.Hero.GetHeroDataBy(id)!.ID, 3, 3, Level, 0, 0, 0, 1, null);
        foreach (var skill in hero.Skills)
        {
            skill.Unlocked = true;
            skill.BaseLevel = 1;
        }
        // Comes after the skills are unlocked and levelled, so that the calculation sees them.
        hero.CalcProperty();
        return hero;
    }

    private sealed class Map(GalleryFight board) : HelpMapInfo(new MapData())
    {
        public override bool CanAutoFight => true;
        public override bool CanBoostFight => true;

        public override GameModeBase CreateMode() => new Rules(board);
    }

    private sealed class Rules(GalleryFight board) : GameModeBase
    {
        public override void OnStarted()
        {
            DamageStatis = new DamageStatis();
            GameEvent.Ins.OnCharacterDead += OnDead;
            var heroes = Client.Game.GameInfo.Team!.Members.ToList();
            // The list is walked twice, for the prefabs and for spawning. Without ToList each walk
            // would build new heroes.
            var enemies = board.enemies.Select((id, i) => new EnemyDef(Make(id)) { BossType = i == 0 ? BossType.Elite : BossType.Normal }).ToList();
            CharacterManager.LoadPreloadPrefabs(heroes.Concat(enemies.Select(enemy => enemy.HeroInfo!)).Select(hero => hero.Data.Data.Prefab));

            var stand = new SceneObject("Stand", gameManager.Host) { Position = new(0, 0, -3) };
            foreach (var (slot, hero) in heroes.Index()) Toughen(SpawnHero(hero, slot, stand)!);
            foreach (var (i, def) in enemies.Index())
            {
                // Three to a row, with X running 0, 2, -2 and each further row 1.5 deeper, by
                // whole-number division. Enemy 5 stands at (-2, 0, 5.5) and enemy 7 at (2, 0, 7).
                var enemy = Enemy.CreateEnemy(new((i % 3 == 2 ? -1 : i % 3) * 2, 0, 4 + i / 3 * 1.5f), Angles3.ToRotation(Vector3.UnitY * 180), def)!;
                enemy.ActiveSelf();
                Toughen(enemy);
                // The board can be gone by the time the fight starts, so it is checked before its
                // bar is used.
                if (def.IsBoss && board.Exists()) board.bossBar.Show(def, enemy.characterHealth);
            }
            Follow(Hero.CurrentAliveLeader);
            gameManager.ResetTimer();
            gameManager.NotInBattle = false;
            gameManager.AutoUseSkill = Client.Game.IsAutoFight;
            gameManager.AutoFindPath = true;
        }

        private static void Toughen(CharacterCom fighter)
        {
            fighter.characterHealth.HPMax *= Toughness;
            // Filled after the maximum has grown: 1000 becomes 4000 of 4000.
            fighter.characterHealth.HP = fighter.characterHealth.HPMax;
            fighter.characterAi.IsEnabled = fighter.characterAi.AutoFindPath = fighter.characterAttack.AutoFindTarget = true;
        }

        private void OnDead(Type kind, CharacterCom who, CharacterCom? murderer)
        {
            // Defeat is tested first, so if both sides are down at once the fight is lost.
            // Otherwise the last enemy's death wins it, and a hero's death moves the camera to
            // whoever leads now.
            if (Hero.CurrentAliveLeader is null) gameManager.GameFail();
            else if (!Enemy.enemies.Exists(static enemy => enemy.Exists() && enemy.characterHealth.isAlive)) gameManager.GameWin(murderer);
            else if (who is Hero && Hero.Led is { } led) BrsCamera.Instance.SetTarget(led, lerp: true);
        }

        /// <summary>
        /// Takes the first five enemy records and needs at least that many.
        /// </summary>
        public override void GameWinDelay() => DamageDialog.Show(UIInterface.MineDamageStatis, UIInterface.EnemyDamageStatis[..5]);
        public override void GameFailDelay() => UI.Interface.ShowDefeat();
        public override void GameTimeUpDelay() => UI.Interface.ShowTimeUp();
    }
}

/// <summary>Ranks whichever team fights.</summary>
public class GalleryDamage : RealTimeDamage
{
    /// <summary>
    /// Looked up at each access, so a team set after this component appeared is still found.
    /// </summary>
    protected override TeamInfo? Team => Client.Game.GameInfo.Team;
}
