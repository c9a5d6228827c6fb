/*
 * Checks the values that grow with time: the restoring values and the level on their own, then
 * gold, experience, stamina and energy beside the server. The first tests set a value, let time
 * pass and compare its amount and the events it told. Sleep only moves the clock, while game.Play
 * also runs the game, which is when steps are told. The later tests compare Server with Mine, two
 * lists in the same order, after hours of play, purchases and a new login.
 */
namespace Tests.Player;

using GameClient;
using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Pack;
using Tests.Heroes;

/// <summary>What grows by itself: by its rules, and for hours beside the server that counts for itself.</summary>
[Collection("client")]
public sealed class ValueTests : IDisposable
{
    private const int Gem = 102, Bun = 30501;

    private readonly GameHost game = new();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// The smallest restoring value: only its maximum is given, and the rest is what the base class
    /// does.
    /// </summary>
    private sealed class Barrel(long max) : HookRestoreValue
    {
        public override long MaxValue => max;
    }

    private static long Now => Client.System.NowTimeStamp;

    /// <summary>Time that passes unseen, as on a sleeping device.</summary>
    private void Sleep(int seconds) => game.Time.Advance(TimeSpan.FromSeconds(seconds));

    [Fact]
    public void A_value_grows_in_whole_steps_up_to_its_maximum()
    {
        game.Login();
        var barrel = new Barrel(1000);
        var told = new List<(string, long, long)>();
        // It gains 100 with each step, and a step takes 60 seconds.
        barrel.Init(null, 100);
        barrel.OnChange += (old, now) => told.Add(("change", old, now));
        barrel.OnRestoreChange += (old, now) => told.Add(("step", old, now));
        barrel.OnSetChange += (old, now) => told.Add(("set", old, now));

        barrel.SetValue(850, Now);
        // The same value again tells nothing, so one pair of events is expected, the change before
        // the set.
        barrel.SetValue(850, Now);
        Assert.Equal([("change", 0, 850), ("set", 0, 850)], told);
        Sleep(59);
        Assert.Equal((850, 1), (barrel.NowValue, barrel.RestoreNextTime));
        Sleep(1);
        Assert.Equal(950, barrel.NowValue);

        told.Clear();
        // The step of the 60 slept seconds is told only now that the game runs. The next would
        // lead from 950 to 1050 and stops at 1000, and its old value is told as 1000 - 100 = 900.
        game.Play(62, 1);
        Assert.Equal((1000, true), (barrel.NowValue, barrel.IsRestoring));
        Assert.Equal([("step", 850, 950), ("change", 850, 950), ("step", 900, 1000), ("change", 900, 1000)], told);

        // The step that is under way keeps its progress when some is spent.
        Sleep(23);
        int next = barrel.RestoreNextTime;
        // Spending more than the 1000 there are is refused and changes nothing.
        Assert.False(barrel.ChangeValue(-1001));
        Assert.True(barrel.ChangeValue(-300));
        Assert.Equal((700, next), (barrel.NowValue, barrel.RestoreNextTime));
        // Settling in the middle of a step neither adds anything nor starts the step anew.
        barrel.Settle(Now);
        Assert.Equal((700, next), (barrel.NowValue, barrel.RestoreNextTime));

        // Gifts go beyond the maximum, and nothing is added to them.
        barrel.ChangeValue(900);
        // 700 + 900 = 1600 lies above the maximum. The 70 seconds hold a whole step, which must
        // add nothing and take nothing away.
        game.Play(70, 1);
        Assert.Equal((1600, false), (barrel.NowValue, barrel.IsRestoring));

        // A server whose clock is a second ahead takes nothing away.
        barrel.SetValue(500, Now + 1);
        Assert.Equal(500, barrel.NowValue);
    }

    [Fact]
    public void Steps_are_told_again_after_a_value_was_full_for_a_moment()
    {
        game.Login();
        var barrel = new Barrel(1000);
        int steps = 0;
        barrel.Init(null, 10);
        barrel.OnRestoreChange += (_, _) => steps++;
        game.Play(5, 1);
        barrel.ChangeValue(1200);
        // No frame runs between the two changes. The value goes to 1200, above the maximum, and
        // back to 600, and the steps must go on as if it had never been full.
        barrel.ChangeValue(-600);
        game.Play(120, 1);
        // 120 seconds hold two steps of 60, and 10 each from 600 stays far below the maximum.
        Assert.Equal(2, steps);
    }

    [Fact]
    public void Energy_comes_back_one_by_one()
    {
        game.Login();
        var told = new List<(int, int)>();
        var energy = new AutoRestoreValue(canOverflow: false, maxValue: 10, restoreTime: 300);
        energy.OnChange += (old, now) => told.Add((old, now));
        energy.SetValue(7, Now);
        Sleep(100);
        // One unit takes 300 seconds, of which 100 have passed. Three units are missing, so all
        // are back after 3 * 300 - 100 = 800.
        Assert.Equal((7, 200, 800), (energy.NowValue, energy.RestoreNextTime, energy.RestoreAllTime));
        Sleep(200);
        Assert.Equal(8, energy.NowValue);
        Assert.False(energy.ChangeValue(-9));
        Sleep(60);
        energy.ChangeValue(-3);
        // 60 seconds into the step, spending 3 of 8 leaves 5 and the remaining 240 seconds as they
        // were.
        Assert.Equal((5, 240), (energy.NowValue, energy.RestoreNextTime));
        energy.ChangeValue(5);
        energy.SetMaxValue(12);
        // The higher maximum sets a full value growing again, from 10 to 11.
        Sleep(300);
        Assert.Equal(11, energy.NowValue);
        // Counted in steps of 150, the 300 seconds slept are two units instead of one, so the
        // value rises from 11 to 12. That is told, while growth by time alone, as from 7 to 8, is
        // missing from the list.
        energy.SetRestoreTime(150);
        Assert.Equal([(0, 7), (8, 5), (5, 10), (11, 12)], told);
        // A limit below the maximum of 10 is raised to it, so 5 becomes 10, but 0 stays 0.
        Assert.Equal([10, 0, 30], [.. new[] { 5, 0, 30 }.Select(limit => new AdventureValue(10, 600, limit).LimitValue)]);
    }

    [Fact]
    public void A_level_is_told_once_however_its_experience_came()
    {
        game.Login();
        var level = new PlayerLevel(1);
        var told = new List<(int, int)>();
        level.OnLevelChange += (old, now) => told.Add((old, now));
        long second = PlayerLevel.GetExpByLevel(1), third = PlayerLevel.GetExpByLevel(2);
        // Ten short of level 2 and gaining 10 a minute, so the level is reached after exactly 60
        // seconds.
        level.Init(new JObject { ["Value"] = second - 10, ["Start"] = Now }, 10);

        // The server speaks in the very second in which the level is reached.
        Sleep(60);
        level.SetValue(second, Now);
        game.Play(5, 1);
        Assert.Equal([(1, 2)], told);
        Assert.Equal((0, third - second), (level.NowLevelExp, level.NowLevelMaxExp));

        // A device that slept through two levels.
        level.SetRestoreValue((int)(PlayerLevel.GetExpByLevel(4) / 10));
        Sleep(600);
        game.Play(5, 1);
        Assert.Equal([(1, 2), (2, 5)], told);

        // At the top there is nothing left to tell.
        level.SetLevel(PlayerLevel.MaxLevel, Now);
        // The jump to the top is the third and last event. More experience than any level needs
        // adds none.
        level.ChangeValue(int.MaxValue);
        game.Play(130, 1);
        Assert.Equal((2 + 1, true), (told.Count, level.IsMaxExp));

        // Of others only the level is known.
        Assert.Equal((7, "7", 7), (new PlayerLevel(7).NowLevel, $"{new PlayerLevel(7)}", new PlayerLevel(7)));
    }

    /// <summary>Gold, experience, stamina and energy, as the server has them.</summary>
    private List<long> Server()
    {
        var values = new List<long>();
        game.WaitForAnswers();
        game.OnServer(me =>
        {
            LocalServer.Game.Receipt receipt = new(me);
            // Gold, experience and stamina, in the order in which Mine lists them.
            foreach (int item in (int[])[101, 201, 204]) receipt.Note(me.World.Tables.Item(item));
            values.AddRange(receipt.Amounts().Select(entry => long.Parse(entry![1]!.ToJsonString())));
        });
        // Energy is asked for as the client would ask, and its answer is added last. Without the
        // wait below the list could come back one entry short.
        Client.DataPack.AddPack(new PackItem { M = "Campaign", A = "ResetAdventureValue", CallBack = pack => values.Add(pack.Msg![0].AsLong()) });
        game.WaitForAnswers();
        return values;
    }

    private static List<long> Mine() => [Client.Me.Gold.NowValue, Client.Me.Level.NowValue, Client.Me.Stamina.NowValue, Client.Me.AdventureValue.NowValue];

    [Fact]
    public void Client_and_server_count_alike_for_a_day_and_through_a_new_login()
    {
        game.Begin(Belongings.Player(gold: 500, exp: 3000, [Belongings.Hero(8001001)], (Gem, 5000), (Bun, 9)));
        game.Login();
        var me = Client.Me;
        var levels = new List<(object?, object?)>();
        Client.EventMgr.AddSysListener(EventEnum.Player_LevelUp, (_, args) => levels.Add((args[0], args[1])));
        var bought = new List<int>();

        for (int hour = 0; hour < 24; hour++)
        {
            // Each round is 17 seconds shorter than the last, so the comparison falls on different
            // seconds of a step: 3600, 3583, 3566 and so on.
            game.Play(3600 - 17 * hour, 5);
            Assert.Equal(Server(), Mine());
            if (hour % 3 == 0) Client.Item.Item(Bun)!.OnUse(1, [], null);
            // Noted before buying, so the list begins with 0.
            bought.Add(me.Stamina.TodayBuyTimes);
            me.Stamina.BuyStamina(null);
            me.AdventureValue.BuyAdvValue(null);
            // Arguments are evaluated from left to right: Server waits for the answers to the
            // purchases before Mine reads the client. The other way round, old values could be
            // compared.
            Assert.Equal(Server(), Mine());
        }
        // Each level follows the one before, and a new day lets the player buy again.
        Assert.All(levels.Zip(levels.Skip(1)), pair => Assert.Equal(pair.First.Item2, pair.Second.Item1));
        Assert.Equal(((int)me.Level, true), ((int)levels[^1].Item2!, levels.Count > 5));
        // Repeats are dropped. Two purchases a day go through, the count then stays at 2, and the
        // new day starts it at 0 again.
        Assert.Equal([0, 1, 2, 0, 1, 2], bought.Where((times, i) => i == 0 || times != bought[i - 1]));

        int gems = me.Gem.Amount;
        game.Logout();
        game.Play(1800, 5);
        game.Login();
        // The login makes a new player object, so me is out of date from here on.
        Assert.NotSame(me, Client.Me);
        Assert.Equal(Server(), Mine());
        Assert.Equal(gems, Client.Me.Gem.Amount);
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void Both_round_what_a_VIP_level_grants_in_the_same_way()
    {
        const int vip = 6, level = 60, units = 150;
        var state = Belongings.Player(gold: 0, exp: 60 * 59 * 59 + 4 * 59 * 59 * 59, [Belongings.Hero(8001001)]);
        state["Player"]!["VipLevel"] = vip;
        state["Restore"]!["Stamina"]!["Value"] = 230;
        state["AutoRestore"] = new System.Text.Json.Nodes.JsonObject { ["AdventureValue"] = new System.Text.Json.Nodes.JsonObject { ["Value"] = 0 } };
        game.Begin(state);
        game.Login();
        Assert.Equal((vip, level), ((int)Client.Me.VIPLevel, (int)Client.Me.Level));
        // Stops 60 seconds before the client's 150th unit. If the server's step were one second
        // shorter, it would be 150 seconds ahead by then and have a unit more.
        game.Play(units * Client.Me.AdventureValue.RestoreTime - 60, 30);
        Assert.Equal(Server(), Mine());
    }
}
