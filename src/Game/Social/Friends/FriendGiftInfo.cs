/*
 * Holds one gift from a friend, read from JSON, and the requests to take it or throw it away.
 * GetStatus weighs the cost against what the player owns, and GetItem asks the server only if that
 * allows it. The reply then settles the payment, fills the bag and removes the gift from the
 * friend's GiftDict.
 */
namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

public enum FriendGiftType { Item = 1, Artifact }

public enum FriendGiftGetStatus { AlreadyGot, NoGold, NoGem, NoCurrency, CanGet }

/// <summary>A gift that waits with the friend who sent it, until it is taken or thrown away.</summary>
public class FriendGiftInfo
{
    public FriendInfo Friend { get; }
    public int ID { get; }
    public FriendGiftType Type { get; }
    public long Time { get; }

    /// <summary>Only gifts of items have one, and only they can be taken.</summary>
    public ItemAmount? ItemInfo { get; }
    public bool IsGot { get; private set; }

    /// <summary>What taking it costs.</summary>
    public ItemAmount? Cost => ItemInfo?.Data?.GiveCost is { } each ? new ItemAmount(each.Data, each.Amount * ItemInfo.Amount) : null;

    /// <summary>
    /// Every type but Item is logged and leaves ItemInfo null, and an Artifact is no exception;
    /// such a gift has no cost either.
    /// </summary>
    public FriendGiftInfo(FriendInfo friend, int id, JObject json)
    {
        Friend = friend;
        ID = id;
        Type = (FriendGiftType)json["Type"].AsInt();
        Time = json["Time"].AsLong();
        if (Type == FriendGiftType.Item) ItemInfo = new ItemAmount(json["Item"].AsObject());
        else Log.Error("Not supported GiftType: " + (int)Type);
    }

    /// <summary>
    /// Having been taken comes first, then the price. At 5 apiece, 3 items cost 15: owning 15 is
    /// enough, while 14 gives the status for the missing currency. No cost counts as affordable.
    /// </summary>
    public FriendGiftGetStatus GetStatus() =>
        IsGot ? FriendGiftGetStatus.AlreadyGot
        : Cost is not { Data: { } currency } cost || currency.NowAmount >= cost.Amount ? FriendGiftGetStatus.CanGet
        : currency.ItemType == ItemType.Gem ? FriendGiftGetStatus.NoGem
        : currency.ItemType == ItemType.RewardGold ? FriendGiftGetStatus.NoGold
        : FriendGiftGetStatus.NoCurrency;

    public void GetItem(Action<bool>? onDone)
    {
        // The item is checked on its own, because GetStatus also answers CanGet for a gift that
        // has none.
        if (ItemInfo?.Data is null || GetStatus() != FriendGiftGetStatus.CanGet)
        {
            onDone?.Invoke(false);
            return;
        }
        Client.DataPack.Request("Friend", "GetItem", [Friend.PlayerID, ID], reply =>
        {
            // Gold is no stack of the bag.
            if (Cost is { Data.ItemType: ItemType.RewardGold } gold) Client.Me.Gold.ChangeValue(-gold.Amount);
            else if (reply[0].GetInt() is { } left) Cost?.Data?.SetAmount(left, null);
            Client.Bag.ApplyItemAmount(reply[1].GetArray());
            // Set only in the reply. Whoever still holds this object after its removal then gets
            // AlreadyGot.
            IsGot = true;
            Friend.GiftDict.Remove(ID);
        }, onDone);
    }

    public void DeleteGift(Action<bool>? onDone)
    {
        // Any defined type can be deleted, an Artifact too; an unknown number fails at once
        // without a request.
        if (Enum.IsDefined(Type)) Client.DataPack.Request("Friend", "DeleteGift", [Friend.PlayerID, ID], _ => Friend.GiftDict.Remove(ID), onDone);
        else onDone?.Invoke(false);
    }
}
