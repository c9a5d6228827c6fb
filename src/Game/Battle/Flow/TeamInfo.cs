namespace GameClient;

/// <summary>Up to five heroes, the leader first; a slot may be empty.</summary>
public class TeamInfo
{
    public List<HeroInfo?> Heros { get; } = [];
    public int TotalBattlePoint => Heros.Sum(hero => hero?.BattlePoint ?? 0);
    public bool IsInTeam(int heroId) => Heros.Exists(hero => hero?.Data.ID == heroId);
}
