/*
 * Moves experience and items between friends. What is sent waits in the Bond that the receiver
 * holds for the giver, until GetExp, GetItem or DeleteGift takes it out. So sending looks up
 * BondOf(friend, me) and taking looks up BondOf(me, friend); swapping the two would hand players
 * their own gifts. Sending and taking experience are counted in the player's record of the day.
 * Each sending is written to both logs and asks the friend on the agenda to respond.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Experience once a day, which costs the sender nothing, and items, which leave his bag.</summary>
internal sealed partial class Friend
{
    /// <summary>The member of a mail that tells how much experience it brings from a friend.</summary>
    internal const string ExpInMail = "FriendExp";
    private const int LogLength = 50, MostGifts = 20, GiftOfItems = 1;

    private sealed record Gift(int Item, int Amount, long Time)
    {
        public JsonObject ToJson() => new() { ["Type"] = GiftOfItems, ["Time"] = Time, ["Item"] = new JsonObject { ["ID"] = Item, ["Amount"] = Amount } };
    }

    /// <summary>
    /// Type holds the number of the item sent, also for experience, which has an item number of its
    /// own.
    /// </summary>
    private sealed record LogLine(bool Self, long Time, string Player, int Count, int Type);

    /// <summary>
    /// The mark lies with the giver, one for each friend.
    /// </summary>
    private static bool HasSentExp(Player me, string friend) => me.Today.Object("Friend").Bool("SendExp_" + friend);

    public void SendExp(Player me, Player friend)
    {
        var bond = BondOf(friend, me);
        Check.That(!HasSentExp(me, friend.Id), "今天已经赠送过了！");
        me.Today.Object("Friend")["SendExp_" + friend.Id] = true;
        int amount = Misc.Int("Friend.SendExpAmount");
        // Waiting experience stops at the maximum: with 95 waiting, 10 sent and a maximum of 100,
        // it becomes 100. The giver's daily mark is used up all the same.
        bond.Exp = Math.Min(bond.Exp + amount, Misc.Int("Friend.SendExpMaxAmount"));
        friend.Push("Friend.OnReceiveExp", me.Id, bond.Exp);
        Note(me, friend, Misc.Int("Friend.SendExpID"), amount);
        // The return gift comes through this same method and asks in turn; the daily mark ends the
        // exchange after one each way.
        World.Agenda.Ask(friend.Id, Dice.Next(5, 15), "Friend.SendExp", me.Id);
    }

    /// <summary>All that one friend has sent, or nothing: the client takes it for all.</summary>
    public JsonArray GetExp(Player me, Player friend)
    {
        var bond = BondOf(me, friend);
        Check.That(bond.Exp > 0, "没有可以领取的经验！");
        // Checked before anything changes. There is no partial taking: if the whole amount doesn't
        // fit into the day, it goes on waiting.
        if (ObstacleToExp(me, bond.Exp) is { } obstacle) throw new Refusal(obstacle);
        CountExp(me, bond.Exp);
        var receipt = new Receipt(me).Give(Misc.Int("Friend.SendExpID"), bond.Exp);
        bond.Exp = 0;
        return [receipt.Amounts()];
    }

    /// <summary>What friends have sent has a limit for each day, also when it comes by mail.</summary>
    internal string? ObstacleToExp(Player me, int amount) =>
        me.Today.Object("Friend").Int("GotExp") + amount > Misc.Int("Friend.DailyGetExpLimit") ? "今日领取已达上限！" : null;

    internal static void CountExp(Player me, int amount)
    {
        if (amount > 0) me.Today.Object("Friend").Increase("GotExp", amount);
    }

    [Needs("Friend")]
    public JsonArray GiveItem(Player me, Player friend, int item, int amount)
    {
        var (row, bond) = (Tables.Item(item), BondOf(friend, me));
        Check.That(row.Bool("CanGive"), "该物品不能赠送！");
        Check.That(bond.Gifts.Count < MostGifts, "对方还有太多礼物没有领取！");
        // The number comes from the receiver's own counter, so it's unique among the gifts of all
        // his friends. The amount is checked against the item's MaxAmount before the stack
        // shrinks.
        int left = me.ChangeStack(row, -Check.Range(amount, 1, row.Int("MaxAmount"))), id = ++friend.Part<Circle>().LastGift;
        bond.Gifts[id] = new Gift(item, amount, Now);
        friend.Push("Friend.OnReceiveGift", me.Id, id, bond.Gifts[id].ToJson());
        Note(me, friend, item, amount);
        World.Agenda.Ask(friend.Id, Dice.Next(5, 15), "Friend.GetItem", me.Id, id);
        return [left];
    }

    public JsonArray GetItem(Player me, Player friend, int id)
    {
        var gift = Remove(me, friend, id);
        var row = Tables.Item(gift.Item);
        int currency = row.Int("GiveCostID");
        // Some items cost the receiver a currency for each piece; without a GiveCostID they are
        // free, and the answer then has null in place of the balance.
        if (currency > 0) new Receipt(me).Take(currency, (long)row.Int("GiveCostAmount") * gift.Amount);
        var receipt = new Receipt(me, Overflow.Refuse).Give(gift.Item, gift.Amount);
        friend.Push("Friend.OnGiftGet", me.Id);
        return [currency > 0 ? me.Amount(currency) : null, receipt.Amounts()];
    }

    /// <summary>
    /// The item is lost: it returns neither to the giver nor to the bag of the receiver.
    /// </summary>
    public void DeleteGift(Player me, Player friend, int id) => Remove(me, friend, id);

    public JsonArray GetLog(Player me) =>
    [
        me.Part<Circle>().Log.ToJson(line => new JsonObject
        {
            ["Self"] = line.Self, ["Time"] = line.Time, ["Player"] = line.Player, ["Count"] = line.Count, ["Type"] = line.Type,
        }),
    ];

    private static Gift Remove(Player me, Player friend, int id) => BondOf(me, friend).Gifts.Remove(id, out var gift) ? gift : throw new Refusal("礼物不存在！");

    private void Note(Player giver, Player receiver, int item, int amount)
    {
        // One line for each side, the same but for Self, which is true in the giver's log, and the
        // name, which is the other's.
        foreach (var (one, other) in new[] { (giver, receiver), (receiver, giver) })
        {
            var log = one.Part<Circle>().Log;
            log.Insert(0, new LogLine(one == giver, Now, other.Name, amount, item));
            // The newest stands first, so the one cut off at index 50 is the oldest.
            if (log.Count > LogLength) log.RemoveAt(LogLength);
        }
    }
}
