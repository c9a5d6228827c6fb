namespace GameClient;

public class ModFriend : ClientModule
{
    public FriendInfo? Item(string playerID) => null;
    public List<FriendInfo> GetFriendList() => [];

    // Whom the player has asked; their answer comes later.
    private readonly HashSet<string> asked = [];

    public override void ResetInfo() => asked.Clear();

    public bool IsInAskAddFriendList(PlayerInfo player) => asked.Contains(player.PlayerID);

    public void RequestFriend(PlayerInfo player, Action<bool>? onDone)
    {
        if (player.IsMe || player.IsMyFriend)
        {
            onDone?.Invoke(false);
            return;
        }
        Client.DataPack.AddPack("Friend", "Request", [player.PlayerID], success =>
        {
            if (success) asked.Add(player.PlayerID);
            onDone?.Invoke(success);
        });
    }

    public void DeleteFriend(PlayerInfo player, Action<bool>? onDone)
    {
        if (player.IsMe || !player.IsMyFriend) onDone?.Invoke(false);
        else Client.DataPack.AddPack("Friend", "Delete", [player.PlayerID], onDone);
    }

    public bool IsInBlackList(string id) => false;

    public void InitMyFriends(bool isNotShowWating, Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Friend", "GetMyFriends", onDone: onDone, showWaiting: !isNotShowWating);

    public void InitMyBlackFriends(bool isNotShowWating, Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Friend", "GetMyBlackFriends", onDone: onDone, showWaiting: !isNotShowWating);
}
