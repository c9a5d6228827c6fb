/*
 * Asks the server to equip spirit stones or raise the special skill, and changes the hero only
 * once the reply is there. State and bag are updated first, then CalcProperty runs, and events go
 * out last, so listeners find the new strength.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public partial class HeroInfo
{
    /// <summary>
    /// True for a hero without stones as well; the rating's upgrade check relies on this.
    /// </summary>
    public bool EquitAllSpiritStones => SpiritStones.TrueForAll(spirit => spirit.Equiped);
    public List<SpiritInfo> CanEquipSpiritStones => SpiritStones.FindAll(spirit => spirit.CanEquip);

    public void EquipSpirit(List<SpiritInfo>? spiritList, Action<bool>? onDone)
    {
        // Null or empty ends in failure without a request.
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
            Client.EventMgr.SendEvent(EventEnum.Hero_IntensifyRating);
        }, onDone);
    }

    public void UpgradeSpecialSkill(Action<bool>? OnDone) => Client.DataPack.Request("Hero", "UpgradeSpecialSkill", [Data.ID], reply =>
    {
        if (HeroSpecialSkill is not { } special) return;
        // The grade is taken from the reply, not counted up here.
        special.Grade = reply[0].AsInt();
        Client.Bag.ApplyItemAmount(reply[1].GetArray());
        CalcProperty();
        Client.EventMgr.SendEvent(EventEnum.Hero_UpgradeSpecialSkill, Data.ID, special.Grade);
    }, OnDone);
}
