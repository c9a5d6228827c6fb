namespace GameClient;

using NorPlugin.Data.Json;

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
    public AppearMode AppearMode = AppearMode.Wait;
    public int AppearBatch;

    /// <summary>These two are made for each battle.</summary>
    public HeroInfo? HeroInfo;
    public GameReward? Rewards;

    public HeroData? HeroData => Client.Hero.Item(ID);
    public bool IsBoss => BossType != BossType.Normal;

    /// <summary>Carries rewards that weren't dealt to him.</summary>
    public bool IsSanta => Drop == 0 && Rewards is not null;
    public string BossTag => BossType switch { BossType.Nightmare => "噩梦", BossType.Elite => "精英", _ => "小怪" };

    public EnemyDef(HeroInfo hero) : this() => (ID, Rank, Rating, Level, HeroInfo) = (hero.Data.ID, hero.Rank, hero.Rating, hero.Level, hero);

    public EnemyDef(EnemyDef other) : this()
    {
        (ID, Rank, Rating, Level, BossType, IsShow) = (other.ID, other.Rank, other.Rating, other.Level, other.BossType, other.IsShow);
        (Drop, AppearMode, AppearBatch, HeroInfo, Rewards) = (other.Drop, other.AppearMode, other.AppearBatch, other.HeroInfo, other.Rewards);
    }

    public EnemyDef(JObject json) : this()
    {
        (ID, Rank, Rating, Level) = (json["ID"].AsInt(), json["Rank"].AsInt(), json["Rating"].AsInt(), json["Level"].AsInt());
        BossType = json["BossType"].OptEnum(BossType.Normal);
        IsShow = json["IsShow"].OptBool();
        Drop = json["Drop"].OptInt();
        AppearMode = json["Appear"].OptEnum(AppearMode.Wait);
        AppearBatch = json["Batch"].OptInt();
    }

    public HeroIcon GetIcon() => new(HeroData!.Data.Icon) { Level = Level, Rank = Rank };

    public JObject ToJson()
    {
        var json = new JObject
        {
            ["ID"] = ID, ["Rank"] = Rank, ["Rating"] = Rating, ["Level"] = Level,
            ["Appear"] = (int)AppearMode, ["BossType"] = (int)BossType, ["Batch"] = AppearBatch,
        };
        if (IsShow) json["IsShow"] = true;
        if (Drop > 0) json["Drop"] = Drop;
        return json;
    }
}
