namespace GameUI;

using GameClient;

/// <summary>Taking a piece off: the bag must have room for it, and its gems may come off, too.</summary>
internal static class TakeOff
{
    /// <param name="takeOff">Called when all is settled: whether the gems come off.</param>
    public static void Ask(EquipInfo piece, Action<bool> takeOff)
    {
        if (!HasRoom()) return;
        if (piece.GemStoneNum < 1)
        {
            takeOff(false);
            return;
        }
        NoticeTip.Show(new NoticeTipData("是否同时卸下装备上的宝石？", 2, "卸", "不卸", () => CheckGems([piece], () => takeOff(true)), () => takeOff(false)));
    }

    /// <summary>Whether so many more pieces fit into the bag. If not, the player is told and may buy rooms.</summary>
    public static bool HasRoom(int pieces = 1)
    {
        if (Client.Bag.GetBagInfoByType(ItemClass.Equipment) is not { } bag || bag.RemainRoom >= pieces) return true;
        Extend(ItemClass.Equipment, "装备", pieces - bag.RemainRoom);
        return false;
    }

    /// <summary>Goes on when the gems of some pieces fit into the bag. If not, the player is told and may buy rooms.</summary>
    public static void CheckGems(List<EquipInfo> pieces, Action takeOff)
    {
        List<ItemAmount> gems = [.. pieces.SelectMany(piece => piece.GetGems).Where(gem => gem > 0).Select(gem => new ItemAmount(gem, 1))];
        Client.Bag.CheckBagRooms(gems, (fits, _, consumables, materials) =>
        {
            if (fits) takeOff();
            else if (consumables > 0) Extend(ItemClass.Consumable, "消耗品", consumables);
            else if (materials > 0) Extend(ItemClass.Material, "材料", materials);
        });
    }

    private static void Extend(ItemClass type, string name, int rooms)
    {
        if (Client.Bag.GetBagInfoByType(type) is not { } bag) return;
        TextTip.Show($"{name}背包空间不足，快去扩充背包空间吧！");
        BagExtendDialog.Show(bag, rooms, null);
    }
}
