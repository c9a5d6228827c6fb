namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>One line of a reward as it is shown to the player.</summary>
public class RewardItemInfo : ItemAmount
{
    /// <summary>What this line was before it was changed: a hero that the player had already became soul stones.</summary>
    public ItemAmount? OriginItem { get; set; }

    public RewardItemInfo(ItemData? data, int amount) : base(data, amount) { }
    public RewardItemInfo(int itemID, int amount) : base(itemID, amount) { }
    public RewardItemInfo(JArray array) : base(array) { }
    public RewardItemInfo(ItemAmount info) : base(info) { }

    public int NowAmount => Data?.NowAmount ?? 0;

    /// <summary>The line was shown; its item may answer, as a new hero does.</summary>
    public void OnUIGet() => (OriginItem ?? this).Data?.OnUIGet(this);

    /// <param name="lines">[item, amount] each; anything but a list gives none.</param>
    public static List<RewardItemInfo> ListOf(JToken lines) => lines.OptArray().ToList(line => new RewardItemInfo(line.AsArray()));

    public static JArray EncodeListParam(List<RewardItemInfo> itemsList) => JArray.From(itemsList, line => line.ToArray());

    /// <summary>One line for each item, in the order in which they first come. Lines without an item are left out.</summary>
    public static List<RewardItemInfo> MergeRewardList(List<RewardItemInfo> itemsList) =>
        [.. itemsList.Where(line => line.Data is not null).GroupBy(line => line.Data!.ID)
            .Select(same => new RewardItemInfo(same.First().Data, same.Sum(line => line.Amount)))];
}
