namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

/// <summary>
/// A hero with all that he has grown into: one of the player's, one of somebody else's, or one made up for a fight. A
/// hero whom the catalogue lacks has no <see cref="Data"/> and nothing else; nobody may keep him.
/// </summary>
public partial class HeroInfo : IToJson
{
    private const int Slots = 6;

    public HeroData Data { get; private set; } = null!;
    public HeroRank Rank { get; private set; } = null!;
    public HeroRating Rating { get; private set; } = null!;
    public HeroLevel Level { get; private set; } = null!;
    public int FuseExp { get; private set; }

    /// <summary>One for each skill of the catalogue, in its order.</summary>
    public List<SkillInfo> Skills { get; } = [];

    /// <summary>Only heroes that the server described as a whole have one.</summary>
    public HeroSpecialSkillInfo? HeroSpecialSkill { get; private set; }
    public EquipInfo?[] Equips { get; } = new EquipInfo?[Slots];
    public HistoryInfo?[] Historys { get; } = new HistoryInfo?[Slots];

    /// <summary>Combos of the hero's team, and combos that the player owns.</summary>
    public List<ComboSkillInfo>? ComboSkillInfos { get; private set; }
    public List<ComboSkillInfo>? OwnComboSkillInfos { get; private set; }
    public List<TalentInfo> Talents { get; } = [];
    public List<BuffInfo>? Buffs { get; private set; }

    /// <summary>By their number, in the order of the catalogue.</summary>
    public Dictionary<int, MantraInfo> Mantras { get; } = [];
    public List<SpiritInfo> SpiritStones { get; } = [];
    public MeridianInfo? Meridian { get; private set; }
    public ArtifactInfo? Artifact { get; private set; }
    public BuffInfo? FrameBuff { get; private set; }
    public BuffInfo? TitleBuff { get; private set; }

    /// <summary>As it was last worked out; everything that changes it ends in <see cref="CalcProperty"/>.</summary>
    public int BattlePoint { get; private set; }

    /// <summary>Trains in the pond at home.</summary>
    public bool isPractic;

    public HeroInfo(int heroID, int rank, int rating, int level, int exp, int meridianLevel, int stoneInNextLevel, int meridianRank, JArray? skills)
    {
        if (Build(heroID, rank, rating, level, exp, meridianLevel, stoneInNextLevel, meridianRank, skills)) CalcProperty();
    }

    /// <summary>False for a hero whom the catalogue lacks.</summary>
    private bool Build(int heroID, int rank, int rating, int level, int exp, int meridianLevel, int stoneInNextLevel, int meridianRank, JArray? skills)
    {
        if (Client.Hero.Item(heroID) is not { Data: var row } data)
        {
            Log.Error($"Can not find hero with ID: {heroID}");
            return false;
        }
        Data = data;
        Rank = new HeroRank(this, Math.Max(rank, row.InitRank));
        Rating = new HeroRating(this, rating);
        Level = new HeroLevel(level, exp);
        Level.OnLevelChange += OnLevelChange;
        for (int i = 0; i < row.Skills.Count; i++) Skills.Add(new SkillInfo(this, row.Skills[i], i));
        SyncSkill(skills);
        for (int i = 0; i < row.Talents.Count; i++) Talents.Add(Limited(new TalentInfo(this, row.Talents[i], 1, i), 1));
        if (Client.Hero.RatingSuits.ContainsKey(rating) && Rating.Suit is { } suit)
            for (int i = 0; i < suit.Slots.Count; i++) SpiritStones.Add(new SpiritInfo(this, suit.Slots[i], i));
        for (int i = 0; i < row.Historys.Count; i++) Historys[i] = new HistoryInfo(this, false, i);
        if (row.MeridianID != 0) Meridian = new MeridianInfo(this, meridianRank, meridianLevel, stoneInNextLevel);
        foreach (var (id, mantra) in Client.Mantra.MantraDatas) Mantras[id] = new MantraInfo(this, mantra, 0, 0);
        return true;
    }

    /// <summary>The talent at a level, or at the highest that the rank allows.</summary>
    private static TalentInfo Limited(TalentInfo talent, int level)
    {
        talent.Level = Math.Min(level, talent.MaxLevel);
        return talent;
    }

    public bool IsUnlocked => Data.MyInfo is not null;

    /// <summary>Stands for the player.</summary>
    public bool IsDefaultHero => Data.ID == Client.Me.DefaultRoleID;

    /// <summary>Between 0 and 1, what the conquest tower has left of him, and of him as an enemy there.</summary>
    public float ConquestLife { get => Client.Conquest.GetHeroLife(Data.ID); set => Client.Conquest.SetHeroLife(Data.ID, value); }
    public float ConquestEnemyLife { get => Client.Conquest.GetEnemyLife(Data.ID); set => Client.Conquest.SetEnemyLife(Data.ID, value); }

    /// <summary>Away on a task of the guild.</summary>
    public bool IsWorking => Client.ImmortalTask.IsWorkingHero(Data.ID);

    /// <summary>Fights on the idle level.</summary>
    public bool IsInHook => Client.Campaign.Team?.IsInTeam(Data.ID) == true;

    /// <summary>Free to be dispatched or to train.</summary>
    public bool IsIdle => !IsInHook && !IsWorking && !isPractic;

    public bool IsInDefence =>
        Client.Arena.DefenceTeam?.IsInTeam(Data.ID) == true || Client.Mine.Team?.IsInTeam(Data.ID) == true
        || Client.Glory.Team?.IsInTeam(Data.ID) == true;

    public HeroIcon GetIcon() => new(Data.Data.Icon) { Level = Level, Rank = Rank };

    public int KillGoldReward =>
        (int)MathF.Ceiling(Data.Data.GoldReward_a * Rank + Data.Data.GoldReward_b * Rating + Data.Data.GoldReward_c * Level);

    public int NowSoulStone => Data.NowSoulStone;
    public bool CanFuse => !Rank.IsMaxRank;

    /// <summary>From 0 to 1, how much of the next rank's cost is there: half for the heroes, a quarter each for stones and gold.</summary>
    public float GetFuseProgress
    {
        get
        {
            var need = Rank.Data;
            var heroes = Client.Hero.CountCanFuse(this) + Client.Hero.GetFuseSoulStoneList(this).Count;
            return Share(heroes, need.NeedHeroCount) * 0.5f + Share(Data.Data.GetHeroFuseItem?.NowAmount ?? 0, need.FuseItemAmount) * 0.25f
                + Share(Client.Me.Gold.NowValue, need.UpgradeGold) * 0.25f;

            static float Share(float have, float need) => need <= 0 ? 1 : Math.Min(have, need) / need;
        }
    }

    /// <summary>Soul stones that the hero turns into when he is given up.</summary>
    public int SoulStoneConvert => Data.Data.SoulStoneConvert + Mantras.Values.Sum(mantra => mantra.Buffs.Values.Sum(buff => buff.SoulStoneConvert));

    /// <summary>What his rank is worth in soul stones: each rank takes three heroes of the one below.</summary>
    public int RankSoulStoneAmount =>
        (Client.Hero.Ranks.GetValueOrDefault(Data.Data.InitRank)?.UnlockSoulStone ?? 0) * (int)MathF.Pow(3, Rank - Data.Data.InitRank);

    public SkillInfo? GetSkill(int skillId) => Skills.Find(skill => skill.Data?.ID == skillId);

    /// <param name="skills">[skill, rating, unlocked, level] for each; skills that the hero lacks are passed over.</param>
    public void SyncSkill(JArray? skills)
    {
        for (int i = 0; i < skills?.Count; i++)
        {
            var skill = skills[i].AsArray();
            GetSkill(skill[0].AsInt())?.InitInfo(skill, i);
        }
    }
}
