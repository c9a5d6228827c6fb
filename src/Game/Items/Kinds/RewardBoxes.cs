namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>A box with items. What finds no room in the bags waits in the cache.</summary>
public class RewardBox(DbReader row) : UsableItem(row)
{
    protected virtual string Action => "UseRewardBox";

    public override void OnUse(int amount, object[] args, Action<bool>? onDone) => Request(Action, [ID, amount], reply =>
    {
        var lines = RewardItemInfo.ListOf(reply[0]);
        Client.Bag.ApplyItemAmount(reply[1].GetArray(), lines);
        Client.Bag.ApplyBagCache(reply[2].GetArray());
        List<ItemAmount> cached = [.. Client.Bag.GetCache()];
        SetAmount(reply[3].AsInt(), null);
        GetItemDialog.Show("恭喜开出以下物品", lines, () => CheckRooms(cached), "");
    }, onDone);

    /// <summary>The player has seen what was in the box; now he decides on what didn't fit.</summary>
    private static void CheckRooms(List<ItemAmount> cached)
    {
        if (cached.Count == 0) return;
        Client.Bag.CheckBagRooms(cached, (fits, equips, consumables, materials) =>
        {
            if (fits) CloseDialog();
            else Ask("背包空间不足，需要扩充" + Room(equips, "装备格") + Room(consumables, "消耗品格") + Room(materials, "材料格"), "前往扩充", Extend, "丢弃物品",
                () => Ask("确定放弃扩充吗？未放入背包的物品将被丢弃", "确定放弃", () => Client.Bag.AbandonCacheItem(_ => CloseDialog()), "继续扩充", Extend, isLoss: true));
        });

        void Extend()
        {
            CloseDialog();
            GetCacheItemDialog.Show(cached);
        }
    }

    private static string Room(int rooms, string kind) => rooms > 0 ? $"{rooms}个{kind}，" : "";

    private static void Ask(string text, string ok, Action onOk, string no, Action onNo, bool isLoss = false) =>
        NoticeTip.Show(new(text, 2, ok, no, onOk, onNo) { IsFocusNo = isLoss });

    /// <summary>The one that the box was opened from. It may have closed by itself, when that was the last box.</summary>
    private static void CloseDialog()
    {
        if (UI.Dialog.CurrentDialog != UIType.None) UI.Dialog.CloseUI();
    }
}

public class SilkBag(DbReader row) : RewardBox(row)
{
    protected override string Action => "UseSilkBag";
}

/// <summary>A box with equipment.</summary>
public class RewardEquipBox(DbReader row) : UsableItem(row)
{
    public override void OnUse(int amount, object[] args, Action<bool>? onDone) => Request("UseEquipBox", [ID, amount], reply =>
    {
        var pieces = AddPieces(reply[0]);
        ChangeAmount(-amount);
        GetItemDialog.Show("恭喜获得以下装备", pieces, "");
    }, onDone);

    internal static List<EquipInfo> AddPieces(JToken list)
    {
        List<EquipInfo> pieces = [.. list.OptArray().Select(piece => new EquipInfo(piece.AsArray()))];
        pieces.ForEach(Client.Equip.AddInfo);
        return pieces;
    }
}

/// <summary>A box with equipment and items.</summary>
public class DefinedRewardEquipBox(DbReader row) : UsableItem(row)
{
    public override void OnUse(int amount, object[] args, Action<bool>? onDone) => Request("UseDefinedEquipBox", [ID, amount], reply =>
    {
        var pieces = RewardEquipBox.AddPieces(reply[0]);
        ChangeAmount(-amount);
        var lines = RewardItemInfo.ListOf(reply[1]);
        Client.Bag.ApplyItemAmount(reply[1].GetArray(), lines);
        GetItemDialog.Show("恭喜获得以下物品", lines, pieces, "");
    }, onDone);
}
