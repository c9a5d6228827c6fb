/*
 * Drops random skill eggs into the boss's room through an IEggsShower, with a random wait before
 * each. Ins finds the spawner on the game manager or adds one there; Init must supply the waits,
 * the shower and the container before StartSpawn, whose loop depends on them.
 */
namespace Game;

using System.Collections;
using Engine;
using GameClient;

/// <summary>A skill that drops into the room, for whoever taps it in time.</summary>
public class WorldBossEgg(int eggID, float duration)
{
    public int EggID => eggID;
    public SkillData SkillData { get; } = Client.Skill.Item(eggID)!;

    /// <summary>Seconds that it lies there.</summary>
    public float Duration => duration;
}

public class EggsContainerBase
{
    public List<WorldBossEgg> Eggs { get; } = [];

    /// <summary>
    /// Eggs must hold at least one entry, since an empty list has no index to give.
    /// </summary>
    public virtual WorldBossEgg GetNextEggs() => Eggs[Dice.Range(0, Eggs.Count)];
}

public class WorldBossEggsContainer : EggsContainerBase
{
    private const int FirstEgg = 907131, Kinds = 6;
    private const float duration = 5;

    /// <summary>
    /// Gives the IDs 907131 to 907136; each must be a known skill, as its SkillData is looked up
    /// here.
    /// </summary>
    public WorldBossEggsContainer() => Eggs.AddRange(Enumerable.Range(FirstEgg, Kinds).Select(id => new WorldBossEgg(id, duration)));
}

/// <summary>Drops an egg now and then, for as long as the scene stands.</summary>
public class EggsSpawner : Component
{
    [State] private float minInterval, maxInterval;
    [State] private IEggsShower shower;
    [State] private EggsContainerBase eggsContainer;

    public static EggsSpawner Ins => GameManager.ins.Get<EggsSpawner>() ?? GameManager.ins.Host.Add<EggsSpawner>();

    public void Init(float minInterval, float maxInterval, IEggsShower shower, EggsContainerBase container)
    {
        this.minInterval = minInterval;
        this.maxInterval = maxInterval;
        this.shower = shower;
        eggsContainer = container;
    }

    /// <summary>
    /// A second call without StopSpawn would run two loops side by side.
    /// </summary>
    public void StartSpawn() => this.StartRoutine(Spawn());
    public void StopSpawn() => this.StopRoutines();

    private IEnumerator Spawn()
    {
        while (true)
        {
            // The wait comes first, so no egg falls at the very start, and its length is drawn
            // anew each round.
            yield return Wait.Seconds(Dice.Range(minInterval, maxInterval));
            shower.ShowNewEggs(eggsContainer.GetNextEggs());
        }
    }
}
