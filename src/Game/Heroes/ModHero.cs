/*
 * Loads the hero tables into dictionaries and answers lookups in them, and sets up and clears the
 * hero state that belongs to a login. InitData fills the catalogue and expands each hero into
 * numbered copies; InitInfo then builds the skill points and the player's heroes from the server's
 * data, and InitEnd starts the red dot check. ResetInfo drops what belongs to the login, while
 * ResetData empties the catalogue. Two kinds of number are in use: dataDic goes by catalogue
 * number, heroList by the number of an owned copy.
 */
namespace GameClient;

using Engine;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The catalogue of heroes and of their growth. The player's own heroes live with <see cref="MeInfo"/>.</summary>
public partial class ModHero : ClientModule
{
    /// <summary>Copies of one hero that a player can own.</summary>
    public const int MAX_HERO_COUNT = 50;

    private readonly Dictionary<int, CareerData> careerList = [];
    private readonly Dictionary<int, HeroGradeData> gradeDic = [];
    private readonly Dictionary<int, BaseHeroData> dataDic = [];
    /// <summary>
    /// Keyed by copy number for heroes (catalogue number times 1000 plus the copy) and by the plain
    /// catalogue number for everybody else.
    /// </summary>
    private readonly Dictionary<int, HeroData> heroList = [];
    private readonly Dictionary<int, HeroFieldData> heroFieldList = [];

    /// <summary>The red dots of all heroes, and below it that of the handbook.</summary>
    public NotifyMark NotifyMark { get; } = new();
    public NotifyMark HeroFieldNotifyMark { get; } = new();

    /// <summary>Only there while somebody is logged in.</summary>
    public SkillPoint SkillPoint { get; private set; } = null!;

    /// <summary>The total experience at which each level ends.</summary>
    public SortedDictionary<int, int> LevelExp { get; } = [];
    public SortedDictionary<int, HeroRankData> Ranks { get; } = [];
    public SortedDictionary<int, HeroRatingData> Ratings { get; } = [];
    public Dictionary<int, HeroRatingSuit> RatingSuits { get; } = [];

    /// <summary>The most that any hero begins with, for bars that compare them.</summary>
    public float MaxBaseLife { get; private set; }
    public float MaxArmor { get; private set; }
    public float MaxAttack { get; private set; }

    /// <summary>
    /// The row count equals the highest rank only while the table numbers its ranks from 1 without
    /// gaps.
    /// </summary>
    public int MaxRank => Ranks.Count;
    /// <summary>
    /// One less than the row count, which fits ratings numbered from 0 without gaps: five rows, 0
    /// to 4, give 4.
    /// </summary>
    public int MaxRating => Ratings.Count - 1;
    public int MaxLevel => LevelExp.Count;
    public float RankExpConvertSoulStone => Client.System.GetMiscValue<float>("Hero.RankExpConvertSoulStone");
    public float DefuseExpConvertRatio => Client.System.GetMiscValue<float>("Hero.DefuseExpConvertRatio");

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Hero");
    public SystemFunc? GetRatingFunc() => Client.FuncMgr.GetFunc("Hero.Rating");
    public SystemFunc? GetComboSkillFunc() => Client.FuncMgr.GetFunc("Hero.ComboSkill");
    public SystemFunc? GetTalentFunc() => Client.FuncMgr.GetFunc("Hero.UpgradeTalent");
    public SystemFunc? GetMeridianFunc() => Client.FuncMgr.GetFunc("Hero.UpgradeMeridian");
    public SystemFunc? GetMantraFunc() => Client.FuncMgr.GetFunc("Hero.Mantra");
    public SystemFunc? GetSkillFunc() => Client.FuncMgr.GetFunc("Hero.UpgradeSkill");
    public SystemFunc? GetDefuseFunc() => Client.FuncMgr.GetFunc("Hero.Defuse");
    public SystemFunc? GetUpRankFunc() => Client.FuncMgr.GetFunc("Hero.UpRank");
    public SystemFunc? GetFieldGuideFunc() => Client.FuncMgr.GetFunc("Hero.FieldGuide");

    public override void InitData(DbAccess db)
    {
        HeroFieldNotifyMark.SetParentNotify(NotifyMark);
        db.Read("HeroCareer", "ID", careerList, row => new(row));
        db.Read("HeroRank", "Rank", Ranks, row => new(row));
        db.Read("HeroLevel", "Level", LevelExp, row => (int)row.GetValue("Exp"));
        db.Read("HeroGrade", "Grade", gradeDic, row => new(row));
        db.Read("HeroRating", "Rating", Ratings, row => new(row));
        db.Read("HeroData", "ID", dataDic, row => new(row));
        // Needs dataDic to be filled already, since the copies share its BaseHeroData objects. Add
        // throws on a number that is there already, so heroList has to be empty before this runs
        // again.
        foreach (var hero in dataDic.Values)
        {
            // Somebody who is no hero gets a single entry under his own number. Hero 8001 would
            // get 8001001 to 8001050; the factor 1000 leaves room for the copy, so two heroes'
            // ranges can't meet as long as MAX_HERO_COUNT stays below 1000.
            if (!hero.IsHero) heroList.Add(hero.ID, new HeroData(hero.ID, hero));
            else
                for (int copy = 1; copy <= MAX_HERO_COUNT; copy++) heroList.Add(hero.ID * 1000 + copy, new HeroData(hero.ID * 1000 + copy, hero));
        }
        db.Read("HeroField", "ID", heroFieldList, row => new(row));
        db.Read("HeroRatingSuit", "Rating", RatingSuits, row => new(row));
        foreach (var hero in dataDic.Values)
        {
            // Others are left out, so that their values can't stretch the scale on which heroes
            // are compared.
            if (!hero.IsHero) continue;
            MaxBaseLife = Math.Max(MaxBaseLife, hero.Life_a);
            MaxArmor = Math.Max(MaxArmor, hero.Armor_a);
            MaxAttack = Math.Max(MaxAttack, hero.Attack_a);
        }
    }

    public override void InitInfo(JObject json)
    {
        var vip = Client.Me.VIPLevel.Data;
        // Reads the player's VIP data, which must therefore be there before this module's
        // InitInfo. The restore time is cut down to a whole number: 0.5 times 301 gives 150.
        SkillPoint = new SkillPoint(vip.SkillPointMax, (int)(vip.SpRestoreRate * Client.System.GetMiscValue<int>("Hero.SpRestoreTime")));
        // Without saved points the player starts with the full amount.
        if (json["SkillPoint"] is JObject points) SkillPoint.Init(points);
        else SkillPoint.SetValue(SkillPoint.MaxValue, 0);
        if (json["Hero"] is JObject heroes)
        {
            foreach (var hero in heroes) Client.Me.AddHero(new HeroInfo(hero.AsObject()));
            // Once after the whole roster has been added, not once for each hero.
            Client.Me.RefreshOwnComboSkills();
        }
        // Handbook entries without a soul stone keep their red dot switched off.
        foreach (var entry in heroFieldList.Values)
            if (entry.SoulStone is not null) entry.NotifyEnabled = true;
        // The test also does the reading: ReadNewHeroes fills NewHeroRead as it goes.
        if (!ReadNewHeroes()) CheckNotify();
    }

    /// <summary>Only now is it known who is in the idle team.</summary>
    public override void InitEnd() => CheckNotify();

    /// <summary>Nothing may look after the red dots of somebody who has gone.</summary>
    public override void ResetInfo()
    {
        // Has to come before the loops below: a check still running over several frames could
        // otherwise switch a hero's red dot on again after it was switched off here.
        this.StopRoutines();
        foreach (var hero in Client.Me.GetHeroEnumerator()) hero.NotifyEnabled = false;
        foreach (var entry in heroFieldList.Values) entry.NotifyEnabled = false;
        // From here until the next InitInfo nobody may use SkillPoint, though its type doesn't say
        // that it can be null.
        SkillPoint = null!;
        CharacterBoard.ShowHeroInfo = null;
        GetHeroBoard.ForgetWaiting();
    }

    /// <summary>
    /// Empties the tables that InitData fills. They must be empty before it runs again, because the
    /// copies are entered with Add, which doesn't accept a number twice.
    /// </summary>
    public override void ResetData()
    {
        NotifyMark.Reset();
        HeroFieldNotifyMark.Reset();
        Ranks.Clear();
        LevelExp.Clear();
        Ratings.Clear();
        RatingSuits.Clear();
        careerList.Clear();
        gradeDic.Clear();
        dataDic.Clear();
        heroList.Clear();
        heroFieldList.Clear();
        // The remembered answer holds on to a hero and to packs made from the item data, so it
        // mustn't outlive them.
        heroRankSoulList = null;
        NewHeroRead.Clear();
    }

    /// <summary>A hero by the number under which he can be owned.</summary>
    public HeroData? Item(int heroID) => heroList.GetValueOrDefault(heroID);

    /// <summary>A hero by his number in the catalogue.</summary>
    public BaseHeroData? GetBaseData(int id) => dataDic.GetValueOrDefault(id);
    public HeroFieldData? GetHeroField(int id) => heroFieldList.GetValueOrDefault(id);
    public CareerData? GetCareer(int careerID) => careerList.GetValueOrDefault(careerID);
    /// <summary>
    /// Hands out the dictionary itself, so a caller who changes it changes the catalogue.
    /// GetAllCareers, by contrast, builds a new list.
    /// </summary>
    public Dictionary<int, HeroGradeData> GetGradeDic => gradeDic;
    public HeroGradeData? GetGrade(int grade) => gradeDic.GetValueOrDefault(grade);
    public List<CareerData> GetAllCareers() => [.. careerList.Values];

    /// <param name="careerID">0 for all.</param>
    /// <param name="onlyHero">Without those whom nobody can win.</param>
    public List<BaseHeroData> GetAllDatas(int careerID, bool onlyHero) => [.. dataDic.Values.Where(hero => IsWanted(hero, careerID, onlyHero))];
    /// <summary>
    /// Lists copies, so each hero appears MAX_HERO_COUNT times here but once in GetAllDatas.
    /// </summary>
    public List<HeroData> GetAllHeros(int careerID, bool onlyHero) => [.. heroList.Values.Where(hero => IsWanted(hero.Data, careerID, onlyHero))];

    /// <summary>
    /// A career of 0 or less lets everybody through. Somebody without a career passes only then,
    /// since null equals no number.
    /// </summary>
    private static bool IsWanted(BaseHeroData hero, int careerID, bool onlyHero) =>
        (careerID <= 0 || hero.Career?.ID == careerID) && (!onlyHero || hero.IsHero);

    /// <summary>All copies of a hero of the catalogue, and the first of them.</summary>
    public List<HeroData> GetHeroDatas(int heroID) => [.. heroList.Values.Where(hero => hero.Data.ID == heroID)];
    /// <summary>
    /// Turns a catalogue number into the first copy: 8001 becomes 8001001 if it is a hero's and
    /// stays 8001 if not. An unknown number gives null.
    /// </summary>
    public HeroData? GetHeroDataBy(int heroId) => GetBaseData(heroId) is { } data ? Item(data.IsHero ? heroId * 1000 + 1 : heroId) : null;

    /// <summary>The hero whose portrait a player chose.</summary>
    public HeroData? GetHeroData(int iconID)
    {
        // Goes through the catalogue in turn and takes the first whose icon matches, so of several
        // with the same icon only that one is ever found.
        foreach (var hero in dataDic.Values)
            if (hero.Icon.Content.ID == iconID) return GetHeroDataBy(hero.ID);
        return null;
    }

    /// <summary>
    /// Lets foreach run over the module itself. It yields the entries of heroList, thus each copy
    /// and not each catalogue hero.
    /// </summary>
    public IEnumerator<HeroData> GetEnumerator() => heroList.Values.GetEnumerator();
}
