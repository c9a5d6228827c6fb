namespace Tests.Battle;

using Engine;
using Game;
using GameClient;
using GameUI;
using LocalServer;

/// <summary>
/// One fight that its seed decides wholly: mode, teams, place, speed and dice. The mode's own class runs it in its own scene; only the map is
/// the test's, and notes the ends that a real one would tell the server.
/// </summary>
public abstract partial class RandomFight
{
    /// <summary>Seconds after which a fight without a clock is given up, and those in which somebody's life must change.</summary>
    private const float Patience = 180, LongestLull = 45;

    private static readonly int[] Heroes = [.. Enumerable.Range(8001, 20)];
    private static readonly int[] Anybody = [.. Heroes, .. Enumerable.Range(9001, 15), .. Enumerable.Range(9019, 27)];

    private static readonly (GameMode Mode, Func<RandomFight> Make)[] Kinds =
    [
        (GameMode.Campaign, () => new CampaignBoss()), (GameMode.Arena, () => new Duel()), (GameMode.Mine, () => new Duel()),
        (GameMode.Glory, () => new Duel()), (GameMode.Conquest, () => new Conquest()), (GameMode.Trial, () => new Trial()),
        (GameMode.Maze, () => new Maze()), (GameMode.WorldBoss, () => new BossRoom()), (GameMode.Defense, () => new Defense()),
        (GameMode.Tutorial, () => new Tutorial()),
    ];

    private readonly List<string> ends = [];
    private readonly List<Action> whenOver = [];
    private GameHost game = null!;
    private Random dice = null!;
    private int seed, level;

    /// <summary>Two runs of a seed agree in all of it.</summary>
    public record Outcome(GameMode Mode, string End, int Frames, double Life);

    public GameMode Mode { get; private set; }

    private static IEnumerable<CharacterCom> Fighters => CharacterManager.allCharacters.Values.SelectMany(side => side).Where(who => who.Exists());

    public static GameHost Begin()
    {
        var game = new GameHost();
        game.Begin(level: 100, Population.Quiet);
        game.Login();
        game.Expect("汇报伤害失败");
        // Each mode is handed its heroes past the board that saves them.
        game.ExpectDifference("idle team", "trial team", "maze team");
        return game;
    }

    public static RandomFight Draw(GameHost game, int seed)
    {
        var (mode, make) = Kinds[seed % Kinds.Length];
        var fight = make();
        fight.game = game;
        fight.seed = seed;
        fight.Mode = mode;
        fight.dice = new Random(seed);
        fight.level = fight.dice.Next(1, 101);
        return fight;
    }

    /// <summary>Where the mode looks for the player's heroes.</summary>
    protected virtual TeamInfo Team => field ??= new TeamInfo();

    /// <summary>With its enemies.</summary>
    protected abstract MapInfo MakeMap();

    protected virtual string SceneOf(MapInfo map) => map.Data.SceneName;

    /// <summary>What the player or a script does when the loading bar has gone.</summary>
    protected virtual void Open() { }

    /// <summary>Neither side can kill the other, and no clock decides.</summary>
    protected virtual void GiveUp() => Assert.Fail("The clock hasn't ended the fight");

    public Outcome PlayOut()
    {
        Enter();
        var (frames, life, lastChange, start) = (0, 0.0, Clock.GameTime, Clock.GameTime);
        for (; ends.Count == 0; frames++)
        {
            game.Step();
            if (game.UnexpectedErrors.FirstOrDefault() is { } error) Assert.Fail(error);
            if (Fighters.FirstOrDefault(IsBroken) is { } broken) Assert.Fail($"{broken.Host.Name} has a number that isn't one");
            if (Fighters.Sum(who => (double)who.characterHealth.HP) is var now && now != life)
            {
                life = now;
                lastChange = Clock.GameTime;
            }
            if (Clock.GameTime - lastChange > LongestLull) Assert.Fail($"Nobody fights: {string.Join(", ", Fighters.Select(Describe))}");
            Assert.True(frames < 60 * Patience, "It doesn't end");
            if (Clock.GameTime - start > Patience && ends.Count == 0) GiveUp();
        }
        game.Play(4);
        Leave();
        Assert.Empty(game.UnexpectedErrors);
        lock (game.Log) game.Log.Clear();
        return new(Mode, Assert.Single(ends), frames, life);
    }

    private void Enter()
    {
        Dice.Seed(seed);
        Team.SetHeros(DrawTeam());
        var (battle, map) = (Client.Game, MakeMap());
        battle.MapInfo = map;
        battle.Mode = Mode;
        battle.GameInfo.Team = Team;
        battle.TimeLimit = dice.Next(4) == 0 ? dice.Next(3, 20) : battle.DefaultTimeLimit;
        battle.GameInfo.MakeExtraEffect();
        Dice.Seed(seed);
        Scenes.Load(SceneOf(map));
        game.Step();
        battle.OnLoadFinish();
        UIInterface.ToggleAutoAttack(true);
        UIInterface.ToggleBoostGame(map.CanBoostFight && dice.Next(2) == 0);
        Open();
    }

    private void Leave()
    {
        whenOver.ForEach(undo => undo());
        Client.Game.CloseMap();
        Scenes.Load(UISceneName.SCENE_EMPTY);
        UI.Dialog.ClearUI();
        Clock.TimeScale = 1;
        game.WaitForAnswers();
    }

    private static string Describe(CharacterCom who) =>
        $"{who.Host.Name} {Enum.GetValues<CharacterFSM.State>().First(who.characterState.IsCurrentState)} at {who.Position:0.0}";

    private static bool IsBroken(CharacterCom who) => !float.IsFinite(
        who.characterHealth.HP + who.characterHealth.HPMax + who.characterHealth.Armor + who.characterAttack.Power + who.Position.LengthSquared());

    /// <summary>For the modes that tell their end by an event.</summary>
    private void EndsWith(EventEnum type, Func<object?[], string> name)
    {
        Client.EventMgr.AddListener(type, Note);
        whenOver.Add(() => Client.EventMgr.RemoveListener(type, Note));

        void Note(EventEnum _, object?[] args) => ends.Add(name(args));
    }

    private T OneOf<T>(IEnumerable<T> all) => all.ElementAt(dice.Next(all.Count()));

    private HeroInfo DrawFighter(int[] from) => new Fighter($"{OneOf(from)}", Rank: dice.Next(1, 5)).Make(level);

    private List<HeroInfo> DrawTeam() => [.. Enumerable.Range(0, dice.Next(1, 6)).Select(_ => DrawFighter(Heroes)).DistinctBy(hero => hero.Data.ID)];

    /// <summary>Up to eight, of whom the first may be a boss.</summary>
    private EnemyGroup DrawWave() => new()
    {
        Enemys = [.. Enumerable.Range(0, dice.Next(1, 9)).Select(i => new EnemyDef(DrawFighter(Anybody)) { BossType = (BossType)dice.Next(i == 0 ? 3 : 1) })],
    };

    /// <summary>For the maps of the tables, whose enemies are what they are: the heroes come within ten levels of them.</summary>
    private void Match(MapData place)
    {
        level = Math.Clamp(place.LevelData!.Enemies.Max(enemy => enemy.Level) + dice.Next(-10, 11), 1, 100);
        Team.SetHeros(DrawTeam());
    }
}
