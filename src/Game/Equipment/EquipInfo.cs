namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

/// <summary>A piece of equipment. One that nobody wears lies with <see cref="ModEquip"/>, the others with their heroes.</summary>
public partial class EquipInfo
{
    private const int Holes = 3, FirstSkillIndex = 4;

    private JArray? skillJa;

    public EquipData Data { get; private set; }

    /// <summary>Tells apart the pieces of one kind that the player has, from 1; 0 while the piece is worn.</summary>
    public int Index { get; set; }
    public int Grade { get; set; }
    public int IntensifyLevel { get; set; }

    /// <summary>The level that a hero needs to wear it.</summary>
    public int HeroLevel { get; set; } = 1;

    /// <summary>Attribute numbers with a factor behind the point, drawn when the piece was made.</summary>
    public List<float> attrFloat { get; } = [];
    public List<float> simpleFloatAttrRatio { get; } = [];

    /// <summary>A hole is locked (-1), empty (0) or holds the gem of this number.</summary>
    public List<int> gemValues { get; } = [];
    public List<EquipSuitData> Suit { get; } = [];
    public List<SkillInfo> Skills { get; } = [];

    /// <summary>Who wears it.</summary>
    public HeroInfo? Hero { get; set; }
    public NotifyMark? Notify { get; private set; }

    /// <summary>How good the piece is.</summary>
    public int GearScore { get; private set; }

    /// <param name="jArray">[kind, index, grade, intensify level, hero level, ratios, factors, gems, suits, skills]; the last five may be missing.</param>
    public EquipInfo(JArray jArray)
    {
        Data = Find(jArray[0].AsInt());
        (Index, Grade, IntensifyLevel, HeroLevel) = (jArray[1].AsInt(), jArray[2].AsInt(), jArray[3].AsInt(), jArray[4].AsInt());
        if (jArray.Count > 5) simpleFloatAttrRatio.AddRange(jArray[5].AsArray().Select(value => value.AsFloat()));
        if (jArray.Count > 6) attrFloat.AddRange(jArray[6].OptArray().Select(value => value.AsFloat()));
        if (jArray.Count > 7) UpdateGems(jArray[7].GetArray());
        if (jArray.Count > 8) ReadSuits(jArray[8]);
        skillJa = [];
        if (jArray.Count > 9) ReadSkills(jArray[9]);
        CalcBattlePoint();
    }

    /// <summary>A piece in the bag.</summary>
    public EquipInfo(JObject json, int index) : this(json, null, json["HeroLevel"].OptInt(1)) => Index = index;

    /// <summary>A piece that a hero wears.</summary>
    public EquipInfo(JObject json, HeroInfo hero) : this(json, hero, json["HeroLevel"].OptInt()) { }

    private EquipInfo(JObject json, HeroInfo? hero, int heroLevel)
    {
        Data = Find(json["ID"].AsInt());
        (Hero, Grade, IntensifyLevel, HeroLevel) = (hero, json["Grade"].AsInt(), json["IntensifyLevel"].OptInt(), heroLevel);
        UpdateGems(json["Gems"].GetArray());
        simpleFloatAttrRatio.AddRange(json["FloatAttr"].OptArray().Select(value => value.AsFloat()));
        attrFloat.AddRange(json["Attr"].OptArray().Select(value => value.AsFloat()));
        ReadSuits(json["Suit"]);
        ReadSkills(json["Skill"]);
        CalcBattlePoint();
    }

    private static EquipData Find(int id) => Client.Equip.Item(id) ?? throw new JInvalidTypeException($"No equipment {id}!");

    private void ReadSuits(JToken suits) => Suit.AddRange(suits.OptArray().Select(id => Client.Equip.GetSuitData(id.AsInt())).OfType<EquipSuitData>());

    private void ReadSkills(JToken skills)
    {
        skillJa = skills.GetArray();
        foreach (var id in skillJa ?? [])
            if (Client.Equip.GetSkillData(id.AsInt()) is { } row)
                Skills.Add(new SkillInfo(Hero, row.Skill, FirstSkillIndex + Skills.Count, HeroLevel) { Unlocked = true });
    }

    /// <param name="gemArr">Without one, all holes are locked.</param>
    public void UpdateGems(JArray? gemArr)
    {
        gemValues.Clear();
        gemValues.AddRange(gemArr is { Count: > 0 } ? gemArr.Select(gem => gem.AsInt()) : Enumerable.Repeat(-1, Holes));
    }

    public JArray ToArray() =>
    [
        Data.ID, Index, Grade, IntensifyLevel, HeroLevel, new JArray(simpleFloatAttrRatio), new JArray(attrFloat), new JArray(gemValues),
        JArray.From(Suit, suit => suit.ID), skillJa,
    ];

    public string EquipName => IntensifyLevel == 0 ? Data.Name : $"{Data.Name}+{IntensifyLevel}";
    public string ReadID => $"{Data.ID}_{Index}";
    public bool IsBind => Hero is not null;
    public EquipGrade? GetGradeData() => Client.Equip.Grades.GetValueOrDefault(Grade);
}
