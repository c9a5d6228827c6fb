/*
 * Keeps the state of one hole and guards the requests that change it. The constructor reads the
 * state from the piece; after that Trepan, Inlay, UnInLay and GemUpdate each check the state, hand
 * the request to the piece and pass it a callback made by Then. That callback moves the state on
 * only when the request succeeded, and ends with CheckState, which decides between Inlay and
 * CanUpdate.
 */
namespace GameClient;

using Engine;

/// <summary>
/// CanUpdate is Inlay with a better gem within reach, so code that asks whether a gem is present
/// should use HasGem and not compare with Inlay alone.
/// </summary>
public enum StoneState { Lock, Open, Inlay, CanUpdate }

/// <summary>One hole of a piece, as it stood when this was made and as its own requests have left it since.</summary>
public class StoneInfo
{
    /// <summary>The gem can be made better.</summary>
    public NotifyMark NotifyMark { get; } = new();

    /// <summary>From 0 to 2.</summary>
    public int Index { get; }
    public StoneState State { get; private set; }
    public EquipInfo Info { get; }

    /// <summary>The gem.</summary>
    public ItemData? StoneData { get; private set; }

    public StoneInfo(int index, EquipInfo info)
    {
        Index = index;
        Info = info;
        var gem = info.GemIn(index);
        // GemIn answers -1 for a locked hole and 0 for an open one; another number is the item ID
        // of the gem.
        State = gem switch { -1 => StoneState.Lock, 0 => StoneState.Open, _ => StoneState.Inlay };
        if (HasGem)
        {
            StoneData = Client.Item.Item(gem);
            if (StoneData is not null) IsGem(gem);
        }
        CheckState();
    }

    public bool HasGem => State is StoneState.Inlay or StoneState.CanUpdate;

    public string StoneDesc => State switch
    {
        StoneState.Lock => "不可镶嵌",
        StoneState.Open => "可镶嵌",
        _ => StoneData is null ? "" : Client.Equip.GetGemData(StoneData.ID)?.Desc ?? "",
    };

    /// <summary>Tells a gem that can be made better from one that can't, by what the player has.</summary>
    public void CheckState()
    {
        // Needs a next gem in the table, at least two of this gem among the player's items, and
        // enough gold and stamina. With a cost of 500 gold, 499 is too little and 500 is enough.
        var canUpdate = HasGem && StoneData is not null && Client.Equip.GetGemCompoundData(StoneData.ID) is { GetNextItem: not null } step
            && StoneData.NowAmount > 1 && Client.Me.Gold.NowValue >= step.GoldCost && Client.Me.Stamina.NowValue >= step.StaminaCost;
        // Locked and open holes keep their state. A gem falls back to Inlay once the means are
        // spent.
        if (HasGem) State = canUpdate ? StoneState.CanUpdate : StoneState.Inlay;
        NotifyMark.ChangeNotify(canUpdate);
    }

    /// <summary>
    /// In a wrong state this only logs: no request goes out and onDone isn't called. The other
    /// three requests keep the same rule.
    /// </summary>
    public void Trepan(int itemID, Action<bool>? onDone)
    {
        if (State != StoneState.Lock) Log.Error($"Index : {Index}已经开过孔，请检查");
        else Info.Trepan(Index, itemID, Then(StoneState.Open, null, onDone));
    }

    public void Inlay(int itemID, Action<bool>? onDone)
    {
        if (State != StoneState.Open) Log.Error($"Index : {Index}未开孔或已镶嵌，请检查");
        else if (IsGem(itemID)) Info.Inlay(Index, itemID, Then(StoneState.Inlay, Client.Item.Item(itemID), onDone));
    }

    public void UnInLay(Action<bool>? onDone)
    {
        if (!HasGem) Log.Error($"Index : {Index}未镶嵌宝石，请检查");
        else Info.UnInlay(Index, Then(StoneState.Open, null, onDone));
    }

    public void GemUpdate(int itemID, Action<bool>? onDone)
    {
        // The next gem is looked up now, while StoneData still names the present one, and waits in
        // the callback for the reply.
        if (State != StoneState.CanUpdate) Log.Error($"Index : {Index}宝石不可升级，请检查");
        else Info.GemUpdate(Index, itemID, Then(StoneState.Inlay, Client.Equip.GetGemCompoundData(StoneData!.ID)?.GetNextItem, onDone));
    }

    private static bool IsGem(int itemID)
    {
        if (Client.Item.Item(itemID)?.ItemType == ItemType.EquipGemItem) return true;
        Log.Error($"宝石物品错误 : {itemID}，请检查");
        return false;
    }

    /// <summary>
    /// A failure leaves state and gem untouched. onDone runs before CheckState, so after a success
    /// it sees plain Inlay or Open, and CanUpdate can only follow afterwards.
    /// </summary>
    private Action<bool> Then(StoneState state, ItemData? gem, Action<bool>? onDone) => success =>
    {
        if (success)
        {
            State = state;
            StoneData = gem;
        }
        onDone?.Invoke(success);
        CheckState();
    };
}
