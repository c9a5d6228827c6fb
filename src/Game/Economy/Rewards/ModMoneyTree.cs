/*
 * Flags the gold reward item as obtainable from the money tree during InitInfo.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public class ModMoneyTree : ClientModule
{
    public override void InitInfo(JObject json) => Client.Item.FindItemByType(ItemType.RewardGold)!.GetWayInfo.DroppedInMoneyTree = true;

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("MoneyTree");
}
