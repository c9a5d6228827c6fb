namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>Up to five heroes, the leader first; a slot may be empty.</summary>
public class TeamInfo
{
    public List<HeroInfo?> Heros { get; } = [];
    public int TotalBattlePoint => Heros.Sum(hero => hero?.BattlePoint ?? 0);
    public bool IsInTeam(int heroId) => Heros.Exists(hero => hero?.Data.ID == heroId);

    /// <summary>A hero whom the catalogue lacks leaves his place empty.</summary>
    /// <param name="json">For each place the number of an own hero, a whole hero, or null.</param>
    public void LoadHero(JArray json)
    {
        Heros.Clear();
        foreach (var hero in json)
        {
            var info = hero.GetObject() is { } other ? new HeroInfo(other) : Client.Me.GetMyHero(hero.OptInt());
            Heros.Add(info?.Data is null ? null : info);
        }
    }
}
