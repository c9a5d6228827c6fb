namespace GameUI;

using GameClient;

/// <summary>Taking a piece off: the bag must have room for it, and its gems may come off, too.</summary>
internal static class TakeOff
{
    /// <param name="takeOff">Called when all is settled: whether the gems come off.</param>
    public static void Ask(EquipInfo piece, Action<bool> takeOff)
    {
        if (!BagRooms.FitPieces()) return;
        if (piece.GemStoneNum < 1)
        {
            takeOff(false);
            return;
        }
        NoticeTip.Show(new("是否同时卸下装备上的宝石？", 2, "卸", "不卸", () => CheckGems([piece], () => takeOff(true)), () => takeOff(false)));
    }

    /// <summary>Goes on when the gems of some pieces fit into the bag.</summary>
    public static void CheckGems(List<EquipInfo> pieces, Action takeOff)
    {
        if (BagRooms.Fit(pieces.SelectMany(piece => piece.GetGems).Where(gem => gem > 0).Select(gem => new ItemAmount(gem, 1)))) takeOff();
    }
}
