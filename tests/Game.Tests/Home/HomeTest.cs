namespace Tests.Home;

using GameClient;
using GameUI;
using LocalServer;

/// <summary>A player who owns a mansion with all four buildings, a chest in the first field and a wish in the first slot.</summary>
public abstract class HomeTest : IDisposable
{
    protected const int HolyDew = 33201, JadeSpring = 33301;

    protected GameHost Game { get; } = new();
    protected static HomeInfo Mansion => Client.Home.Info!;

    public void Dispose() => Game.Dispose();

    protected void Begin(int level = 60)
    {
        Game.Begin(level, Population.None);
        Game.Login();
    }

    protected OtherPlayer NewFriend()
    {
        var other = Game.Join(60);
        other.Ask("Friend.Request", Game.PlayerId);
        Client.DataPack.AddPack("Friend", "Accept", [other.Id]);
        Game.Until(() => Client.Friend.IsInMyFriendList(other.Id));
        return other;
    }

    protected void Visit(OtherPlayer friend)
    {
        HomeBoard.Show();
        Game.Tap("btnFriend");
        Game.Tap($"{friend.Id} > 拜访");
        Game.See("回\n府");
    }

    protected void Skip(double hours)
    {
        Game.Step((float)(hours * 3600));
        Game.WaitForAnswers();
    }

    /// <summary>Changes the player on the server, and lets the client find him so.</summary>
    internal void StartAnewWith(Action<LocalServer.Game.Player> change)
    {
        Game.OnServer(change);
        Game.Restart();
        Game.Login();
    }

    protected static int Owned(int item) => Client.Item.Item(item)!.NowAmount;
}
