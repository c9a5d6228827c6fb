namespace GameClient;

public class ModFriend : ClientModule
{
    public FriendInfo? Item(string playerID) => null;

    public bool IsInBlackList(string id) => false;

    public void InitMyFriends(bool isNotShowWating, Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Friend", "GetMyFriends", onDone: onDone, showWaiting: !isNotShowWating);

    public void InitMyBlackFriends(bool isNotShowWating, Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Friend", "GetMyBlackFriends", onDone: onDone, showWaiting: !isNotShowWating);
}
