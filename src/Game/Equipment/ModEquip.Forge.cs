/*
 * Asks for one thing to be turned into another, and brings bag, heroes, gold and stamina into line
 * when the reply comes; nothing is changed here before that. Events go out after the new state is
 * in place, so that listeners find it settled. Stamina and smelting value are taken from the
 * reply, with the old amount read first because the events carry both. New pieces enter through
 * AddPieces, and the smelting value changes through SetDefuseValue. Apart from the requests,
 * GetBuildDataList switches on the recipes that CheckAllBuildDatas later looks at.
 */
namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

/// <summary>Making one thing of another. The screens check what the player has.</summary>
public partial class ModEquip
{
    /// <summary>The recipes up to a level, the highest first. Only these show red dots from now on.</summary>
    public List<EquipBuildData> GetBuildDataList(int level)
    {
        // The greater bound wins: were MinBuildLevel 10, a level of 3 would still list recipes up
        // to 10. The next line filters by this flag, so the list and the red dots cover the same
        // recipes.
        foreach (var recipe in EquipBuilds.Values) recipe.NotifyEnable = recipe.Level <= Math.Max(level, MinBuildLevel);
        return [.. EquipBuilds.Values.Where(recipe => recipe.NotifyEnable).OrderByDescending(recipe => recipe.Level).ThenBy(recipe => recipe.ID)];
    }

    public void CheckAllBuildDatas()
    {
        foreach (var recipe in EquipBuilds.Values)
            if (recipe.NotifyEnable) recipe.CheckState();
    }

    /// <summary>The reply says nothing of the materials; the caller takes them from the bag.</summary>
    /// <param name="items">A charm, or nothing.</param>
    public void Build(int id, List<ItemAmount> items, Action<bool, List<EquipInfo>?>? onDone) =>
        Client.DataPack.RequestValue("Equip", "Build", [id, JArray.From(items, item => item.ToArray())], reply =>
        {
            long stamina = Client.Me.Stamina.Value;
            Client.Me.Stamina.SetValue(reply[0].AsLong(), reply[1].AsLong());
            var (before, now) = SetDefuseValue(reply[2]);
            var pieces = AddPieces(reply[3]);
            Client.EventMgr.SendEvent(EventEnum.Equip_BuildEquip, id, items);
            Client.EventMgr.SendEvent(EventEnum.Task_CompoundEquip, id, pieces.Count);
            Client.EventMgr.SendEvent(EventEnum.Player_DefuseValueChange, before, now);
            Client.EventMgr.SendEvent(EventEnum.Player_StaminaChange, stamina, Client.Me.Stamina.Value);
            return pieces;
        }, onDone);

    /// <summary>Smelts pieces, worn ones included.</summary>
    /// <param name="onDone">Gets what they gave: items and other pieces.</param>
    public void Defuse(List<EquipInfo> list, Action<bool, List<RewardItemInfo>?, List<EquipInfo>?> onDone)
    {
        // The wearer's number tells worn pieces apart, as their Index is 0: [301, 2, 0] lies in
        // the bag, [301, 0, 12] is worn by hero 12. The list is walked again when the reply
        // arrives, so callers must leave it unchanged until then.
        var named = JArray.From(list, piece => new JArray { piece.Data.ID, piece.Index, piece.Hero?.Data.ID ?? 0 });
        Client.DataPack.RequestValue("Equip", "Defuse", [named], reply => ApplyDefuse(list, reply),
            (success, gain) => onDone(success, gain.Lines, gain.Pieces));
    }

    private (List<RewardItemInfo> Lines, List<EquipInfo> Pieces) ApplyDefuse(List<EquipInfo> list, Reply reply)
    {
        foreach (var piece in list)
        {
            if (piece.Hero is { } hero)
            {
                // Files the worn piece among the unworn ones, so that RemoveInfo below handles
                // both kinds alike.
                Set(piece);
                hero.UnsetEquip(piece.Data.EqIndex);
                piece.Hero = null;
                // Must follow UnsetEquip, or the smelted piece would still count.
                hero.CalcProperty();
            }
            RemoveInfo(piece);
        }
        Client.Hero.CheckCanEquip();
        var lines = Client.Bag.TakeIn(reply[0], reply[1]);
        // Comes after the loop has removed the smelted pieces, since a new piece may get a number
        // that has just become free.
        var pieces = AddPieces(reply[2]);
        long stamina = Client.Me.Stamina.Value;
        Client.Me.Stamina.SetValue(reply[3].AsLong(), reply[4].AsLong());
        var (before, now) = SetDefuseValue(reply[5]);
        Client.EventMgr.SendEvent(EventEnum.Player_StaminaChange, stamina, Client.Me.Stamina.Value);
        Client.EventMgr.SendEvent(EventEnum.Equip_DefuseEquip, list);
        Client.EventMgr.SendEvent(EventEnum.Player_DefuseValueChange, before, now);
        return (lines, pieces);
    }

    /// <summary>Makes the next gem of three.</summary>
    public void GemCompound(int itemID, Action<bool>? onDone) => Client.DataPack.Request("Equip", "GemCompound", [itemID], reply =>
    {
        long stamina = Client.Me.Stamina.Value;
        Client.Me.Gold.SetValue(reply[0].AsLong(), reply[1].AsLong());
        Client.Me.Stamina.SetValue(reply[2].AsLong(), reply[3].AsLong());
        // All three lie in the bag here; EquipInfo.GemUpdate takes only two, its third being in
        // the hole.
        Client.Item.Item(itemID)?.ChangeAmount(-3);
        Client.Bag.ApplyItemAmount(reply[4].GetArray());
        Client.EventMgr.SendEvent(EventEnum.Equip_CompoundGem, itemID);
        Client.EventMgr.SendEvent(EventEnum.Player_StaminaChange, stamina, Client.Me.Stamina.Value);
    }, onDone);

    /// <summary>Turns iron into smelting value.</summary>
    public void UseEquipIron(int id, int amount, Action<bool>? onDone) => Client.DataPack.Request("Equip", "UseEquipIron", [id, amount], reply =>
    {
        var (before, now) = SetDefuseValue(reply[0]);
        // The id must belong to a known item, whose ItemParam is the gain per unit: at 50, four
        // units show 200. That figure is only for the dialog; the value itself came with the
        // reply.
        var iron = Client.Item.Item(id)!;
        iron.ChangeAmount(-amount);
        GetItemDialog.Show("恭喜获得", [new RewardItemInfo(Client.Item.FindItemByType(ItemType.DefuseValue), iron.ItemParam * amount)]);
        Client.EventMgr.SendEvent(EventEnum.Player_DefuseValueChange, before, now);
    }, onDone);

    /// <summary>For developers: a few pieces from nowhere.</summary>
    public void GM_GenerateEquip() =>
        Client.DataPack.Request("Equip", "GM_GenerateEquip", [Client.Me.Level.NowLevel], reply => GetItemDialog.Show("获得装备", AddPieces(reply[0])));

    private List<EquipInfo> AddPieces(JToken list)
    {
        // Builds every piece before adding the first, so an unknown kind throws while the bag is
        // still untouched.
        List<EquipInfo> pieces = [.. list.OptArray().Select(piece => new EquipInfo(piece.AsArray()))];
        pieces.ForEach(AddInfo);
        return pieces;
    }

    /// <summary>
    /// Returns the value before and after for the event. Without an item of that type nothing is
    /// set, and both are equal.
    /// </summary>
    private static (int Before, int Now) SetDefuseValue(JToken value)
    {
        int before = DefuseValue;
        Client.Item.FindItemByType(ItemType.DefuseValue)?.SetAmount(value.AsInt(), null);
        return (before, DefuseValue);
    }
}
