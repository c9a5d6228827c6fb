/*
 * Turns scrolls into idle income at once and keeps the day's drop counts for a level. SpeedUp
 * sends level and amount to the server, takes the player's new totals from the reply, and builds
 * the summary for the caller from the level's own rates. The drop counts live in
 * Client.System.DailyValue under level and item; SaveTodayDropCount raises them.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>Idle time bought with scrolls, and the day's count of soul stones that the level has dropped.</summary>
public partial class CampaignInfo
{
    private const string DropsToday = "CampaignDrop";

    /// <summary>Whoever offers it counts the day's uses.</summary>
    /// <param name="amount">Scrolls; for none nothing is asked and nobody called back.</param>
    public void SpeedUp(int amount, Action<bool, HookRewardInfo?, List<EquipInfo>>? onDone)
    {
        if (amount <= 0 || Client.Item.FindItemByType(ItemType.SweepTicket) is not { } scroll) return;
        // Declared out here because the reply fills it and the final callback reads it; until then
        // it is an empty list, not null.
        List<EquipInfo> equips = [];
        Client.DataPack.RequestValue("Campaign", "SpeedUp", [Data.MapID, amount], reply =>
        {
            var seconds = (long)scroll.ItemParam * amount;
            scroll.SetAmount(reply[0].AsInt(), null);
            Client.Me.Level.SetValue(reply[1].AsLong(), reply[2].AsLong());
            Client.Me.Gold.SetValue(reply[3].AsLong(), reply[4].AsLong());
            Client.Me.Stamina.SetValue(reply[5].AsLong(), reply[6].AsLong());
            // Multiplying before dividing keeps part minutes: 90 seconds at 7 a minute give 630 /
            // 60 = 10, where 90 / 60 first would give 7.
            var summary = new HookRewardInfo
            {
                CampaignId = Data.MapID,
                HookTime = seconds,
                GetExp = Data.PlayerExpPerMinute * seconds / 60,
                GetGold = Data.GoldPerMinute * seconds / 60,
                GetStamina = Data.StaminaPerMinute * seconds / 60,
                RewardList = ModCampaign.TakeInSummed(reply[7], reply[8]),
            };
            Client.EventMgr.SendEvent(EventEnum.Game_SpeedUp, Data.MapID, amount);
            equips = ModCampaign.TakeInEquips(reply[10], reply[11]);
            return summary;
        }, (success, summary) => onDone?.Invoke(success, summary, equips));
    }

    public int GetTodayDropCount(int itemID) => Client.System.DailyValue[DropsToday].OptObject()[$"{Data.MapID}"].OptObject()[$"{itemID}"].OptInt();

    public void SetTodayDropCount(int itemID, int count) =>
        Client.System.DailyValue.Object(DropsToday).Object($"{Data.MapID}")[$"{itemID}"] = count;

    public void SaveTodayDropCount(List<ItemData> items)
    {
        // Counts one per entry, whatever its amount; two entries of one stone add 2, as the count
        // is read anew each time.
        foreach (var stone in items.Where(item => item.ItemType == ItemType.SoulStone)) SetTodayDropCount(stone.ID, GetTodayDropCount(stone.ID) + 1);
    }
}
