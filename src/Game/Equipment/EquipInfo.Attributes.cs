namespace GameClient;

/// <summary>What a piece gives to its wearer. Nothing of it is kept but the score.</summary>
public partial class EquipInfo
{
    public PrimaryAttr BaseAttr => Client.Equip.GetEquipBaseAttr(attrFloat, Grade, this).ToInt();
    public ExtraBuff BaseBuff => Client.Equip.GetEquipBaseBuff(attrFloat, Grade, this);
    public PrimaryAttr IntensifyAttr => (BaseAttr * Client.Equip.GetIntensifyRate(IntensifyLevel)).ToInt();
    public ExtraBuff IntensifyBuff => (BaseBuff * Client.Equip.GetIntensifyRate(IntensifyLevel)).ToFloat2();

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
}
