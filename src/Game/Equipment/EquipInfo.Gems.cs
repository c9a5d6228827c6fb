namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

/// <summary>The three holes for gems. Every reply brings all of them anew.</summary>
public partial class EquipInfo
{
    public const int Holes = 3;

    /// <summary>A hole is locked (-1), empty (0) or holds the gem of this number.</summary>
    public List<int> gemValues { get; } = [];
    public List<int> GetGems => gemValues;

    /// <summary>How each hole stands at this moment. A piece that was described without holes has them locked.</summary>
    public List<StoneInfo> GetStoneInfos => [.. Enumerable.Range(0, Holes).Select(hole => new StoneInfo(hole, this))];

    internal int GemIn(int hole) => hole < gemValues.Count ? gemValues[hole] : -1;

    private void ReadGems(JToken gems)
    {
        UpdateGems(gems.GetArray());
        if (gemValues.Count == 0) gemValues.AddRange(Enumerable.Repeat(-1, Holes));
    }

    public void UpdateGems(JArray? gemArr)
    {
        gemValues.Clear();
        gemValues.AddRange(gemArr?.Select(gem => gem.AsInt()) ?? []);
    }

    public List<string> GemStoneDesc => GetStoneInfos.ConvertAll(hole => hole.StoneDesc);
    public int GemStoneNum => GetStoneInfos.Count(hole => hole.HasGem);
    public bool IsAllGemsLock => GetStoneInfos.TrueForAll(hole => hole.State == StoneState.Lock);

    public string GetTotalGemStoneDesc() => string.Join('\n', GetStoneInfos.Select(hole => hole.State switch
    {
        StoneState.Lock => "未开孔",
        StoneState.Open => "未镶嵌",
        _ => $"<color=red>{hole.StoneData?.Name}:</color>{hole.StoneDesc}",
    }));

    /// <summary>Opens a hole.</summary>
    public void Trepan(int index, int itemID, Action<bool>? OnDone)
    {
        if (GemIn(index) != -1) Log.Error($"序号:{index}孔已经开过");
        else Ask("Trepan", Named(index, itemID), OnDone, _ =>
        {
            Client.Item.Item(itemID)?.ChangeAmount(-1);
            Client.EventMgr.SendEvent(EventEnum.Equip_TrepanEquip, Data.ID, Index, index, itemID);
        });
    }

    public void Inlay(int index, int itemID, Action<bool>? OnDone)
    {
        if (GemIn(index) != 0) Log.Error($"序号:{index}未开孔或已经镶嵌");
        else Ask("Inlay", Named(index, itemID), OnDone, reply =>
        {
            Client.Item.Item(itemID)?.ChangeAmount(-1);
            Recalculate();
            long stamina = Client.Me.Stamina.Value;
            Client.Me.Stamina.SetValue(reply[1].AsLong(), reply[2].AsLong());
            Client.EventMgr.SendEvent(EventEnum.Player_StaminaChange, stamina, Client.Me.Stamina.Value);
            Client.EventMgr.SendEvent(EventEnum.Equip_InlayEquip, Data.ID, Index, index, itemID);
        });
    }

    public void UnInlay(int index, Action<bool>? onDone)
    {
        if (GemIn(index) is 0 or -1)
        {
            Log.Error($"序号:{index}未镶嵌宝石");
            return;
        }
        var gem = Client.Item.Item(GemIn(index));
        Ask("UnInlay", Named(index), onDone, _ =>
        {
            gem?.ChangeAmount(1);
            Recalculate();
        });
    }

    /// <summary>Makes the next gem of its chain of the one in the hole and two from the bag.</summary>
    public void GemUpdate(int index, int itemID, Action<bool>? onDone)
    {
        if (GemIn(index) is 0 or -1) Log.Error($"序号:{index}未镶嵌宝石");
        else Ask("GemUpdate", Named(index, itemID), onDone, reply =>
        {
            if (Client.Item.Item(itemID) is { NowAmount: >= 2 } gem) gem.ChangeAmount(-2);
            Recalculate();
            Client.Me.Gold.SetValue(reply[1].AsLong(), reply[2].AsLong());
            long stamina = Client.Me.Stamina.Value;
            Client.Me.Stamina.SetValue(reply[3].AsLong(), reply[4].AsLong());
            Client.EventMgr.SendEvent(EventEnum.Equip_CompoundGem, itemID);
            Client.EventMgr.SendEvent(EventEnum.Player_StaminaChange, stamina, Client.Me.Stamina.Value);
        });
    }

    private void Ask(string action, JArray arguments, Action<bool>? onDone, Action<Reply> apply) =>
        Client.DataPack.Request("Equip", action, arguments, reply =>
    {
        UpdateGems(reply[0].GetArray());
        apply(reply);
    }, onDone);

    private void Recalculate()
    {
        CalcBattlePoint();
        // The gems strengthen the hero who wears the piece.
        Hero?.CalcProperty();
    }

    /// <summary>For developers: other attributes for the piece. They come with the next login.</summary>
    public void GM_SetEquipAttribute(float[] changeValue, Action<bool>? onDone) =>
        Client.DataPack.AddPack("Equip", "GM_SetEquipAttribute", args: [Data.ID, Index, new JArray(changeValue)], onDone: onDone);
}
