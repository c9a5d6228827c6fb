using System.Numerics;
using Engine;
using Game;

/// <summary>
/// The heroes as one marching body, for scripted stretches of road: it walks to the road's end, each member at his own offset from it,
/// slows when a fight is near, stands while it lasts, and gathers afterwards. Whoever makes it tells it of these moments.
/// </summary>
public class HeroGroup : Component
{
    private const int TeamSize = 5;
    private const float DefaultRoadLength = 180, HeadStart = 5, PaceBeforeBattle = 0.9f;

    public static HeroGroup? instance => Newest.Of<HeroGroup>();

    /// <summary>In the order of joining.</summary>
    [State] public readonly List<HeroFormationController> players = [];

    /// <summary>Those who are told when the heroes come near.</summary>
    [State] public readonly List<Enemy> enemies = [];
    public float groupMoveSpeed = 5, alreadyArriveDistance = 0.2f;
    [State] public bool inBattle;
    [State] public NavAgent agent;

    [State]
    public Vector3 RoadLineEndPoint
    {
        get;
        set
        {
            field = value;
            if (agent is { IsEnabled: true }) agent.SetDestination(value);
        }
    }

    /// <summary>Null when there is one already.</summary>
    /// <param name="endPoint">Straight on along the world's forward axis, when left out.</param>
    public static SceneObject? CreateHeroGroup(Vector3 position, Quaternion rotation, Vector3? endPoint = null)
    {
        if (instance.Exists())
        {
            Log.Error("heroGroup already exists");
            return null;
        }
        var group = World.Enter(new SceneObject(nameof(HeroGroup)) { Position = position, Rotation = rotation });
        group.Add<HeroGroup>().RoadLineEndPoint = endPoint ?? position + DefaultRoadLength * Vector3.UnitZ;
        return group;
    }

    protected override void OnCreated()
    {
        agent = Host.Add<NavAgent>();
        agent.stoppingDistance = alreadyArriveDistance;
        agent.radius = 0;
        agent.IsEnabled = false;
    }

    protected override void OnStarted() => OnBattleOver();

    public void AddHero(Hero hero) => AddHero(hero.Host.GetOrAdd<HeroFormationController>());

    public void AddHero(HeroFormationController controller)
    {
        if (!players.Contains(controller)) players.Add(controller);
        controller.characterControl.ChangeMoveSpeed(groupMoveSpeed, true, 0);
    }

    /// <summary>Centres the members on the body along the road, a few steps ahead of it; where they stand then is their place.</summary>
    public void Realign()
    {
        if (players.Count == 0) return;
        var shift = players.Count <= TeamSize ? Host.Position.Z - players.Average(member => member.Position.Z) : 0;
        foreach (var member in players)
        {
            member.Host.Position += shift * Vector3.UnitZ + HeadStart * Host.Forward;
            member.relativeLocationWithGroup = member.Position - Host.Position;
        }
        players[0].Get<Hero>()?.SetControled();
    }

    public void MoveForwardWithSpeed(float speed)
    {
        agent.speed = speed;
        if (agent.IsEnabled) agent.SetDestination(RoadLineEndPoint);
    }

    public void OnBattlePreparationEnter()
    {
        agent.speed = groupMoveSpeed * PaceBeforeBattle;
        players.ForEach(member => member.OnBattlePreparationEnter());
        enemies.ForEach(enemy => enemy.OnBattlePreparationEnter());
    }

    public void OnBattleEnter()
    {
        agent.IsStopped = inBattle = true;
        players.ForEach(member => member.OnBattleEnter());
    }

    /// <summary>Passed over while the manager says that a fight goes on.</summary>
    public void OnBattleOver()
    {
        if (!GameManager.ins.NotInBattle) return;
        agent.IsEnabled = true;
        agent.IsStopped = false;
        inBattle = false;
        MoveForwardWithSpeed(groupMoveSpeed);
        players.ForEach(member => member.OnBattleOver());
    }
}
