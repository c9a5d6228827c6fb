/*
 * Plays the altar, where heroes are drawn, from both ends: through taps on the client's board, and
 * through raw requests of a second player to the same server. The tapping tests open the board,
 * pay, let Watch confirm the heroes and compare the client's amounts with those read before the
 * call. Raw replies are JSON arrays whose drawn lines begin with an item ID, which Stars turns
 * into a hero's rank.
 */
namespace Tests.Economy;

using System.Text.Json.Nodes;
using Engine;
using GameClient;
using GameUI;

[Collection("client")]
public sealed class AltarTests : Customer
{
    private static AltarInfo Altar(int id) => Client.Altar.Item(id)!;
    /// <summary>
    /// Gives 0 for a line that is no hero, so a result above 0 proves that a hero was drawn.
    /// </summary>
    private static int Stars(JsonNode? line) => (Client.Item.Item((int)line![0]!) as RewardHero)?.Hero!.InitRank ?? 0;

    /// <summary>Watches a call to its end and says how many heroes came on stage.</summary>
    private int Watch()
    {
        // The last 确定, on the list of goods, is left untapped so that callers can still inspect
        // that dialog; they tap it themselves.
        for (int heroes = 0; ; heroes++)
        {
            Game.See("确定");
            Settle();
            if (UI.Dialog.CurrentMenu != UIType.Menu_GetHero) return heroes;
            Tap("确定");
        }
    }

    [Fact]
    public void A_newcomer_gets_a_hero_for_nothing_and_then_has_to_wait()
    {
        Enter(level: 5);
        AltarBoard.Show();
        int gold = Amount(Gold);
        Tap("免费");
        Assert.Equal(1, Watch());
        Tap("确定");
        Assert.Equal((gold, false, 4, 1), (Amount(Gold), Altar(1).CanFreeCall, Altar(1).RemainFreeTimes, Altar(1).TotalCallCount_1));
        Skip(1 / 6.0);
        Assert.True(Altar(1).NotifyMark.IsNotify);
        Game.See("（今日免费次数：4/5）");
    }

    [Fact]
    public void Ten_cards_outlast_their_heroes_and_the_first_ten_of_a_day_are_cheaper()
    {
        Enter();
        AltarBoard.Show();
        var (gems, score) = (Gems, Amount(Score));
        Tap("450");
        Assert.InRange(Watch(), 1, 10);
        Assert.Equal(10, Newest.Of<CallItemDialog>()!.goMore.AllBelow<CallGoodsItem>().Count());
        Tap("确定");
        Assert.Equal((gems - 450, score + 10, 900), (Gems, Amount(Score), Altar(2).Call_10_Cost));
        TheServerAgrees();
        Assert.Equal(900, Altar(2).Call_10_Cost);
        Skip(24);
        Assert.Equal(450, Altar(2).Call_10_Cost);
    }

    [Fact]
    public void A_hundred_are_listed_and_each_hero_is_met_once()
    {
        Enter();
        AltarBoard.Show();
        var (gold, met) = (Amount(Gold), 0);
        // This counts the client's events while Watch counts the screens, so the two must match
        // for a hero to be shown once.
        Client.EventMgr.OnGetNewHero += (_, _) => met++;
        Tap("历练百次");
        Assert.Equal(met, Watch());
        Assert.InRange(met, 1, 20);
        Assert.NotEmpty(Newest.Of<CallItemDialog>()!.loopContent.GetItemList());
        // A range, since gold also comes in as income while the heroes are watched.
        Assert.InRange(gold - Amount(Gold), 350_000, 360_000);
        TheServerAgrees();
    }

    [Fact]
    public void The_promises_hold_and_the_gates_do()
    {
        Enter();
        var other = Game.Join(level: 60);
        Assert.Contains("尚未开启", other.Refused("Altar.Call_1", 3));
        other.Refused("Altar.Call_100", 2);
        other.Refused("Altar.FreeCall", 1);
        other.Ask("Altar.FreeCall", 2);
        other.Refused("Altar.FreeCall", 2);
        // The free call above was the first, so the loop begins at 2. The fourth value of the
        // reply runs with the count and falls to 0 on each tenth call, which must bring a hero:
        // call 12 gives 2, call 20 gives 0.
        for (int call = 2; call <= 30; call++)
        {
            var reply = other.Ask("Altar.Call_1", 2);
            Assert.Equal(call % 10, (int)reply[3]!);
            if (call % 10 == 0) Assert.True(Stars(reply[1]) > 0);
        }
        for (int i = 0; i < 4; i++) Assert.Contains(other.Ask("Altar.Call_10", 2)[1]!.AsArray(), line => Stars(line) > 0);
        // Most hundreds would hold one by chance.
        Game.Server.Stage(1, world => world.Enter(other.Id).Change("Gold", 20_000_000));
        for (int i = 0; i < 40; i++) Assert.Contains(other.Ask("Altar.Call_100", 1)[1]!.AsArray(), line => Stars(line) == 2);
    }

    [Fact]
    public void What_has_no_room_in_the_bags_comes_by_mail()
    {
        Enter();
        Game.FillBags();
        // The client learns of the filled bags through a new login.
        ComeBack();
        AltarBoard.Show();
        Tap("历练十次");
        Watch();
        Client.Mailbox.FetchMailList(null);
        Game.WaitForAnswers();
        Assert.NotEmpty(Client.Mailbox.GetMailList().Single(mail => mail.Title == "背包已满").Attachment);
    }
}
