using Engine;
using Game;
using GameClient;

/// <summary>
/// How much a fighter wants to attack each of his opponents: what they draw by themselves, and what they have earned by hurting
/// him. It steers him in campaign, arena and trial; a taunt does so everywhere.
/// </summary>
public class Hatred
{
    public readonly CharacterCom User;

    /// <summary>What he draws from every opponent, and what he earns for each point of damage.</summary>
    public float BaseHatredValue, HatredEarning;
    public bool TakeEffect;

    /// <summary>By the opponent's health component; a hit that names another of his components earns nothing.</summary>
    public readonly OrderedDictionary<CharacterCom, float> HatredDict = [];

    private readonly GameEvent events = GameEvent.Ins;

    public Hatred(CharacterCom user)
    {
        User = user;
        if (user.characterState.heroInfo?.Data.Data is { } hero)
        {
            BaseHatredValue = hero.BaseHatred;
            HatredEarning = hero.AttackHatred;
        }
        foreach (var side in CharacterManager.GetAllEnemy(user).Values)
            foreach (var enemy in side) HatredDict.TryAdd(enemy.characterHealth, 0);
        events.OnCharacterSpawn += OnCharacterSpawn;
        events.OnCharacterDead += OnCharacterDead;
        user.characterHealth.doDeath += _ => StopListening();
        user.characterHealth.doHurt += (_, damage, murderer, _, _) => Remember(murderer, damage);
        SetFactor();
    }

    internal void StopListening()
    {
        events.OnCharacterSpawn = (events.OnCharacterSpawn - OnCharacterSpawn)!;
        events.OnCharacterDead = (events.OnCharacterDead - OnCharacterDead)!;
    }

    public void SetFactor()
    {
        var mode = GameManager.ins?.GameMode;
        TakeEffect = mode is GameMode.Campaign or GameMode.Arena or GameMode.Trial;
        if (mode == GameMode.Trial && User.Host.Tag != LayerManager.ins.playerTag)
        {
            BaseHatredValue = 0;
            HatredEarning = 1;
        }
    }

    public void OnCharacterSpawn(Type kind, CharacterCom c)
    {
        if (User.IsEnemy(c) && !c.IsDestructible) HatredDict.TryAdd(c.characterHealth, 0);
    }

    public void OnCharacterDead(Type kind, CharacterCom c, CharacterCom? murderer) => HatredDict.Remove(c.characterHealth);

    private void Remember(CharacterCom? murderer, float damage)
    {
        if (murderer is not null && HatredDict.ContainsKey(murderer)) HatredDict[murderer] += GameFormula.CalcHatred(User, murderer, damage);
    }

    public float GetHatred(CharacterCom target) => Weigh(target.characterHealth, HatredDict.GetValueOrDefault(target.characterHealth), Taunter);

    /// <summary>Null when nobody has any.</summary>
    public CharacterCom? GetMaxHatredCharacter()
    {
        var taunter = Taunter;
        if (!TakeEffect && taunter is null) return null;
        CharacterCom? best = null;
        float most = 0;
        foreach (var (opponent, earned) in HatredDict)
            if (Weigh(opponent, earned, taunter) is var threat && threat > most)
            {
                best = opponent;
                most = threat;
            }
        return best;
    }

    private CharacterCom? Taunter => User.characterBuff.buffSarcasm is { isAffect: true } taunt ? taunt.source?.characterHealth : null;

    private float Weigh(CharacterCom opponent, float earned, CharacterCom? taunter) =>
        opponent == taunter ? float.PositiveInfinity : TakeEffect && opponent.characterAttack.Hatred is { } his ? his.BaseHatredValue + earned : 0;
}
