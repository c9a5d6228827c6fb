/*
 * Makes residents behave as friends, using the same Request, SendExp and GiveItem that players
 * call. Plan repeats two habits for a player: AskForFriendship while he knows few people, and
 * ThinkOf, in which one resident friend sends experience and perhaps an item. Furnish gives a new
 * account its first friends and runs both at once.
 */
namespace LocalServer.Modules;

using LocalServer.Game;

/// <summary>
/// Residents answer requests, return experience and take gifts. By themselves they ask a lonely player, and think of their friends once a day.
/// </summary>
internal sealed partial class Friend
{
    private const int EnoughFriends = 6, GiftChance = 25;

    public override void Plan(Agenda agenda)
    {
        agenda.Habit(seconds: 900, AskForFriendship);
        agenda.Habit(seconds: 300, me => ThinkOf(me, Dice.Chance(GiftChance)));
    }

    /// <summary>An account begun at a level has come to know some people.</summary>
    public override void Furnish(Player me)
    {
        if (me.IsResident || !World.HasHabits || !me.IsOpen("Friend")) return;
        // Five friends, one fewer than enough, so that AskForFriendship below still finds room for
        // a request. The list is complete before the loop changes the friends that Strangers
        // reads.
        foreach (var friend in Strangers(me).Where(card => card.IsResident).Take(EnoughFriends - 1).Select(card => World.Find(card.Id)!).ToList())
        {
            me.Part<Circle>().Friends[friend.Id] = new Bond();
            friend.Part<Circle>().Friends[me.Id] = new Bond();
        }
        ThinkOf(me, withGift: true);
        ThinkOf(me, withGift: false);
        AskForFriendship(me);
    }

    private void AskForFriendship(Player me)
    {
        // Waiting requests count like friends: with four friends and two requests nobody else
        // asks.
        if (!me.IsOpen("Friend") || Of(me).Count() + me.Part<Circle>().Requests.Count >= EnoughFriends) return;
        // One at random of the ten nearest in level who haven't asked yet.
        var near = Strangers(me).Where(card => card.IsResident && !me.Part<Circle>().Requests.ContainsKey(card.Id)).Take(Suggestions);
        if (Dice.Some(near, 1).Select(card => World.Find(card.Id)!).FirstOrDefault() is { } resident && resident.IsOpen("Friend")) Request(resident, me);
    }

    private void ThinkOf(Player me, bool withGift)
    {
        // Picks the first resident friend who hasn't sent experience today. SendExp sets that
        // mark, so a second call moves on to another friend, and when all have sent, nothing
        // happens.
        if (Of(me).Where(Residents.IsResident).FirstOrDefault(id => !HasSentExp(World.Look(id)!, me.Id)) is not { } next) return;
        var friend = World.Find(next)!;
        SendExp(friend, me);
        if (!withGift) return;
        // Grades rise with the resident's level: at level 45 the limit is 1 + 45 / 20 = 3.
        var item = Dice.Pick(Tables["Item"].Where(row => row.Bool("CanGive") && row.Int("Grade") <= 1 + friend.Level / 20).ToList());
        // GiveItem takes the item from the giver's bag, so it's put there first.
        friend.ChangeStack(item, 1);
        GiveItem(friend, me, item.Id, 1);
    }
}
