namespace GameClient;

/// <summary>One line of a reward as it is shown to the player.</summary>
public class RewardItemInfo(int itemID, int amount)
{
    public int ItemID { get; } = itemID;
    public int Amount { get; } = amount;
}
