/*
 * Holds what the client knows of one friend, the friend requests and the lines of the gift
 * history. InitInfo fills a FriendInfo from the server's data, and may do so again on the same
 * object when ModFriend reloads its list. The action methods send a "Friend" request and change
 * local state in the reply handler, so a refused action leaves the record as it was. FriendRequest
 * works likewise and takes itself out of ModFriend's list once it is decided.
 */
namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

/// <summary>A friend with what he has sent, or somebody on the black list.</summary>
public class FriendInfo : PlayerInfo
{
    /// <summary>On while his experience waits.</summary>
    public NotifyMark NotifyMark { get; } = new();
    public long LoginTime { get; private set; }

    /// <summary>What he has sent and the player hasn't claimed.</summary>
    public int ReceivedExp { get; set; }
    public Dictionary<int, FriendGiftInfo> GiftDict { get; } = [];

    /// <summary>
    /// Looked up by ID in the black list at the time of the call, so it follows that list without
    /// any update here.
    /// </summary>
    public bool IsBlackFriend => IsInBlackList;
    public bool CanSendExp => !IsBlackFriend && !TodaySendExp;
    public bool HasGift => GiftDict.Count > 0;

    /// <summary>
    /// One flag per friend inside the shared "Friend" daily value. The setter changes its own key
    /// and stores the whole object again, so the other friends' flags are kept.
    /// </summary>
    public bool TodaySendExp
    {
        get => Client.System.DailyValue["Friend"].OptObject()["SendExp_" + PlayerID].OptBool();
        set
        {
            var today = Client.System.DailyValue["Friend"].OptObject();
            today["SendExp_" + PlayerID] = value;
            Client.System.DailyValue["Friend"] = today;
        }
    }

    public override void InitInfo(JObject json)
    {
        base.InitInfo(json);
        LoginTime = json["LoginTime"].OptLong();
        ReceivedExp = json["ReceivedExp"].OptInt();
        // The record may be filled a second time, and gifts that the server no longer lists would
        // otherwise stay.
        GiftDict.Clear();
        var gifts = json["Gift"].OptObject();
        foreach (var id in gifts.Keys) GiftDict[int.Parse(id)] = new FriendGiftInfo(this, int.Parse(id), gifts[id].AsObject());
    }

    /// <summary>
    /// Must follow a change of ReceivedExp, which doesn't touch the mark by itself.
    /// </summary>
    public void CheckNotify() => NotifyMark.ChangeNotify(ReceivedExp > 0);

    /// <summary>The newest first.</summary>
    public List<FriendGiftInfo> GetGiftList() => [.. GiftDict.Values.OrderByDescending(gift => gift.Time)];

    public void SendExp(Action<bool>? onDone) => Client.DataPack.Request("Friend", "SendExp", [PlayerID], _ =>
    {
        TodaySendExp = true;
        Client.EventMgr.SendEvent(EventEnum.Friend_OnSendExp);
    }, onDone);

    public void GetExp(Action<bool>? onDone) => Client.DataPack.Request("Friend", "GetExp", [PlayerID], reply =>
    {
        ReceivedExp = 0;
        Client.Bag.ApplyItemAmount(reply[0].GetArray());
        CheckNotify();
    }, onDone);

    public void GiveItem(ItemData item, int amount, Action<bool>? onDone)
    {
        // Fails at once, without a request, for an item that can't be given or when fewer than the
        // amount are held.
        if (!item.CanGive || item.NowAmount < amount)
        {
            onDone?.Invoke(false);
            return;
        }
        Client.DataPack.Request("Friend", "GiveItem", [PlayerID, item.ID, amount], reply =>
        {
            // The reply carries the amount that is left, not the amount given.
            item.SetAmount(reply[0].AsInt(), null);
            Client.EventMgr.SendEvent(EventEnum.Friend_SendGift, this, item.ID, amount);
        }, onDone);
    }
}

/// <summary>
/// NewRequest must stay first: as the zero value it is the state of a request just read.
/// </summary>
public enum FriendRequestState { NewRequest, Accepted, Refuced }

/// <summary>Somebody wants to be the player's friend.</summary>
public class FriendRequest()
{
    public PlayerInfo Player { get; set; } = new();
    public long Time { get; }
    public FriendRequestState State { get; private set; }

    public FriendRequest(JObject json) : this()
    {
        Player = PlayerInfo.Read<PlayerInfo>(json);
        Time = json["Time"].AsLong();
    }

    public void Accept(Action<bool>? onDone) => Decide("Accept", FriendRequestState.Accepted, onDone);
    public void Refuse(Action<bool>? onDone) => Decide("Refuse", FriendRequestState.Refuced, onDone);

    private void Decide(string action, FriendRequestState outcome, Action<bool>? onDone) => Client.DataPack.Request("Friend", action, [Player.PlayerID], _ =>
    {
        // Open rows still hold this object after it leaves the list, and read the outcome from it.
        State = outcome;
        Client.Friend.DropRequest(Player.PlayerID);
    }, onDone);
}

public enum FriendLogType { SendFavor, ReceivedFavor, Unknown }

/// <summary>A line of the history of what was given and received.</summary>
public class FriendLog(JObject json)
{
    public FriendLogType Type => json["Self"].OptBool() ? FriendLogType.SendFavor : FriendLogType.ReceivedFavor;
    public long Time => json["Time"].OptLong();

    /// <param name="color">Six hexadecimal digits, for names and numbers.</param>
    public string GetDescription(string color)
    {
        var (player, count) = (Marked(json["Player"].OptString()), Marked(json["Count"].OptString()));
        // An unknown item gives an empty name, for which Marked adds no colour tags.
        var gift = Marked(Client.Item.Item(json["Type"].OptInt())?.Name);
        return Type == FriendLogType.SendFavor ? $"我向 {player} 赠送了 {count} 个 {gift}" : $"{player} 向我赠送了 {count} 个 {gift}";

        string Marked(string? text) => string.IsNullOrEmpty(text) ? "" : $"<color=#{color}>{text}{UIData.StrColorEnd}";
    }
}
