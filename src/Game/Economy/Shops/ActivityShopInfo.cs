namespace GameClient;

/// <summary>A shop that the server has set up.</summary>
public class ActivityShopInfo
{
    public string Name { get; init; } = "";
    public List<ActivityShopItemInfo> OnSaleItems { get; } = [];
}

public record ActivityShopItemInfo(ItemData Item, bool IsSoldOut);
