namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

/// <summary>A piece of equipment. One that nobody wears lies with <see cref="ModEquip"/>, the others with their heroes.</summary>
public partial class EquipInfo
{
    private const int FirstSkillIndex = 4;

    private bool isReaded = true;

    /// <summary>As it was read, unknown skills included, so that it goes on unchanged.</summary>
    private JArray? skillJa = [];

    public EquipData Data { get; private set; } = null!;

    /// <summary>Tells apart the pieces of one kind that the player has, from 1; 0 while the piece is worn.</summary>
    public int Index { get; set; }
    public int Grade { get; set; }
    public int IntensifyLevel { get; set; }

    /// <summary>The level that a hero needs to wear it.</summary>
    public int HeroLevel { get; set; } = 1;

    /// <summary>Attribute numbers with a factor behind the point, drawn when the piece was made.</summary>
    public List<float> attrFloat { get; } = [];
    public List<float> simpleFloatAttrRatio { get; } = [];
    public List<EquipSuitData> Suit { get; } = [];
    public List<SkillInfo> Skills { get; } = [];

    /// <summary>Who wears it.</summary>
    public HeroInfo? Hero { get; set; }

    /// <summary>The piece is new to the player.</summary>
    public NotifyMark? Notify { get; private set; }

    /// <summary>How good the piece is.</summary>
    public int GearScore { get; private set; }

    /// <param name="jArray">[kind, index, grade, intensify level, hero level, ratios, factors, gems, suits, skills]; the last five may be missing.</param>
    public EquipInfo(JArray jArray) => InitInfo(jArray);

    /// <summary>A piece in the bag.</summary>
    public EquipInfo(JObject json, int index) : this(json, null, json["ID"].AsInt(), json["Grade"].AsInt()) => Index = index;

    /// <summary>A piece that a hero wears.</summary>
    public EquipInfo(JObject json, HeroInfo hero) : this(json, hero, json["ID"].OptInt(), json["Grade"].OptInt()) { }

    private EquipInfo(JObject json, HeroInfo? hero, int id, int grade)
    {
        Hero = hero;
        Data = Find(id);
        Grade = grade;
        IntensifyLevel = json["IntensifyLevel"].OptInt();
        HeroLevel = json["HeroLevel"].OptInt(hero is null ? 1 : Data.MinHeroLevel);
        ReadGems(json["Gems"]);
        ReadNumbers(simpleFloatAttrRatio, json["FloatAttr"].GetArray());
        ReadNumbers(attrFloat, json["Attr"].GetArray());
        ReadSuits(json["Suit"]);
        ReadSkills(json["Skill"]);
        CalcBattlePoint();
    }

    /// <summary>Fills the piece anew. Its wearer and its mark stay.</summary>
    public void InitInfo(JArray jArray)
    {
        Data = Find(jArray[0].AsInt());
        Index = jArray[1].AsInt();
        Grade = jArray[2].AsInt();
        IntensifyLevel = jArray[3].AsInt();
        HeroLevel = jArray[4].AsInt();
        ReadNumbers(simpleFloatAttrRatio, jArray.Count > 5 ? jArray[5].AsArray() : null);
        ReadNumbers(attrFloat, jArray.Count > 6 ? jArray[6].GetArray() : null);
        if (jArray.Count > 7) ReadGems(jArray[7]);
        else gemValues.Clear();
        ReadSuits(jArray.Count > 8 ? jArray[8] : new JNull());
        if (jArray.Count > 9) ReadSkills(jArray[9]);
        else Skills.Clear();
        CalcBattlePoint();
    }

    private static EquipData Find(int id) => Client.Equip.Item(id) ?? throw new JInvalidTypeException($"No equipment {id}!");

    private static void ReadNumbers(List<float> list, JArray? values)
    {
        list.Clear();
        list.AddRange(values?.Select(value => value.AsFloat()) ?? []);
    }

    private void ReadSuits(JToken suits)
    {
        Suit.Clear();
        Suit.AddRange(suits.OptArray().Select(id => Client.Equip.GetSuitData(id.AsInt())).OfType<EquipSuitData>());
    }

    private void ReadSkills(JToken skills)
    {
        Skills.Clear();
        skillJa = skills.GetArray();
        foreach (var id in skillJa ?? [])
            if (Client.Equip.GetSkillData(id.AsInt()) is { } row)
                Skills.Add(new SkillInfo(Hero, row.Skill, FirstSkillIndex + Skills.Count, HeroLevel) { Unlocked = true });
    }

    public JArray ToArray() =>
    [
        Data.ID, Index, Grade, IntensifyLevel, HeroLevel, new JArray(simpleFloatAttrRatio), new JArray(attrFloat), new JArray(gemValues),
        JArray.From(Suit, suit => suit.ID), skillJa,
    ];

    public string EquipName => IntensifyLevel == 0 ? Data.Name : $"{Data.Name}+{IntensifyLevel}";
    public string ReadID => $"{Data.ID}_{Index}";
    public bool IsBind => Hero is not null;

    /// <summary>It lies in the player's bag; one that was described by somebody else never does.</summary>
    public bool IsMyEquip => Client.Equip.IsMyEquip(this);
    public EquipGrade? GetGradeData() => Client.Equip.Grades.GetValueOrDefault(Grade);

    /// <summary>What the next attempt to strengthen it takes; null at the highest level.</summary>
    public EquipIntensifyData? GetEquipIntensifyData() => Client.Equip.GetEquipIntensifyData(IntensifyLevel + 1);

    public List<float> FloatAttrRatio => SimplyAttToFull(simpleFloatAttrRatio);

    /// <summary>Writes every value at the place that its number before the point names.</summary>
    public List<float> SimplyAttToFull(List<float> list)
    {
        var places = list.ConvertAll(value => Math.Abs((int)value));
        List<float> full = [.. Enumerable.Repeat(0f, places.Count == 0 ? 1 : places.Max() + 1)];
        for (int i = 0; i < list.Count; i++) full[places[i]] = (list[i] > 0 ? list[i] - places[i] : list[i] + places[i]) * 10;
        return full;
    }

    /// <summary>The player has seen the piece. Only pieces that the bag keeps a mark for can change it.</summary>
    public bool Readed
    {
        get => isReaded;
        set
        {
            if (!Client.Bag.EquipReadList.TryGetValue(ReadID, out var known)) return;
            isReaded = value;
            CheckNotify();
            if (known == value) return;
            Client.Bag.EquipReadList[ReadID] = value;
            Client.Bag.SaveEquipReadInfo();
        }
    }

    public bool NotifyEnabled
    {
        get => Notify is not null;
        set
        {
            if (value == NotifyEnabled) return;
            if (value)
            {
                Notify = new NotifyMark();
                CheckNotify();
                Notify.SetParentNotify(Client.Bag.NewEquipNotify);
            }
            else
            {
                // Before it lets go of its parent, which would stay lit.
                Notify!.ChangeNotify(false);
                Notify.Reset();
                Notify = null;
            }
        }
    }

    public void CheckNotify() => Notify?.ChangeNotify(!isReaded);

    /// <summary>The player has just got the piece.</summary>
    internal void BeginAsNew()
    {
        Client.Bag.EquipReadList[ReadID] = true;
        NotifyEnabled = true;
        Readed = false;
    }

    /// <summary>The mark of an earlier visit.</summary>
    internal void RecallMark()
    {
        isReaded = Client.Bag.EquipReadList.GetValueOrDefault(ReadID, true);
        NotifyEnabled = !isReaded;
    }

    /// <summary>The piece leaves the bag, and another one may get its number.</summary>
    internal void ForgetMark()
    {
        isReaded = true;
        NotifyEnabled = false;
        if (Client.Bag.EquipReadList.Remove(ReadID)) Client.Bag.SaveEquipReadInfo();
    }
}
