/*
 * Answers whether goods fit in the bags and, when they don't, shows a tip and opens the extension
 * dialog for one bag. FitPieces looks at equipment alone, while Fit hands the goods to the client
 * and takes the verdict from its callback; both end in Offer.
 */
namespace GameUI;

using GameClient;

/// <summary>Tells whether the bags have room. If not, the player hears which one is too small and may buy rooms.</summary>
internal static class BagRooms
{
    public static bool FitPieces(int pieces = 1)
    {
        if (Client.Bag.GetBagInfoByType(ItemClass.Equipment) is not { } bag || bag.RemainRoom >= pieces) return true;
        Offer(ItemClass.Equipment, "装备", pieces - bag.RemainRoom);
        return false;
    }

    public static bool Fit(IEnumerable<ItemAmount> goods)
    {
        bool areFitting = true;
        // The answer is read right after this call, so the callback has to run before
        // CheckBagRooms returns.
        Client.Bag.CheckBagRooms(goods, (fits, equips, consumables, materials) =>
        {
            areFitting = fits;
            if (equips > 0) Offer(ItemClass.Equipment, "装备", equips);
            else if (consumables > 0) Offer(ItemClass.Consumable, "消耗品", consumables);
            else if (materials > 0) Offer(ItemClass.Material, "材料", materials);
        });
        return areFitting;
    }

    private static void Offer(ItemClass kind, string name, int missing)
    {
        if (Client.Bag.GetBagInfoByType(kind) is not { } bag) return;
        TextTip.Show($"{name}背包空间不足，快去扩充背包空间吧！");
        BagExtendDialog.Show(bag, missing, null);
    }
}
