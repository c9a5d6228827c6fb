namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Pack;

public partial class HeroInfo
{
    public bool EquitAllSpiritStones => SpiritStones.TrueForAll(spirit => spirit.Equiped);
    public List<SpiritInfo> CanEquipSpiritStones => SpiritStones.FindAll(spirit => spirit.CanEquip);

    public void EquipSpirit(List<SpiritInfo>? spiritList, Action<bool>? onDone)
    {
        if (spiritList is not { Count: > 0 })
        {
            onDone?.Invoke(false);
            return;
        }
        Client.DataPack.Request("Hero", "EquipSpirit", [Data.ID, JArray.From(spiritList, spirit => spirit.Index)], reply =>
        {
            foreach (var spirit in spiritList) spirit.SetEquiped(true);
            Client.Bag.ApplyItemAmount(reply[0].GetArray());
            CalcProperty();
            Client.EventMgr.SendEvent(EventEnum.Hero_EquipSpiritStone, Data.ID, spiritList);
        }, onDone);
    }

    public void UpgradeSpecialSkill(Action<bool>? OnDone) => Client.DataPack.AddPack(new PackItem
    {
        M = "Hero",
        A = "UpgradeSpecialSkill",
        P = [Data.ID],
        CallBack = pack =>
        {
            if (pack.Success && HeroSpecialSkill is { } special)
            {
                special.Grade = pack.Msg![0].AsInt();
                Client.Bag.ApplyItemAmount(pack.Msg[1].GetArray());
                CalcProperty();
                Client.EventMgr.SendEvent(EventEnum.Hero_UpgradeSpecialSkill, Data.ID, special.Grade);
            }
            OnDone?.Invoke(pack.Success);
        },
    });
}
