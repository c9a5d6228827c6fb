namespace GameClient;

public enum EthincType { None, Human, Monster, Immortal }

/// <summary>
/// A hero as he can be owned. Of those who can be won there are up to <see cref="ModHero.MAX_HERO_COUNT"/> copies, each
/// with a number of its own: the catalogue's times 1000, and the copy's. All others have the catalogue's number.
/// </summary>
public class HeroData(int id, BaseHeroData data)
{
    public int ID { get; } = id;

    /// <summary>The row of the catalogue.</summary>
    public BaseHeroData Data { get; } = data;
    public string NameColored => Data.Name;

    public EthincType Ethnic =>
        (Data.HeroType & 0x80) != 0 ? EthincType.Human
        : (Data.HeroType & 0x100) != 0 ? EthincType.Monster
        : (Data.HeroType & 0x200) != 0 ? EthincType.Immortal
        : EthincType.None;

    public string EthincName => Ethnic switch { EthincType.Human => "人", EthincType.Monster => "妖", EthincType.Immortal => "仙", _ => "无" };

    /// <summary>The player's own hero of this number.</summary>
    public HeroInfo? MyInfo => Client.Me.GetMyHero(ID);
    public bool IsHero => Data.IsHero;
    public bool IsGirl => Data.IsGirl;
    public int NowSoulStone => Data.SoulStone?.NowAmount ?? 0;
}
