/*
 * Keeps each player's Circle: friends, requests, black list and gift log. Request leads to Accept
 * or Refuse, and Accept writes a Bond into both circles; Delete removes both again. These pairs
 * must stay in step, since gifts and experience look up the bond from either side. Every change
 * that a client shows is pushed, and residents respond through requests placed on the agenda.
 * Strangers supplies the candidates for searches and for residents' requests.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>
/// Friendships, which are mutual, requests for them and black lists. The client changes no list itself, so whoever acts is pushed to as well.
/// </summary>
internal sealed partial class Friend : Module
{
    private const int Suggestions = 10, MostFound = 20, MostRequests = 50, LongestName = 32;

    private sealed class Circle
    {
        /// <summary>
        /// Under a friend's id lies what that friend has sent to the owner of this circle, not what
        /// the owner has sent.
        /// </summary>
        public Dictionary<string, Bond> Friends { get; set; } = [];

        /// <summary>Who has asked, and when.</summary>
        public Dictionary<string, long> Requests { get; set; } = [];
        public List<string> BlackList { get; set; } = [];
        public List<LogLine> Log { get; set; } = [];
        /// <summary>
        /// Counts up with each gift received and never goes back, so a number isn't used again
        /// after its gift is gone.
        /// </summary>
        public int LastGift { get; set; }
    }

    /// <summary>What waits from one friend.</summary>
    private sealed class Bond
    {
        public int Exp { get; set; }
        public Dictionary<int, Gift> Gifts { get; set; } = [];
    }

    internal IEnumerable<string> Of(Player me) => me.Part<Circle>().Friends.Keys;
    internal bool AreFriends(Player me, string other) => me.Part<Circle>().Friends.ContainsKey(other);
    internal bool HasBlocked(Player me, string other) => me.Part<Circle>().BlackList.Contains(other);

    /// <summary>
    /// Null for kinds that aren't measured here.
    /// </summary>
    public override long? Measure(Player me, string kind, string parameter) => kind == "FriendOwn" ? Of(me).Count() : null;

    public JsonArray GetMyFriends(Player me)
    {
        var circle = me.Part<Circle>();
        return [circle.Friends.ToJson(friend => Shown(friend.Key, friend.Value)), circle.Requests.ToJson(request => Asking(request.Key, request.Value))];
    }

    public JsonArray GetMyBlackFriends(Player me) => [me.Part<Circle>().BlackList.ToJson(id => World.Card(id)!.ToJson())];

    /// <param name="name">An id or a part of a name; empty for strangers near one's own level.</param>
    [Needs("Friend")]
    public JsonArray Find(Player me, string name)
    {
        name = Check.Text(name, LongestName, mayBeEmpty: true);
        // With no name, ten at random of the twenty nearest in level, so that repeated searches
        // vary. Otherwise an exact id or a part of a name, ignoring case, with at most 20 results.
        var found = name == ""
            ? Dice.Some(Strangers(me).Take(2 * Suggestions), Suggestions)
            : World.Cards.Where(card => card.Id == name || card.Name.Contains(name, StringComparison.OrdinalIgnoreCase)).Take(MostFound);
        return [found.ToJson(card => card.ToJson())];
    }

    /// <summary>Those named, then strangers, so many in all.</summary>
    public JsonArray GetPlayer(Player me, int count, string[] ids)
    {
        // Ids without a card drop out at OfType instead of failing.
        var named = Check.Distinct(ids).Take(MostFound).Select(World.Card).OfType<Card>();
        // The named come first, and DistinctBy keeps the first of each id. With three named and a
        // count of five, two strangers follow.
        return [named.Concat(Strangers(me)).DistinctBy(card => card.Id).Take(Check.Range(count, 1, MostFound)).ToJson(card => card.ToJson())];
    }

    /// <summary>Two requests that cross make a friendship.</summary>
    [Needs("Friend")]
    public void Request(Player me, Player other)
    {
        var theirs = other.Part<Circle>();
        Check.That(other != me, "不能添加自己为好友");
        Check.That(!AreFriends(me, other.Id), "对方已在好友列表中");
        Check.That(!HasBlocked(me, other.Id), $"请先将{other.Name}从黑名单中移除");
        Check.That(!HasBlocked(other, me.Id), "对方拒绝了你的申请");
        // Only the asker's room is tested here; whether the other has room is settled when he
        // accepts.
        CheckRoom(me, "好友数量已达上限！");
        if (me.Part<Circle>().Requests.ContainsKey(other.Id))
        {
            Accept(me, other);
            return;
        }
        // A repeated request passes without an error and keeps its first time, so asking again
        // doesn't make it look newer.
        if (theirs.Requests.ContainsKey(me.Id)) return;
        // The oldest gives way, or a crowd could keep everybody else out.
        if (theirs.Requests.Count >= MostRequests) theirs.Requests.Remove(theirs.Requests.MinBy(request => request.Value).Key);
        theirs.Requests[me.Id] = Now;
        other.Push("Friend.OnRequest", Asking(me.Id, Now));
        // A resident with a full list is made to refuse, since Accept would fail and leave the
        // request standing.
        World.Agenda.Ask(other.Id, Dice.Next(3, 9), Of(other).Count() < Limit(other) ? "Friend.Accept" : "Friend.Refuse", me.Id);
    }

    public void Accept(Player me, Player other)
    {
        // Refuse removes the request and throws if there was none, so nobody can accept a
        // friendship that wasn't asked for.
        Refuse(me, other);
        CheckRoom(me, "好友数量已达上限！");
        CheckRoom(other, "对方的好友数量已达上限！");
        // The other may have blocked this player after asking.
        Check.That(!HasBlocked(other, me.Id), "该申请已失效！");
        foreach (var (one, friend) in new[] { (me, other), (other, me) })
        {
            // Clears a request in the opposite direction too, which would otherwise outlive the
            // new friendship.
            one.Part<Circle>().Requests.Remove(friend.Id);
            one.Part<Circle>().Friends[friend.Id] = new Bond();
            one.Push("Friend.OnNewFriend", Shown(friend.Id, one.Part<Circle>().Friends[friend.Id]));
        }
    }

    public void Refuse(Player me, Player other) => Check.That(me.Part<Circle>().Requests.Remove(other.Id), "该申请已失效！");

    /// <summary>Gifts that neither has taken go back to their givers by mail, and experience that waits follows its receiver.</summary>
    public void Delete(Player me, Player other)
    {
        // Each pass handles what friend has sent to one: items go back to friend, experience to
        // one. It removes only one's entry, so the second pass still finds the bond on the other
        // side.
        foreach (var (one, friend) in new[] { (me, other), (other, me) })
        {
            // Throws in the first pass, before anything has changed, if the two aren't friends.
            var bond = BondOf(one, friend);
            var gifts = bond.Gifts.Values.Select(gift => new Pair(gift.Item, gift.Amount)).ToList();
            one.Part<Circle>().Friends.Remove(friend.Id);
            one.Push("Friend.OnDelete", friend.Id);
            if (gifts.Count > 0) friend.SendMail("礼物退回", $"你与{one.Name}已不再是好友，对方尚未领取的礼物现予退回。", gifts);
            if (bond.Exp == 0) continue;
            var parting = one.SendMail("故友的心意", $"{friend.Name}此前赠予你的经验，随信奉上。", new Pair(Misc.Int("Friend.SendExpID"), bond.Exp));
            // Marks the mail with its amount, because experience taken from it counts toward the
            // daily limit as well.
            parting[ExpInMail] = bond.Exp;
        }
    }

    public void AddBlackList(Player me, Player other)
    {
        var circle = me.Part<Circle>();
        Check.That(other != me && !HasBlocked(me, other.Id));
        Check.That(circle.BlackList.Count < Limit(me), "黑名单列表数量已经达到上限");
        // Ends the friendship first, with its returns by mail, so that nobody is both friend and
        // blocked. A waiting request from him goes too.
        if (AreFriends(me, other.Id)) Delete(me, other);
        circle.Requests.Remove(other.Id);
        circle.BlackList.Add(other.Id);
        me.Push("Friend.OnNewBlackList", other.Card());
    }

    /// <summary>
    /// Only lifts the block; a friendship ended by it doesn't come back.
    /// </summary>
    public void DeleteBlackList(Player me, Player other)
    {
        Check.That(me.Part<Circle>().BlackList.Remove(other.Id), "对方不在黑名单中！");
        me.Push("Friend.OnBlackListDelete", other.Id);
    }

    /// <summary>
    /// Read from the Player table by level, so it can change with each level. It bounds the black
    /// list as well as the friends.
    /// </summary>
    private int Limit(Player player) => Tables.Find("Player", "Level", player.Level)!.Int("FriendLimit");
    /// <summary>
    /// Asks for room for one more: at exactly the limit it refuses.
    /// </summary>
    private void CheckRoom(Player player, string refusal) => Check.That(Of(player).Count() < Limit(player), refusal);
    private static Bond BondOf(Player me, Player friend) => me.Part<Circle>().Friends.GetValueOrDefault(friend.Id) ?? throw new Refusal("对方不是你的好友！");

    /// <summary>The nearest in level first.</summary>
    private IEnumerable<Card> Strangers(Player me)
    {
        // People who have a request waiting are not left out here, nor those who have blocked this
        // player; AskForFriendship filters the requests itself.
        var (circle, level) = (me.Part<Circle>(), me.Level);
        return World.Cards.Where(card => card.Id != me.Id && !circle.Friends.ContainsKey(card.Id) && !circle.BlackList.Contains(card.Id))
            .OrderBy(card => Math.Abs(card.Level - level));
    }

    private JsonObject Asking(string id, long time)
    {
        var json = World.Card(id)!.ToJson();
        json["Time"] = time;
        return json;
    }

    private JsonObject Shown(string id, Bond bond)
    {
        var json = World.Card(id)!.ToJson();
        json["ReceivedExp"] = bond.Exp;
        // JSON objects need text as keys, so gift 3 stands under "3"; the client sends that number
        // back to take or delete it.
        json["Gift"] = new JsonObject(bond.Gifts.Select(gift => KeyValuePair.Create($"{gift.Key}", (JsonNode?)gift.Value.ToJson())));
        return json;
    }
}
