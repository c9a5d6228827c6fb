/*
 * Keeps a damage ranking for each union, fed by the two game events that the constructor
 * subscribes to. A spawn enters the character's hero with 0, and a hurt adds to the murderer's
 * record; both go through AddDamage, which keeps the list sorted, so readers needn't sort. Records
 * are found by HeroInfo, and a character without one isn't listed.
 */
namespace Game;

using GameClient;
using NorPlugin.Data.Json;

/// <summary>Who has dealt how much in this battle. Everybody is listed from the moment he appears.</summary>
public class DamageStatis
{
    public Dictionary<CharacterUnion, UnionDamageStatis> DamageStatisUnions { get; } = [];

    public DamageStatis()
    {
        GameEvent.Ins.OnCharacterSpawn += OnSpawn;
        GameEvent.Ins.onCharacterHurt += OnHurt;
    }

    /// <summary>The most first.</summary>
    public List<HeroDamageStatis> MineDamages => Of(CharacterUnion.Union_2);
    public List<HeroDamageStatis> EnemyDamages => Of(CharacterUnion.Union_4);
    public float MineTotalDamage => MineDamages.Sum(record => record.Damage);

    /// <summary>Lets all begin anew, so that what they dealt on their way to a boss doesn't count against him.</summary>
    public void Forget()
    {
        // Zeroing the records in place keeps the heroes listed, and equal amounts leave the order
        // valid.
        foreach (var side in DamageStatisUnions.Values)
            foreach (var record in side.HeroDamages) record.ResetDamage();
    }

    /// <summary>
    /// Hands out the live list, which later hits reorder, or a new empty one for an absent side.
    /// </summary>
    private List<HeroDamageStatis> Of(CharacterUnion side) => DamageStatisUnions.GetValueOrDefault(side)?.HeroDamages ?? [];

    private void OnSpawn(Type kind, CharacterCom character)
    {
        var union = character.characterState.union;
        DamageStatisUnions.Opt(union).AddDamage(character, 0);
    }

    private void OnHurt(CharacterCom? murderer, CharacterCom suffer, float damage, bool critical, bool direct, IReadOnlyDictionary<string, object>? customArgs)
    {
        // Damage without a murderer, or from a side that has no entry yet, is dropped.
        if (murderer is not null) DamageStatisUnions.GetValueOrDefault(murderer.characterState.union)?.AddDamage(murderer, damage);
    }
}

public class UnionDamageStatis
{
    /// <summary>The most first; among equals, who came there first.</summary>
    public List<HeroDamageStatis> HeroDamages { get; } = [];

    public void AddDamage(CharacterCom murderer, float damage)
    {
        if (murderer.characterState.heroInfo is not { } hero) return;
        var place = 0;
        while (place < HeroDamages.Count && HeroDamages[place].Hero != hero) place++;
        if (place == HeroDamages.Count) HeroDamages.Add(new HeroDamageStatis(hero, 0));
        HeroDamages[place].Damage += damage;
        // Only the changed record can be out of place, so it climbs past smaller ones: 50, 30, 20
        // with 15 added to the last becomes 50, 35, 30. It never sinks, so the order relies on
        // damage not being negative.
        for (; place > 0 && HeroDamages[place].Damage > HeroDamages[place - 1].Damage; place--)
            (HeroDamages[place], HeroDamages[place - 1]) = (HeroDamages[place - 1], HeroDamages[place]);
    }
}

public class HeroDamageStatis(HeroInfo hero, float damage)
{
    public HeroInfo Hero { get; } = hero;
    public float Damage { get; set; } = damage;

    public JObject toJosn() => new() { ["Hero"] = Hero.Data.ID, ["Damage"] = Damage };
    public void ResetDamage() => Damage = 0;
}
