namespace Tests.Month;

using GameClient;

/// <summary>What he buys, and what he leaves on the shelf.</summary>
internal static class Thrift
{
    /// <summary>Gold and gems have better uses: he pays only so small a part of what he has.</summary>
    private const int PartOfGold = 25, PartOfGems = 20;

    public static bool CanSpare(ItemAmount price) => price.Data!.ItemType switch
    {
        ItemType.RMB => false,
        ItemType.RewardGold => price.Amount <= Client.Me.Gold.NowValue / PartOfGold,
        ItemType.Gem => price.Amount <= Client.Me.Gem.Amount / PartOfGems,
        _ => price.IsOwned(),
    };

    /// <summary>He takes what is free, and pays for what he is short of.</summary>
    public static bool Buys(ItemAmount goods, ItemAmount price) => price.Amount == 0 || (CanSpare(price) && Desire(goods) > 0);

    /// <summary>Soul stones of his team come first. Of anything else he keeps a few purchases in stock.</summary>
    public static int Desire(ItemAmount goods) => goods.Data! switch
    {
        { ItemType: ItemType.ProtectSign or ItemType.GoldTrumept or ItemType.SilveryTrumept } => 0,
        { ItemType: ItemType.SoulStone } stone => Client.Campaign.Team.Members.Any(hero => hero.Data.Data.SoulStone == stone) ? 10 : 1,
        var item => item.NowAmount < 10 * goods.Amount ? 1 + item.Grade : 0,
    };
}
