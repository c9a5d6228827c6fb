/*
 * Takes the first title for power by raising the player's power on the server, lowers it to 1, and
 * waits for the title to go without any further act of the player.
 */
namespace Tests.Social;

using GameClient;
using LocalServer;

[Collection("client")]
public class ResidentTitleTests
{
    [Fact]
    public void A_resident_who_leads_again_takes_his_title_back()
    {
        using var game = new GameHost();
        game.Begin(60, Population.Lively);
        game.Login();
        var title = ModLeaderboard.TitleOf(TitleRobType.Power, 1)!;
        game.OnServer(me => me.Power = int.MaxValue);
        Client.Leaderboard.TitleRob(TitleRobType.Power, 1, null);
        game.Until(() => title.NowAmount == 1);

        game.OnServer(me => me.Power = 1);

        game.Until(() => title.NowAmount == 0, seconds: 3600, step: 10);
    }
}
