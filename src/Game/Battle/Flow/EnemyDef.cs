/*
 * Describes an enemy by hero ID and strength, set by the caller or taken from a HeroInfo; the
 * catalogue entry is looked up by ID at each read.
 */
namespace GameClient;

public enum BossType { Normal, Elite, Nightmare }

/// <summary>An enemy of a wave: which hero he is, and how far he has come.</summary>
public class EnemyDef
{
    public int ID { get; set; }
    public int Rank { get; set; }
    public int Rating { get; set; }
    public int Level { get; set; }
    public BossType BossType { get; set; }
    public HeroInfo? HeroInfo { get; set; }

    public EnemyDef() { }
    public EnemyDef(HeroInfo hero) => (ID, Rank, Rating, Level, HeroInfo) = (hero.Data.ID, hero.Rank, hero.Rating, hero.Level, hero);

    public HeroData? HeroData => Client.Hero.Item(ID);
    public string BossTag => BossType switch { BossType.Nightmare => "噩梦", BossType.Elite => "精英", _ => "小怪" };

    /// <summary>
    /// An ID without a catalogue entry still gets an icon, built from an empty picture value.
    /// </summary>
    public HeroIcon GetIcon() => new(HeroData?.Data.Icon ?? new()) { Level = Level, Rank = Rank };
}
