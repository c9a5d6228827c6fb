namespace GameClient;

using GameUI;

/// <summary>What a piece gives to its wearer. Nothing of it is kept but the score.</summary>
public partial class EquipInfo
{
    private const string AttrLine = "<Color=#3D7D92FF>{0}</Color><Color=#C65A5EFF>{1}</Color> <Color=green>{2}</Color>";

    public PrimaryAttr BaseAttr => Client.Equip.GetEquipBaseAttr(attrFloat, Grade, this).ToInt();
    public ExtraBuff BaseBuff => Client.Equip.GetEquipBaseBuff(attrFloat, Grade, this);
    public PrimaryAttr IntensifyAttr => (BaseAttr * Client.Equip.GetIntensifyRate(IntensifyLevel)).ToInt();
    public ExtraBuff IntensifyBuff => (BaseBuff * Client.Equip.GetIntensifyRate(IntensifyLevel)).ToFloat2();

    /// <summary>The whole bonus of the next level, nothing at the highest.</summary>
    public PrimaryAttr NextIntensifyAttr => (BaseAttr * NextRate).ToInt();
    public ExtraBuff NextIntensifyBuff => (BaseBuff * NextRate).ToFloat2();

    private float NextRate => IntensifyLevel + 1 <= Client.Equip.MaxIntensifyLevel ? Client.Equip.GetIntensifyRate(IntensifyLevel + 1) : 0;

    public PrimaryAttr GemAttr
    {
        get
        {
            PrimaryAttr sum = 0;
            foreach (var gem in gemValues) sum += Client.Equip.GetGemData(gem)?.Attr ?? 0;
            return sum.ToInt();
        }
    }

    public ExtraBuff GemBuff
    {
        get
        {
            ExtraBuff sum = 0;
            foreach (var gem in gemValues) sum += Client.Equip.GetGemData(gem)?.Buff ?? 0;
            return sum.ToInt();
        }
    }

    public PrimaryAttr TotalAttr => BaseAttr + IntensifyAttr + GemAttr;
    public ExtraBuff TotalBuff => BaseBuff + IntensifyBuff + GemBuff;

    public void CalcBattlePoint() => GearScore = ModEquip.CalcBattlePoint(TotalAttr, TotalBuff);

    /// <summary>A line for each attribute, with what strengthening adds.</summary>
    public string AttrDesc => WriteAttr(AttrLine, IntensifyAttr, IntensifyBuff);
    public string NextAttrDesc => WriteAttr(AttrLine, NextIntensifyAttr, NextIntensifyBuff);

    /// <summary>The same for a table of values.</summary>
    public IEnumerable<(string Name, string Value, string Bonus)> AttrRows => Rows(IntensifyAttr, IntensifyBuff);
    public IEnumerable<(string Name, string Value, string Bonus)> NextAttrRows => Rows(NextIntensifyAttr, NextIntensifyBuff);

    private IEnumerable<(string, string, string)> Rows(PrimaryAttr attr, ExtraBuff buff) =>
        from line in WriteAttr("{0}|{1}|{2}", attr, buff).Split('\n', StringSplitOptions.RemoveEmptyEntries)
        let cells = line.Split('|', StringSplitOptions.TrimEntries)
        select (cells[0].TrimEnd('：', ':'), cells[1], cells[2].Trim('(', ')', '（', '）'));

    internal string WriteAttr(string line, PrimaryAttr attr, ExtraBuff buff) =>
        PrimaryAttr.ToString(line, BaseAttr, attr) + ExtraBuff.ToString(line, BaseBuff, buff);

    /// <summary>Pieces of a suit that the wearer has on; of a piece that nobody wears, itself.</summary>
    public int GetNowSuitCount(int suitId) => Hero?.Equips.Sum(piece => piece?.Suit.Count(suit => suit.ID == suitId) ?? 0) ?? 1;

    /// <summary>The suits, green where they work. They do so only for the hero whom they were made for.</summary>
    public string SuitDesc => string.Concat(Suit.Select(suit =>
    {
        var count = GetNowSuitCount(suit.ID);
        var works = count >= suit.NeedCount && suit.HeroID == Hero?.Data.Data.ID;
        return $"{(works ? UIData.StrColorDarkGreen : UIData.StrColorGray)}{UIData.StrColorDarkRed}【{suit.Name}】{UIData.StrColorEnd}"
            + $"（{count}/{suit.NeedCount}）{suit.Description}\n{UIData.StrColorEnd}";
    }));

    public string SkillDesc => string.Concat(Skills.Where(skill => skill.Data is not null).Select(skill =>
        $"{UIData.StrColorDarkGreen}【{skill.Data!.Name}】{UIData.StrColorEnd}:{skill.GetDescription()}\n"));
}
