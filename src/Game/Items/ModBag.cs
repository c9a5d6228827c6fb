namespace GameClient;

using NorPlugin.Data.Json;

public class ModBag : ClientModule
{
    public void CheckItem() { }

    public void ApplyItemAmount(JArray? itemArr, List<RewardItemInfo>? itemList = null) { }
}
