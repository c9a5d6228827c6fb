/*
 * Clears the bags in a fixed order, so that boxes are opened after room has been made. Play first
 * sells whole piles of purses, then thins the consumable and material bags until each has 15 rooms
 * free, and last opens the boxes that IsChest doesn't hold back. Fullest picks the pile to sell
 * each time and ends the selling when it finds none.
 */
namespace Tests.Month;

using GameClient;

/// <summary>Opens boxes, sells purses, and sells what has piled up when a bag is nearly full.</summary>
public sealed class BagHabit : Habit
{
    private const int SpareRooms = 15;

    private static readonly ItemType[] Boxes = [ItemType.RewardBox, ItemType.SilkBag, ItemType.RewardEquipBox, ItemType.DefinedRewardEquipBox];

    public override Stage When => Stage.Grow;
    public override bool Repeats => true;

    public override void Play(Visit visit)
    {
        foreach (var purses in Client.Bag.GetItems(ItemType.GoldTicket)) visit.Do(done => purses.Sell(purses.Amount, done));
        foreach (var kind in (ItemClass[])[ItemClass.Consumable, ItemClass.Material])
            while (Client.Bag.GetBagInfoByType(kind)!.RemainRoom < SpareRooms && Fullest(kind) is { } pile)
                visit.Do(done => pile.Sell(Math.Min(pile.Amount, pile.Data!.MaxAmount), done));
        foreach (var boxes in Boxes.SelectMany(Client.Bag.GetItems).Where(boxes => !IsChest(boxes)).ToList())
        {
            // A box that isn't a RewardBox needs 15 free equipment rooms: 47 rooms allow three
            // such boxes, 14 allow none.
            int amount = boxes.Data is RewardBox ? boxes.Amount
                : Math.Min(boxes.Amount, Client.Bag.GetBagInfoByType(ItemClass.Equipment)!.RemainRoom / SpareRooms);
            if (amount > 0) visit.Do(done => boxes.Use(Math.Min(amount, boxes.Data!.MaxAmount), [], done));
        }
    }

    /// <summary>Chests give more when they are left to unlock.</summary>
    private static bool IsChest(BagItemInfo boxes) => boxes.Data!.ID is >= 31302 and <= 31306;

    /// <summary>
    /// Piles are compared by how full they are, not by count: 90 of 100 goes before 500 of 1000.
    /// Without a sellable pile the result is null.
    /// </summary>
    private static BagItemInfo? Fullest(ItemClass kind) =>
        Client.Bag.GetItems(kind).Where(pile => pile.Data!.SellingPrice > 0).MaxBy(pile => (float)pile.Amount / pile.Data!.MaxAmount);
}
