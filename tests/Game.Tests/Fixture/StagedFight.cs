namespace Tests;

using System.Numerics;
using Engine;
using Game;
using GameClient;

/// <summary>Somebody for a staged fight: a number of the catalogue, or his name.</summary>
public readonly record struct Fighter(string Who, int Level = 0, int Rank = 1, BossType Boss = BossType.Normal)
{
    public static implicit operator Fighter(int id) => new($"{id}");
    public static implicit operator Fighter(string name) => new(name);

    /// <summary>With every skill unlocked.</summary>
    public HeroInfo Make(int level)
    {
        var who = Who;
        var hero = Enumerable.Range(8001, 99).Concat(Enumerable.Range(9001, 99))
            .Select(id => (id, data: Client.Hero.Item(id) ?? Client.Hero.Item(id * 1000 + 1)))
            .FirstOrDefault(row => row.data is { Data: var data } && ($"{row.id}" == who || data.Name == who)).data;
        var info = new HeroInfo(hero?.ID ?? int.Parse(who), Rank, 0, Level > 0 ? Level : level, 0, 0, 0, 1, null);
        foreach (var skill in info.Skills)
        {
            skill.Unlocked = true;
            skill.BaseLevel = 1;
        }
        info.CalcProperty();
        return info;
    }
}

/// <summary>
/// Two sides on a clearing of the road, without screens or server. One login serves any number of them:
/// <c>var fight = new StagedFight(game, ["云归鹤", 8003], [9001, 9001]); fight.PlayOut();</c>
/// </summary>
public sealed class StagedFight
{
    private readonly GameHost game;
    private readonly Rules rules;

    public List<Hero> Heroes { get; } = [];

    /// <summary>Heroes of the catalogue who stand here are larger and tougher, as in waves.</summary>
    public List<Enemy> Enemies { get; } = [];

    /// <summary>"Win", "Fail" or "TimeUp", for each end that was reported.</summary>
    public List<string> Ends => rules.Ends;

    /// <param name="automatic">False: nobody walks, strikes or casts until the test tells him to, or calls <see cref="Unleash"/>.</param>
    /// <param name="apart">Metres between the two leaders.</param>
    /// <param name="road">The scene, one that is like Battle/Road.</param>
    public StagedFight(GameHost game, Fighter[] heroes, Fighter[] enemies, int level = 20, int seed = 1, bool automatic = true, float apart = 6,
        string road = "road")
    {
        this.game = game;
        if (!Client.Inited) game.Login();
        rules = new Rules(this);
        Client.Game.MapInfo = new Map(rules);
        Client.Game.Mode = GameMode.None;
        Client.Game.TimeLimit = Client.Game.DefaultTimeLimit;
        Scenes.Load(road);
        game.Step();
        Dice.Seed(seed);
        rules.Place([.. heroes.Select(hero => hero.Make(level))], [.. enemies.Select(enemy => new EnemyDef(enemy.Make(level)) { BossType = enemy.Boss })], apart);
        Unleash(automatic);
        game.Step();
    }

    /// <summary>Lets everybody fight by himself, or nobody.</summary>
    public void Unleash(bool automatic = true)
    {
        foreach (var fighter in Heroes.Concat<CharacterCom>(Enemies))
            fighter.characterAi.IsEnabled = fighter.characterAi.AutoFindPath = fighter.characterAi.AutoUseSkill =
                fighter.characterAttack.AutoFindTarget = automatic;
    }

    /// <summary>Until one side has fallen or the time is up; gives which.</summary>
    public string PlayOut(float step = 1 / 30f)
    {
        game.Until(() => Ends.Count > 0, Client.Game.TimeLimit + 30, step);
        return Ends[0];
    }

    private sealed class Map(Rules rules) : HelpMapInfo(new MapData())
    {
        public override GameModeBase CreateMode() => rules;
    }

    private sealed class Rules(StagedFight fight) : GameModeBase
    {
        public List<string> Ends { get; } = [];

        public void Place(HeroInfo[] heroes, EnemyDef[] enemies, float apart)
        {
            DamageStatis = new DamageStatis();
            GameEvent.Ins.OnCharacterDead += OnDead;
            CharacterManager.LoadPreloadPrefabs([.. heroes.Concat(enemies.Select(enemy => enemy.HeroInfo!)).Select(hero => hero.Data.Data.Prefab)]);
            var stand = new SceneObject("Stand", gameManager.Host) { Position = new Vector3(0, 0, -apart / 2) };
            foreach (var (slot, hero) in heroes.Index()) fight.Heroes.Add(SpawnHero(hero, slot, stand)!);
            foreach (var (i, def) in enemies.Index())
            {
                var place = new Vector3((i % 3 == 2 ? -1 : i % 3) * 2, 0, apart / 2 + i / 3 * 1.5f);
                fight.Enemies.Add(Enemy.CreateEnemy(place, Angles3.ToRotation(new Vector3(0, 180, 0)), def)!);
                fight.Enemies[i].ActiveSelf();
            }
            Follow(Hero.CurrentAliveLeader);
            gameManager.ResetTimer();
            gameManager.NotInBattle = false;
        }

        private void OnDead(Type kind, CharacterCom who, CharacterCom? murderer)
        {
            if (who is Enemy && !fight.Enemies.Exists(enemy => enemy.characterHealth.isAlive)) gameManager.GameWin(murderer);
            else if (who is Hero && Hero.CurrentAliveLeader is null) gameManager.GameFail();
        }

        public override void GameWinDelay() => Ends.Add("Win");
        public override void GameFailDelay() => Ends.Add("Fail");
        public override void GameTimeUpDelay() => Ends.Add("TimeUp");
    }
}
