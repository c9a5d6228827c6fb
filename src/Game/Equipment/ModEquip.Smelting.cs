/*
 * Turns pieces and iron into smelting value and brings the client's own state in line with the
 * reply. Both requests go out as packs, and nothing local changes until a successful reply
 * arrives. Defuse then takes away the smelted pieces, adds those the reply contains and books
 * rewards and stamina. Both paths pass through SetDefuseValue, which stores the new total and
 * announces it.
 */
namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Pack;

/// <summary>What becomes of equipment that nobody wants.</summary>
public partial class ModEquip
{
    /// <summary>Turns pieces into what they are good for.</summary>
    public void Defuse(List<EquipInfo> list, Action<bool, List<RewardItemInfo>?, List<EquipInfo>?> onDone) => Client.DataPack.AddPack(new PackItem
    {
        M = "Equip", A = "Defuse", P = [JArray.From(list, piece => new JArray { piece.Data!.ID, piece.Index, piece.Hero?.Data.ID ?? 0 })],
        CallBack = pack =>
        {
            if (!pack.Success)
            {
                onDone(false, null, null);
                return;
            }
            // The old pieces go before AddInfo brings the new ones, so their rooms and numbers are
            // free again. A piece that isn't in the bag's list gives back no room.
            list.ForEach(RemoveInfo);
            List<RewardItemInfo> lines = [.. pack.Msg![0].OptArray().Select(line => new RewardItemInfo(line.AsArray()))];
            Client.Bag.ApplyItemAmount(pack.Msg[1].GetArray(), lines);
            List<EquipInfo> pieces = [.. pack.Msg[2].OptArray().Select(piece => new EquipInfo(piece.AsArray()))];
            pieces.ForEach(AddInfo);
            Client.Me.Stamina.SetValue(pack.Msg[3].AsLong(), pack.Msg[4].AsLong());
            SetDefuseValue(pack.Msg[5].AsInt());
            Client.EventMgr.SendEvent(EventEnum.Equip_DefuseEquip, list);
            onDone(true, lines, pieces);
        },
    });

    /// <summary>Turns iron into smelting value.</summary>
    public void UseEquipIron(int id, int amount, Action<bool>? onDone) => Client.DataPack.AddPack(new PackItem
    {
        M = "Equip", A = "UseEquipIron", P = [id, amount],
        CallBack = pack =>
        {
            if (!pack.Success) return;
            SetDefuseValue(pack.Msg![0].AsInt());
            var iron = Client.Item.Item(id)!;
            iron.ChangeAmount(-amount);
            // The reply holds a total, so the gain is worked out here: 3 irons with an ItemParam
            // of 10 show 30.
            GetItemDialog.Show("恭喜获得", [new RewardItemInfo(Client.Item.FindItemByType(ItemType.DefuseValue), iron.ItemParam * amount)]);
        },
        OnDone = onDone,
    });

    private static void SetDefuseValue(int value)
    {
        var item = Client.Item.FindItemByType(ItemType.DefuseValue)!;
        // Read before SetAmount overwrites it, because the event carries both values: a rise from
        // 40 to 65 sends 40 and 65.
        int old = item.NowAmount;
        item.SetAmount(value, null);
        Client.EventMgr.SendEvent(EventEnum.Player_DefuseValueChange, old, value);
    }
}
