/*
 * Describes one enemy of a layout, built from JSON, from a HeroInfo or from another entry. ToJson
 * writes the layout values back under the keys that the JSON constructor reads, but leaves out
 * HeroInfo and Rewards, which belong to a single battle. Name, picture and other catalogue data
 * aren't stored here but reached through ID.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>
/// ToJson stores the number, Nightmare as 2, so reordering would change what stored layouts mean.
/// </summary>
public enum BossType { Normal, Elite, Nightmare }

public enum AppearMode { Wait = 1, ApproachToHero, AppearWithSmoke }

/// <summary>One enemy of a layout: who he is, how strong, and how he comes in.</summary>
public class EnemyDef() : IToJson
{
    /// <summary>In the catalogue of heroes.</summary>
    public int ID;
    public int Rank, Rating, Level;
    public BossType BossType;

    /// <summary>The map's preview shows him.</summary>
    public bool IsShow;

    /// <summary>His weight when what drops is dealt out.</summary>
    public int Drop;
    /// <summary>
    /// Without this the field would be 0, which names no mode; the other constructors chain to the
    /// primary one, so it holds for them too.
    /// </summary>
    public AppearMode AppearMode = AppearMode.Wait;
    public int AppearBatch;

    /// <summary>Both are made for each battle.</summary>
    public HeroInfo? HeroInfo;
    public GameReward? Rewards;

    public HeroData? HeroData => Client.Hero.Item(ID);
    public bool IsBoss => BossType != BossType.Normal;

    /// <summary>Carries rewards that weren't dealt to him.</summary>
    public bool IsSanta => Drop == 0 && Rewards is not null;
    public string BossTag => BossType switch { BossType.Nightmare => "噩梦", BossType.Elite => "精英", _ => "小怪" };

    /// <summary>
    /// Leaves the layout values at their defaults: a normal enemy who waits, with Drop 0, so giving
    /// him Rewards makes him a Santa.
    /// </summary>
    public EnemyDef(HeroInfo hero) : this()
    {
        ID = hero.Data.ID;
        Rank = hero.Rank;
        Rating = hero.Rating;
        Level = hero.Level;
        HeroInfo = hero;
    }

    public EnemyDef(EnemyDef other) : this()
    {
        ID = other.ID;
        Rank = other.Rank;
        Rating = other.Rating;
        Level = other.Level;
        BossType = other.BossType;
        IsShow = other.IsShow;
        Drop = other.Drop;
        AppearMode = other.AppearMode;
        AppearBatch = other.AppearBatch;
        HeroInfo = other.HeroInfo;
        // Both entries now share one GameReward, so what is added through one shows in the other.
        Rewards = other.Rewards;
    }

    public EnemyDef(JObject json) : this()
    {
        ID = json["ID"].AsInt();
        Rank = json["Rank"].AsInt();
        Rating = json["Rating"].AsInt();
        Level = json["Level"].AsInt();
        BossType = json["BossType"].OptEnum(BossType.Normal);
        IsShow = json["IsShow"].OptBool();
        Drop = json["Drop"].OptInt();
        AppearMode = json["Appear"].OptEnum(AppearMode.Wait);
        AppearBatch = json["Batch"].OptInt();
    }

    /// <summary>
    /// Needs an ID that the catalogue knows, since there is no fallback picture here.
    /// </summary>
    public HeroIcon GetIcon() => new(HeroData!.Data.Icon) { Level = Level, Rank = Rank };

    public JObject ToJson()
    {
        var json = new JObject
        {
            ["ID"] = ID, ["Rank"] = Rank, ["Rating"] = Rating, ["Level"] = Level,
            ["Appear"] = (int)AppearMode, ["BossType"] = (int)BossType, ["Batch"] = AppearBatch,
        };
        // Written only when they differ from false and 0, which keeps the JSON short; the
        // constructor reads both as optional.
        if (IsShow) json["IsShow"] = true;
        if (Drop > 0) json["Drop"] = Drop;
        return json;
    }
}
