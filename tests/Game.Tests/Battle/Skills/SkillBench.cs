namespace Tests.Battle;

using System.Numerics;
using Engine;
using Game;
using GameClient;

/// <summary>
/// Five who stand still and have round numbers, for trying the parts of skills. All have 100 attack, 1000 life at most and no armour.
/// <code>
///  User     human      (0, 0)    500 life       Near    human           (0, 2)   500 life, the cast's target
///  Ally     human     (-2, -2)   400 life       Far     monster         (0, 4)   300 life
///                                               Aside   monster, woman  (4, 0)   800 life
/// </code>
/// A cast has the earning 1 and the parameters 1, 2 and 50, and aims at Near's feet.
/// </summary>
public sealed class SkillBench : IDisposable
{
    private static readonly (float x, float z, float life)[] Stands = [(0, 0, 500), (-2, -2, 400), (0, 2, 500), (0, 4, 300), (4, 0, 800)];

    private readonly WrittenFiles written = new();
    private readonly List<string> failures = [];

    public GameHost Game { get; } = new();
    public CharacterCom[] All { get; private set; } = [];
    public CharacterCom User => All[0];
    public CharacterCom Ally => All[1];
    public CharacterCom Near => All[2];
    public CharacterCom Far => All[3];
    public CharacterCom Aside => All[4];

    /// <summary>The last cast.</summary>
    public SkillBase Skill { get; private set; } = null!;

    public SkillBench()
    {
        Game.Login();
        Resources.AddSource(written);
    }

    public void Stage()
    {
        var fight = new StagedFight(Game, [8001, 8013], [9001, 9004, 9010], automatic: false);
        Client.Game.Restraint = 0;
        Client.Game.Critical = 2;
        All = [.. fight.Heroes, .. fight.Enemies];
        foreach (var (fighter, (x, z, life)) in All.Zip(Stands))
        {
            fighter.characterSkill.DespawnAllSkill(true);
            fighter.characterBuff.RemoveBuff();
            fighter.Host.Position = new Vector3(x, fighter.Position.Y, z);
            Even(fighter);
            fighter.characterHealth.HP = life;
        }
        User.Host.Rotation = Quaternion.Identity;
    }

    private static void Even(CharacterCom fighter)
    {
        var (attack, health) = (fighter.characterAttack, fighter.characterHealth);
        attack.Power = attack.originPower = 100;
        health.HPMax = health.originHPMax = 1000;
        attack.Critical = attack.originCritical = attack.CriticalLv = attack.OriginCriticalLv = attack.Hit = attack.OriginHit = 0;
        health.Armor = health.originArmor = health.dodge = health.originDodge = health.DeDamage = health.OriginDeDamage = 0;
        health.Vampire = health.originVampire = health.DeCritical = health.OriginDeCritical = 0;
    }

    /// <summary>Writes a template and gives its path.</summary>
    /// <param name="parts">As in <c>SkillAffectUserAtSpawned; SkillCureSimple power='5'</c>.</param>
    public string Write(string parts, string root = "", string children = "")
    {
        var path = $"skill/tried{written.Texts.Count}";
        var components = string.Concat(parts.Split("; ").Select(part => $"<with.{part}/>"));
        written.Texts[path + ".xml"] = $"<Node like='skill/base/self' lasts='99' {root}>{components}{children}</Node>";
        return path;
    }

    /// <param name="slot">Lends its numbers in place of the round ones.</param>
    public SkillBase Cast(string path, CharacterCom? user = null, bool isPassive = false, CharacterSkillSlot? slot = null)
    {
        user ??= User;
        var cast = new Game.SkillInfo([1, 2, 50], 0)
        {
            user = user, target = Near, position = Near.Position, skillMountPoint = user.Host, attackEarning = 1, isPassive = isPassive,
        };
        if (slot is not null)
        {
            cast.args = slot.args;
            cast.attackEarning = slot.attackEarning;
            cast.ClientInfo = slot.clientInfo;
            cast.isPassive = slot.isPassive;
        }
        return Skill = SkillBase.SpawnSkill(Resources.Load<SceneObject>(path)!.Get<SkillBase>()!, cast, true);
    }

    /// <summary>Casts a skill of the tables with its own numbers.</summary>
    public SkillBase Cast(SkillData skill)
    {
        var slot = new CharacterSkillSlot { isPassive = !skill.Initiative };
        slot.InitData(new GameClient.SkillInfo(skill.ID), 0, User);
        return Cast("skill/" + skill.Prefab, slot: slot);
    }

    /// <summary>All that the tables know of.</summary>
    public static List<SkillData> BattleSkills() => [.. File.ReadLines(Path.Combine(GameHost.Content, "../../content/tables/HeroSkill.csv"))
        .Select(line => int.TryParse(line.Split(',')[0], out int id) ? Client.Skill.Item(id) : null).OfType<SkillData>().Where(skill => skill.IsGameSkill)];

    /// <summary>Casts on a fresh stage and lets a second pass; then does something and asks.</summary>
    public void Holds(string parts, Func<bool> holds, Action? before = null, Action? then = null, float seconds = 1, string root = "", string children = "")
    {
        Stage();
        before?.Invoke();
        Cast(Write(parts, root, children));
        if (seconds > 0) Game.Play(seconds);
        then?.Invoke();
        if (!holds()) failures.Add($"{parts}: lives are {string.Join(' ', Lives)}");
    }

    /// <param name="changes">Of each one's life, in the order of <see cref="All"/>. Hits stray by five percent.</param>
    public void Changes(string parts, float[] changes, Action? before = null, Action? then = null, float seconds = 1, string root = "") =>
        Holds(parts, () => Lives.Select((life, i) => Math.Abs(life - Stands[i].life - changes[i]) <= Math.Abs(changes[i]) * 0.051f + 0.01f).All(fits => fits),
            before, then, seconds, root);

    private IEnumerable<float> Lives => All.Select(fighter => fighter.characterHealth.HP);

    /// <summary>Near hits the caster.</summary>
    public void Hurt(float damage, bool critical = false) => User.characterHealth.Damage(critical, damage, false, Near);

    /// <summary>The caster begins a normal attack.</summary>
    public void Attack() => User.characterAttack.DoAttack?.Invoke();

    /// <summary>One more enemy enters the battle.</summary>
    public CharacterCom Arrive()
    {
        var enemy = Enemy.CreateEnemy(new Vector3(-4, 0, 4), Quaternion.Identity, new EnemyDef(new Fighter("9001").Make(20)))!;
        enemy.ActiveSelf();
        enemy.characterAi.IsEnabled = enemy.characterAttack.AutoFindTarget = false;
        Game.Step();
        return enemy;
    }

    public void Dispose()
    {
        Game.Dispose();
        Assert.True(failures.Count == 0, string.Join('\n', failures));
    }
}
