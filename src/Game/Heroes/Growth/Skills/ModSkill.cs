/*
 * Reads the skill tables into dictionaries once and answers look-ups from them, with null for an
 * unknown key. Rows of one skill merge into a single SkillData, while buffs are kept by skill and
 * rating together. Other classes reach skills through Client.Skill, even while these tables load,
 * so the order in InitData matters. ResetData empties the tables before they are read anew.
 * GetComboSkillList works out which combos a team sets off.
 */
namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>The catalogue of skills, and what groups of heroes gain together.</summary>
public class ModSkill : ClientModule
{
    private const int TeamSize = 5;

    private readonly Dictionary<int, SkillData> skillList = [];
    private readonly Dictionary<(int Skill, int Rating), List<HeroSkillBuffData>> skillBuffList = [];
    private readonly Dictionary<int, HeroSpecialSkillData> heroSpecialSkills = [];
    private readonly Dictionary<int, ComboSkillData> comboSkillDatas = [];
    /// <summary>
    /// Sorted by level because ComboSkillLevel walks the rows upwards and stops at the first whose
    /// demands aren't met.
    /// </summary>
    private readonly SortedList<int, ComboSkillLevelData> comboSkillLevelDatas = [];
    private readonly Dictionary<int, SpecialEffect> specialEffects = [];

    /// <summary>Stands for no skill, where one has to stand; no look-up gives it.</summary>
    public SkillData? NullSkill { get; private set; }

    public override void InitData(DbAccess db)
    {
        // Made once and kept through ResetData. It never enters skillList, so Item can't return
        // it.
        NullSkill ??= SkillData.CreateDefault();
        // One row for each rating of a skill.
        foreach (var reader in db.Rows("HeroSkill"))
        {
            var id = (int)reader.GetValue("ID");
            // The first row of an ID creates the skill and supplies its shared properties; later
            // ones add a rating. A repeated rating is logged and dropped.
            if (skillList.TryGetValue(id, out var known)) known.AddSkillParam(new SkillParam(reader));
            else skillList.Add(id, new SkillData(reader));
        }
        db.Read("HeroSpecialSkill", "Grade", heroSpecialSkills, row => new(row));
        db.Read("ComboSkillLevel", "Level", comboSkillLevelDatas, row => new(row));
        // ComboSkillData looks up its skill while it is built, so the HeroSkill rows have to be in
        // by now, or its Skill stays null for good.
        db.Read("ComboSkill", "ID", comboSkillDatas, row => new(row));
        db.Read("SpecialEffect", "ID", specialEffects, row => CreateSpecialEffect((SpecialEffectType)(int)row.GetValue("SpeEffType"), row));
        foreach (var reader in db.Rows("HeroSkillBuff"))
        {
            var row = new HeroSkillBuffData(reader);
            skillBuffList.Opt((row.ID, row.Rating)).Add(row);
        }
    }

    public override void ResetData()
    {
        skillList.Clear();
        heroSpecialSkills.Clear();
        comboSkillDatas.Clear();
        comboSkillLevelDatas.Clear();
        specialEffects.Clear();
        skillBuffList.Clear();
    }

    public SkillData? Item(int skillID) => skillList.GetValueOrDefault(skillID);
    public IEnumerator<SkillData> GetEnumerator() => skillList.Values.GetEnumerator();
    public List<HeroSkillBuffData>? GetSkillBuffData(int SkillID, int Rating) => skillBuffList.GetValueOrDefault((SkillID, Rating));
    public HeroSpecialSkillData? GetSpecialSkillData(int grade) => heroSpecialSkills.GetValueOrDefault(grade);

    public SpecialEffect? GetSpecialEffect(int id) => specialEffects.GetValueOrDefault(id);

    public static SpecialEffect CreateSpecialEffect(SpecialEffectType effType, DbReader reader) => effType switch
    {
        SpecialEffectType.DamageEffect => new DamageEffect(reader),
        SpecialEffectType.SkillLvlEffect => new SkillLvlEffect(reader),
        _ => new SpecialEffect(reader),
    };

    public SystemFunc? GetUpgradeFunc() => Client.FuncMgr.GetFunc("Hero.UpgradeSkill");
    public SystemFunc? GetSpecialSkillFunc() => Client.FuncMgr.GetFunc("Hero.SpecialSkill");

    /// <summary>The levels of combos, from the lowest on.</summary>
    public IList<ComboSkillLevelData> GetIntensifyData() => comboSkillLevelDatas.Values;

    public ComboSkillData? GetComboSkillData(int id) => comboSkillDatas.GetValueOrDefault(id);

    /// <param name="heroData">Only those that name this hero; null for all.</param>
    public List<ComboSkillData> GetComboSkillDatas(HeroData? heroData, ComboSkillType comboType) =>
        [.. comboSkillDatas.Values.Where(combo => (comboType == ComboSkillType.All || combo.Type == comboType)
            && (heroData is null || combo.CheckHero(heroData.Data.ID)))];

    /// <summary>What a team gains: a combo counts once for every group of its heroes that stands in the team.</summary>
    public List<ComboSkillInfo>? GetComboSkillList(List<HeroInfo?>? heros)
    {
        // No team gives null; a team without combos gives an empty list.
        if (heros is not { Count: > 0 }) return null;
        var found = new List<ComboSkillInfo>();
        foreach (var combo in comboSkillDatas.Values)
        {
            // An empty combo would divide by zero below.
            if (combo.Type != ComboSkillType.InTeam || combo.ComboHeros.Count == 0) continue;
            // A copy for each combo, so one hero can serve several different combos and the
            // caller's list stays whole.
            var left = heros.ToList();
            // Five places hold 5 / 2 = 2 groups of a pair, but 5 / 3 = 1 of a trio. CheckHeros
            // gives null once somebody is missing, which ends the loop early.
            for (int groups = TeamSize / combo.ComboHeros.Count; groups > 0 && combo.CheckHeros(left) is { } group; groups--)
            {
                // Heroes used up can't count again for this combo: a team of 1, 1, 2, 2, 3 gives
                // the pair 1 and 2 twice.
                left.RemoveAll(hero => hero is null || group.Contains(hero));
                found.Add(new ComboSkillInfo(combo));
            }
        }
        return found;
    }
}
