namespace Tests.Month;

using GameClient;

/// <summary>He asks two strangers a day, accepts everybody, and trades experience with all.</summary>
public sealed class FriendHabit : Habit
{
    private const int Enough = 15;

    public override Stage When => Stage.Collect;
    public override string Function => "Friend";

    public override void Play(Visit visit)
    {
        var friends = Client.Friend;
        visit.Do(done => friends.InitMyFriends(false, done));
        foreach (var request in friends.RequestList.Take(Enough - friends.GetFriendList().Count).ToList()) visit.Do(request.Accept);
        if (visit.IsFirstOfDay && friends.GetFriendList().Count < Enough)
            foreach (var stranger in visit.Get<List<PlayerInfo>>(friends.FindRandom).Take(2)) visit.Try(done => friends.RequestFriend(stranger, done));
        foreach (var friend in friends.GetFriendList())
        {
            if (friend.CanSendExp) visit.Do(friend.SendExp);
            if (friend.ReceivedExp > 0) visit.Try(friend.GetExp);
            foreach (var gift in friend.GetGiftList().Where(gift => gift.Cost is null || Thrift.CanSpare(gift.Cost))) visit.Do(gift.GetItem);
        }
    }
}
