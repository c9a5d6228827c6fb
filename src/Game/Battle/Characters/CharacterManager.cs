using System.Numerics;
using Engine;
using Game;

/// <summary>Knows who is on the field, by sides, and keeps the templates that a battle makes its fighters and skills from.</summary>
public partial class CharacterManager : Singleton<CharacterManager>
{
    private static Dictionary<CharacterUnion, List<CharacterCom>>? sides;

    /// <summary>For enemies who are made from a hero.</summary>
    public float enemyScaleWhenIsHero = 1.2f, enemyHealthFactorWhenIsHero = 5;

    public readonly Dictionary<string, CharacterCom> preloadedCharacter = [];

    /// <summary>Null for a name without a template, so that it is only looked for once.</summary>
    public readonly Dictionary<string, SkillBase?> preloadedSkillBase = [];

    [State] private readonly Stack<Action> undoing = [];

    /// <summary>The state component of everybody, in the order of arrival. A side whose last one has died stays, empty.</summary>
    public static Dictionary<CharacterUnion, List<CharacterCom>> allCharacters => sides ??= [];

    protected override void OnStarted()
    {
        GameEvent.Ins.OnCharacterSpawn += (_, character) => TryAddCharacter(character.characterState);
        GameEvent.Ins.OnCharacterDead += (_, character, _) => allCharacters.GetValueOrDefault(character.characterState.union)?.Remove(character.characterState);
    }

    protected override void OnDestroyed()
    {
        preloadedCharacter.Clear();
        allCharacters.Clear();
        while (undoing.TryPop(out var undo)) undo();
    }

    /// <summary>Templates outlive the scene, so what a fight changes in them has to be put back.</summary>
    public static void UndoAtEnd(Action undo) => Ins.undoing.Push(undo);

    public static void TryAddCharacter(CharacterState c)
    {
        var side = allCharacters.Opt(c.union);
        if (!side.Contains(c)) side.Add(c);
    }

    /// <summary>Loads characters and their skills before they are needed.</summary>
    public static void LoadPreloadPrefabs(IEnumerable<string> names)
    {
        foreach (var name in names) Preload(name);
    }

    private static CharacterCom Preload(string name)
    {
        if (Ins.preloadedCharacter.TryGetValue(name, out var known)) return known;
        if (Load(name) is not { } template)
        {
            Log.Error($"There is no character called {name}");
            template = Load("base")!;
        }
        foreach (var slot in template.characterAttack.AttackSlots.Concat(template.characterSkill.skillSlots))
            if (slot.skillObjectName.Length > 0) GetPreloadSkill(slot.skillObjectName);
        return Ins.preloadedCharacter[name] = template;

        static CharacterCom? Load(string name) => UResources.Load<SceneObject>("hero/" + name)?.Get<CharacterCom>();
    }

    /// <summary>A live copy of a character. A plain figure stands in for one who has no template.</summary>
    public static SceneObject InsCharacterFromPreload(string name, Vector3 pos, Quaternion rot)
    {
        var copy = Templates.Copy(Preload(name).Host);
        copy.Position = pos;
        copy.Rotation = rot;
        return World.Enter(copy);
    }

    /// <summary>A skill's template, or null. At its first use one copy is laid ready, so that no cast has to make it.</summary>
    public static SkillBase? GetPreloadSkill(string name)
    {
        if (Ins.preloadedSkillBase.TryGetValue(name, out var skill)) return skill;
        skill = Ins.preloadedSkillBase[name] = GameObjectUtility.LoadSkillFromUpdate(name);
        if (skill is { needPreload: true }) Pool.DespawnSkill(Game.Pool.SpawnSkill(skill.Host));
        return skill;
    }
}
