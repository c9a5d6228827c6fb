namespace Tests.Month;

using LocalServer;
using LocalServer.Game;
using ItemType = GameClient.ItemType;

/// <summary>The things in which the game names its prices, money apart, and whether a player comes by them.</summary>
internal sealed class Costs(Tables tables, Chronicle chronicle)
{
    /// <summary>"Table.Column" of each price that a table names.</summary>
    private static readonly string[] Columns =
    [
        "ActivityShopItem.CurrencyID", "ActivityTask.Cost1_ID", "AdmireStar.Item", "Altar.CurrencyID", "CarnivalTask.Cost1_ID", "Chest.CurrencyID",
        "CleanCost.Item", "EquipBuild.MatID_1", "EquipBuild.MatID_2", "EquipBuild.MatID_3", "Family.Item", "FateTree.Item", "FateTree.SeedItem",
        "GuildDevote.ID", "HeroField.SoulStoneID", "HeroSkill.UpRatingNeedItem", "HeroSpecialSkill.Item1_ID", "History.ItemID", "MallPackage.CurrencyID",
        "PracticeGrid.Item", "PracticeItem.Item", "PracticePond.Item", "Shop.RefreshCurrency", "ShopItem.CurrencyID", "TurntableCost.ItemID",
        "WaterData.Item_ID", "WorldBossBuff.CurrencyID", .. Enumerable.Range(1, 6).Select(slot => $"HeroRatingSuit.SpiritStone{slot}_ID"),
    ];

    /// <summary>What the rules take by its kind.</summary>
    private static readonly ItemType[] Kinds =
    [
        ItemType.ArtifactBreachMat, ItemType.ArtifactBreachTicket, ItemType.BreakItem, ItemType.CommonStone, ItemType.DefuseValue, ItemType.EquipBuildItem,
        ItemType.EquipIntensifyItem, ItemType.EquipTrepaItem, ItemType.HeroFuseStone, ItemType.IntensifyMat, ItemType.MazeTowerTicket,
        ItemType.MeridianStone, ItemType.ProtectSign, ItemType.SoulStuff, ItemType.SweepTicket, ItemType.TalentLock,
    ];

    public List<Row> Asked =>
    [
        .. Columns.Select(name => name.Split('.')).SelectMany(name => tables[name[0]].Select(row => row.Int(name[1]))).Where(id => id > 0)
            .Select(id => tables.Item(id)).Concat(Kinds.SelectMany(kind => tables.Where("Item", "ItemType", (int)kind)))
            .Where(item => item.Int("ItemType") != (int)ItemType.RMB).Distinct(),
    ];

    /// <summary>He has earned it, or could have with other luck or taste: from a box that he has had, or for what he has earned.</summary>
    public bool CanBeEarned(Row item) => Has(item.Id)
        || tables.Where("RewardBox", "ItemID", item.Id).Any(content => Has(content.Id))
        || tables.Where("ShopItem", "ItemID", item.Id).Any(goods => Has(goods.Int("CurrencyID")))
        || tables.Where("AltarItem", "ItemID", item.Id).Any(prize => Has(tables.Get("Altar", prize.Int("AltarID")).Int("CurrencyID")));

    private bool Has(int item) => chronicle.Earned.ContainsKey(item) || tables.Item(item).Int("ItemType") == (int)ItemType.RewardGold;
}
