namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The player's gold. No stack holds it, though it is an item in rewards and tips.</summary>
public class Gold : HookRestoreValue
{
    public ItemData? Data { get; }

    public Gold(JObject? json, int restoreValue)
    {
        Init(json, restoreValue);
        OnChange += Tell(EventEnum.Player_GoldChange);
        OnRestoreChange += Tell(EventEnum.Player_GoldRestore);
        OnSetChange += Tell(EventEnum.Player_GoldSet);
        Data = Client.Item.FindItemByType(ItemType.RewardGold);
    }

    public override long MaxValue => 100_000_000;

    private static Action<long, long> Tell(EventEnum type) => (old, now) => Client.EventMgr.SendEvent(type, old, now);
}
