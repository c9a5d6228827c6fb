/*
 * Lets a player visit a friend's mansion and help there by sweeping, speeding up a chest or
 * watering a plant. In the entries, me is the visitor and owner the one visited. A help passes
 * CountHelp, changes the owner's mansion and ends in Thank, which logs it, tells the owner and
 * rewards the visitor. The lists of friends helped belong to the visitor's day, the list of
 * visitors to the owner's.
 */
namespace LocalServer.Modules;

using System.Text.Json.Nodes;
using LocalServer.Game;

/// <summary>Friends look in and help, each in each way once a day, and are thanked with what their own mansion uses up.</summary>
internal sealed partial class Home
{
    /// <summary>
    /// HolyDew and JadeSpring are item ids: watering earns the first, sweeping and speeding up a
    /// chest the second.
    /// </summary>
    private const int SweepsForFriends = 3, LogLines = 30, HolyDew = 33201, JadeSpring = 33301;

    /// <summary>
    /// The numbers are stored in the log and pushed to the client, so the order must not change.
    /// </summary>
    private enum Deed { Pass, Sweep, ChestSpeed, Watering }

    public JsonArray VisitFriend(Player me, Player owner)
    {
        CheckFriends(me, owner);
        // Comes before the reply is built, so the visitor sees the refreshed mansion.
        if (owner.IsResident) Tend(owner);
        if (AddOnce(Today(owner).Array("VisitorNum"), me.Id))
        {
            // The owner's client writes this line itself.
            Tell(owner, me, Deed.Pass);
            Write(owner, me, Deed.Pass);
        }
        return GetMyHomeInfo(owner);
    }

    public JsonArray ClearFriend(Player me, Player owner)
    {
        CountHelp(me, owner, "CleanedFriends", SweepsForFriends, "已经为他清扫过了", "好友今日被清扫已达上限");
        Today(me).Increase("CleanedByFriendNum", 1);
        // The elements are evaluated from left to right: the sweep is done before Thank pushes the
        // mansion to the owner.
        return [Sweep(owner), Now, .. Thank(me, owner, Deed.Sweep, JadeSpring)];
    }

    public JsonArray AccelerateFriend(Player me, Player owner, int field)
    {
        CountHelp(me, owner, "AccelerateFriends", Misc.Int("Home.MaxAccelerateFriendNum"), "每日只能帮助同一好友加速一次", "每日帮助好友加速次数已达上限");
        Check.That(Waiting(owner, field).Left > 0, "已经解锁完毕,不需要加速");
        Today(me).Increase("AccelerateNum", 1);
        // The start stamp stays as it is; Waiting subtracts Accelerate. The chest surely exists,
        // as Waiting has just found it.
        Chests(owner).Object($"{field}").Increase("Accelerate", Misc.Int("Home.AdmireStarAddTime"));
        return [.. Thank(me, owner, Deed.ChestSpeed, JadeSpring)];
    }

    public JsonArray WaterFriendItem(Player me, Player owner, int slot)
    {
        CountHelp(me, owner, "WaterFriends", Misc.Int("Home.MaxWaterFriendNum"), "每日只能给每位好友浇一次水", "今日给好友浇水次数已达最大");
        // Whether the item is ripe needs no handling here, since Thank pushes the mansion either
        // way.
        Water(owner, slot);
        return [.. Thank(me, owner, Deed.Watering, HolyDew)];
    }

    private void CheckFriends(Player me, Player owner)
    {
        me.Require("Home");
        Check.That(World.Get<Friend>().AreFriends(me, owner.Id), "对方不是你的好友！");
        Check.That(HasHome(owner), "对方还没有仙府！");
    }

    private void CountHelp(Player me, Player owner, string list, int limit, string again, string tooMany)
    {
        CheckFriends(me, owner);
        Check.That(AddOnce(Today(me).Array(list), owner.Id), again);
        // The list already includes this friend: with a limit of 3 the third passes and the fourth
        // is refused.
        Check.That(Today(me).Array(list).Count <= limit, tooMany);
    }

    /// <summary>The reward's lines and the new amounts; both empty when it found no room and went by mail.</summary>
    private JsonNode[] Thank(Player me, Player owner, Deed deed, int reward)
    {
        // Written before it is told, so that the pushed copy contains the new line. VisitFriend
        // does it the other way round.
        Write(owner, me, deed);
        Tell(owner, me, deed);
        var receipt = new Receipt(me).Give(reward, 1);
        return [receipt.Lines, receipt.Amounts()];
    }

    private void Tell(Player owner, Player visitor, Deed deed) => owner.Push("Home.OnChange", visitor.Id, (int)deed, Mansion(owner).Copy(), Now);

    private void Write(Player owner, Player visitor, Deed deed)
    {
        var log = Building(owner, House).Array("Logs");
        log.Add(new JsonObject { ["PlayerID"] = visitor.Id, ["Nickname"] = visitor.Name, ["Type"] = (int)deed, ["Time"] = Now });
        // One line is added per call, so removing the oldest one is enough to keep the limit.
        if (log.Count > LogLines) log.RemoveAt(0);
    }

    /// <summary>
    /// False if the id is already known; the list then stays as it was.
    /// </summary>
    private static bool AddOnce(JsonArray ids, string id)
    {
        if (ids.Any(known => known.AsText() == id)) return false;
        ids.Add((JsonNode)id);
        return true;
    }
}
