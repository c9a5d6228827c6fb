namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>A hero or an enemy as the catalogue describes him. Those with a soul stone can be won.</summary>
public class BaseHeroData
{
    private const int Girl = 1;

    public int ID { get; }
    public string Name { get; } = "";
    public HeroIcon Icon { get; } = new();
    public string Story { get; } = "";
    public CareerData? Career { get; }

    /// <summary>Adds up: 1 a woman, 0x80 a human, 0x100 a monster, 0x200 an immortal.</summary>
    public int HeroType { get; }
    public SoulStone? SoulStone { get; }

    /// <summary>The figure's template.</summary>
    public string Prefab { get; } = "";

    /// <summary>The rank of a newly gained hero.</summary>
    public int InitRank { get; } = 1;

    /// <summary>Always three; one that the hero lacks is the null talent.</summary>
    public List<TalentData?> Talents { get; } = [];
    public List<HistoryData?> Historys { get; } = [];
    public List<SkillData?> Skills { get; } = [];

    /// <summary>Gold for whoever strikes him down: for each rank, rating and level.</summary>
    public float GoldReward_a { get; }
    public float GoldReward_b { get; }
    public float GoldReward_c { get; }

    /// <summary>Each attribute at first, what levels add and what ranks add.</summary>
    public float Life_a { get; }
    public float Life_b { get; }
    public float Life_c { get; }
    public float Attack_a { get; }
    public float Attack_b { get; }
    public float Attack_c { get; }
    public float Armor_a { get; }
    public float Armor_b { get; }
    public float Armor_c { get; }
    public float BaseHatred { get; }
    public float AttackHatred { get; }
    public float Earnings { get; }
    public float AttackRange { get; }
    public float MoveSpeed { get; }
    public float AttackRate { get; }

    /// <summary>The kind of his meridians; 0 for none.</summary>
    public int MeridianID { get; }

    public BaseHeroData() { }

    public BaseHeroData(DbReader row)
    {
        ID = (int)row.GetValue("ID");
        Name = (string)row.GetValue("Name");
        Icon.Content = Client.Icon.Item(row.GetNullable<int>("HeroIcon"));
        Icon.Frame = Client.Icon.Item(row.GetNullable<int>("HeroFrame") ?? Client.System.GetMiscValue<int>("Hero.DefaultHeroFrame"));
        Story = (string)row.GetValue("Story");
        Career = Client.Hero.GetCareer((int)row.GetValue("CareerID"));
        HeroType = (int)row.GetValue("HeroType");
        if (row.GetNullable<int>("SoulStoneID") is { } stone) SoulStone = Client.Item.Item(stone) as SoulStone;
        if (SoulStone is not null) SoulStone.Hero ??= this;
        Prefab = (string)row.GetValue("Prefab");
        InitRank = (int)row.GetValue("InitRank");
        for (int i = 1; i <= 3; i++)
            Talents.Add(row.GetNullable<int>($"Talent{i}_ID") is { } talent ? Client.Talent.Item(talent) : Client.Talent.NullTalent);
        for (int i = 1; i <= 6; i++)
        {
            if (row.GetNullable<int>($"History{i}_ID") is { } history) Historys.Add(Client.History.Item(history));
            if (row.GetNullable<int>($"Skill{i}_ID") is { } skill) Skills.Add(Client.Skill.Item(skill));
        }
        (GoldReward_a, GoldReward_b, GoldReward_c) = Triple("GoldReward");
        (Life_a, Life_b, Life_c) = Triple("Life");
        (Attack_a, Attack_b, Attack_c) = Triple("Attack");
        (Armor_a, Armor_b, Armor_c) = Triple("Armor");
        BaseHatred = (float)row.GetValue("BaseHatred");
        AttackHatred = (float)row.GetValue("AttackHatred");
        Earnings = (float)row.GetValue("Earnings");
        AttackRange = (float)row.GetValue("AttackRange");
        MoveSpeed = (float)row.GetValue("MoveSpeed");
        AttackRate = (float)row.GetValue("AttackRate");
        MeridianID = (int)row.GetValue("MeridianType");

        (float, float, float) Triple(string column)
        {
            var parts = ((string)row.GetValue(column)).Split('|');
            return (AttrFields.Number(parts[0]), AttrFields.Number(parts[1]), AttrFields.Number(parts[2]));
        }
    }

    public bool IsHero => SoulStone is not null;
    public bool IsGirl => (HeroType & Girl) != 0;

    /// <summary>Soul stones that a newly gained copy turns into.</summary>
    public int SoulStoneConvert => Client.Hero.Ranks.GetValueOrDefault(InitRank)?.SoulStoneConvert ?? 0;

    /// <summary>What heroes of this kind are lifted to the next rank with.</summary>
    public ItemData? GetHeroFuseItem
    {
        get
        {
            ItemData? first = null;
            foreach (var item in Client.Item.Items)
            {
                if (item.ItemType != ItemType.HeroFuseStone) continue;
                if (item.ItemParam == InitRank) return item;
                first ??= item;
            }
            return first;
        }
    }

    /// <summary>A fresh one to look at, whom nobody owns.</summary>
    public HeroInfo CreateHeroInfo() =>
        new(IsHero ? ID * 1000 + 1 : ID, rank: 1, rating: 0, level: 1, exp: 0, meridianLevel: 0, stoneInNextLevel: 0, meridianRank: 1, skills: null);
}
