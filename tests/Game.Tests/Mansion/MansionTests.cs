/*
 * Plays mansion actions through the client and through a second player, then compares the client's
 * data with the server's. Every test calls Begin and Login before it touches Client.Home, because
 * the home data belongs to the player who is logged in. Client calls are answered later, so Until
 * steps the game up to the expected change, while OnServer reads or alters the player's state on
 * the server directly.
 */
namespace Tests.Mansion;

using GameClient;
using LocalServer;

[Collection("client")]
public sealed class MansionTests : IDisposable
{
    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_founded_mansion_counts_for_tasks_and_builds_only_after_the_wait()
    {
        game.Begin(36, Population.None);
        game.Login();
        Client.Home.CreateHome("听雨轩", null);
        game.Until(() => Client.Home.IsOpen);
        game.OnServer(me => Assert.Equal(1, me.Progress("AdmireStarLevel")));

        var other = game.Join(60);
        // The player from Join(60) is refused because he already owns a mansion, so he can go on
        // to AdmireStar without founding one.
        Assert.Equal("已经拥有仙府！", other.Refused("Home.CreateHome", "别院"));
        other.Ask("Home.AdmireStar");
        Assert.Equal("升级尚未完成！", other.Refused("Home.FinishAdmireStarUp"));
    }

    [Fact]
    public void Only_friends_help_once_a_day_and_the_owner_sees_it_in_the_record_he_holds()
    {
        game.Begin(60, Population.None);
        game.Login();
        var (other, home) = (game.Join(60), Client.Home.Info!);
        // The home object was fetched before the sweep and is never fetched again, so the answer
        // has to update this very object for the wait below to end.
        int before = home.CleanValue;
        Assert.Equal("对方不是你的好友！", other.Refused("Home.ClearFriend", game.PlayerId));

        other.Ask("Friend.Request", game.PlayerId);
        // Friendship takes both sides: the other player requests it, the logged-in one accepts.
        Client.DataPack.AddPack("Friend", "Accept", [other.Id]);
        game.Until(() => Client.Friend.IsInMyFriendList(other.Id));
        other.Ask("Home.ClearFriend", game.PlayerId);
        game.Until(() => home.CleanValue == before + 10);
        Assert.Equal(HomeLogType.Sweep, home.Family.HomeLogs.Single().Type);
        Assert.Equal("已经为他清扫过了", other.Refused("Home.ClearFriend", game.PlayerId));
    }

    [Fact]
    public void The_last_watering_mails_the_wish_and_frees_its_slot()
    {
        game.Begin(60, Population.None);
        game.Login();
        var (tree, slot) = (Client.Home.Info!.FateTreeInfo, Client.Home.Info.FateTreeInfo.items[0]);
        // With one watering left to go, the single WaterItem below is also the last.
        game.OnServer(me => me.State["Home"]!["FateTree"]!["GrowItems"]!["0"]!["NeedNum"] = 1);

        tree.WaterItem(slot, null);
        game.Until(() => !slot.HaveItem);

        Assert.Equal((0, FateTreeInfo.WaterState.CD), (slot.WaterValue, tree.NowWaterState));
        game.OnServer(me => Assert.Single(me.Mails, mail => mail!.AsObject().Any(part => part.Value?.ToString() == "结缘树结果")));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void A_chest_opens_for_keys_or_after_its_wait(int hours)
    {
        game.Begin(60, Population.None);
        game.Login();
        var place = Client.Home.Info!.AdmireStar.HomeChestList[0];
        var key = place.Chest!.Currency;
        game.Time.Advance(TimeSpan.FromHours(hours));

        if (hours == 0) place.OpenNow((_, rewards, _) => Assert.NotEmpty(rewards));
        else place.Open((_, rewards, _) => Assert.NotEmpty(rewards));
        game.Until(() => !place.HasChest);

        // In both cases the client's own count of the key must agree with the server's, whether
        // keys were spent or only time.
        game.OnServer(me => Assert.Equal(key.NowAmount, me.Amount(key.ID)));
    }
}
