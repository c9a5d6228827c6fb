/*
 * Checks the client's clock and day change, its timers, its settings and files per user, and its
 * typed preferences and tunables. Time moves in two ways here: game.Play lets the game run on,
 * while a change to System.TimeOffset jumps the client's clock alone. Expected errors and expected
 * differences from the server are announced before the step that causes them.
 */
namespace Tests.Core;

using Engine;
using GameClient;
using NorPlugin.Data.Json;
using NorPlugin.Security;

[Collection("client")]
public class SystemTests
{
    [Fact]
    public void Server_time_shows_the_games_wall_clock_on_any_device()
    {
        using var game = new GameHost();
        // The game's calendar is eight hours ahead of UTC and this device seven behind, so a clock
        // that followed the device would miss the expected noon by 15 hours.
        game.Time.SetLocalTimeZone(TimeZoneInfo.CreateCustomTimeZone("device", TimeSpan.FromHours(-7), null, null));
        game.Login();
        var system = Client.System;
        Assert.Equal(game.Time.GetUtcNow().ToUnixTimeSeconds(), system.NowTimeStamp);
        Assert.Equal(new DateTime(2030, 5, 14, 12, 0, 0), system.NowTime, TimeSpan.FromMinutes(2));
        // 14 May 2030 is a Tuesday, and days count from Monday as 1.
        Assert.Equal(2, system.NowTime.GetDayOfWeek());
        Assert.Equal(system.NowTimeStamp - system.WeekStart, system.TicksSiceWeek);
        // 10:30 is 10.5 hours of 3600 seconds, or 37,800 after the day's start.
        Assert.Equal(DateTimeExt.GetDayStart(system.NowTimeStamp) + 37_800, DateTimeExt.GetTimestampFromString("10:30"));
        // Summer begins while he plays.
        game.Time.SetLocalTimeZone(TimeZoneInfo.CreateCustomTimeZone("summer", TimeSpan.FromHours(-6), null, null));
        Assert.Equal(game.Time.GetUtcNow().ToUnixTimeSeconds(), system.NowTimeStamp);
    }

    [Theory]
    [InlineData("2030-05-14 04:59:59", "2030-05-14 05:00:00")]
    [InlineData("2030-05-14 05:00:00", "2030-05-15 05:00:00")]
    public void The_day_ends_at_its_hour(string login, string end)
    {
        using var game = new GameHost();
        game.Login();
        var system = Client.System;
        var days = 0;
        Client.EventMgr.AddListener(EventEnum.System_OverDay, (_, _) => days++);
        // Another hour, too, is the client's alone.
        game.ExpectDifference("gold", "experience", "stamina");
        system.DailyValue["Home"] = 3;
        var (from, to) = (DateTime.Parse(login).ToTimeStamp(), DateTime.Parse(end).ToTimeStamp());
        // The clock goes to the login moment first, then to one second before the expected end. In
        // the first case that second jump is 0 seconds, in the other 86,399. CheckDaytime must not
        // end the day at either point.
        system.TimeOffset += from - system.NowTimeStamp;
        system.LoginTime = from;
        system.TimeOffset += to - 1 - from;
        system.CheckDaytime();
        Assert.Equal((0, 3), (days, system.DailyValue["Home"].AsInt()));

        Client.Task.DailyStatValue["x"] = 1;
        DailyTaskStat.Create().SetStat("x", 2);
        DailyTaskStat.Create().SetStat("x", 3);
        // Two reports for the same key share one waiting pack. P alternates keys and values, so
        // half its count is the number of pairs, and P[1] holds the later value, 3.
        Assert.Equal(1, Client.DataPack.FindPack(p => p.A == "SetDailyTaskStat")!.P!.Count / 2);
        Assert.Equal(3, Client.DataPack.FindPack(p => p.A == "SetDailyTaskStat")!.P![1].AsInt());
        // Three days and a minute pass in one jump, but the event must come once, not once for
        // each day missed.
        system.TimeOffset += 3 * 86400 + 60;
        game.Play(5, step: 0.1f);
        Assert.Equal(1, days);
        Assert.DoesNotContain("Home", system.DailyValue.Keys);
        // The new day starts with empty task counts, so neither the stored 1 nor the reported 3
        // for "x" is carried over.
        Assert.Equal("""{"Stat":{},"Reward":{}}""", system.DailyValue["DailyTask"].ToString());
    }

    [Fact]
    public void Timers_run_in_their_order_and_a_bad_one_holds_nobody_back()
    {
        using var game = new GameHost();
        game.Expect("a bad timer");
        game.Login();
        var timer = Client.Timer;
        var now = Client.System.NowTimeStamp;
        var ran = new List<string>();
        // Kept in variables because removing a timer takes the same delegate that was added.
        Action removed = () => ran.Add("removed"), again = () => ran.Add("again");
        timer.AddTimer(now + 5, () => ran.Add("later"));
        // This one is overdue and shares its time with the next, so "past" can only run if the
        // exception is caught for each timer by itself.
        timer.AddTimer(now - 100, () => throw new InvalidOperationException("a bad timer"));
        // Adds a timer that is already due while the timers are being run; it must still get its
        // turn.
        timer.AddTimer(now - 100, () => { ran.Add("past"); timer.AddTimer(now - 50, () => ran.Add("from inside")); });
        timer.AddTimer(now + 1, removed);
        timer.RemoveTimer(now + 1, removed);
        // After 4 seconds "later", due at 5, must still wait, while "removed", due at 1, would
        // have shown up by now.
        game.Play(4);
        Assert.Equal(["past", "from inside"], ran);
        game.Play(4);
        Assert.Equal(["past", "from inside", "later"], ran);
        Assert.Contains("a bad timer", Assert.Single(game.Errors));

        // With the time scale at 0 scaled time stands still, but update timers must go on. 9.5
        // seconds at an interval of 2 give about four runs, and the range leaves room for the
        // frame steps.
        Clock.TimeScale = 0;
        timer.AddUpdateTimer(2, again);
        game.Play(9.5f);
        Assert.InRange(ran.Count(r => r == "again"), 3, 5);
        timer.RemoveUpdateTimer(2, again);
        ran.Clear();
        // Due 3 seconds from now, with the logout after 1.5. The 6 seconds played after the new
        // login reach well past its time, so an empty list shows that logging out dropped it.
        timer.AddTimer(Client.System.NowTimeStamp + 3, () => ran.Add("after logout"));
        game.Play(1.5f);
        Client.Login.Logout();
        game.Login();
        game.Play(6);
        Assert.Empty(ran);
    }

    [Fact]
    public void Settings_and_files_belong_to_one_user_on_one_server()
    {
        using var game = new GameHost();
        game.Expect("IOException");
        // Read before any login, where only the passed default can answer.
        Assert.True(Client.Setting.GetBool("Chat_Public_IsShow", true));
        game.Login("1");
        Client.Setting.SetBool("Chat_Public_IsShow", false);
        CacheFile.Save("Notice/7", "读过");
        Client.Login.Logout();
        game.Login("3");
        Assert.True(Client.Setting.GetBool("Chat_Public_IsShow", true));
        Client.Login.Logout();
        game.Login("1");
        Assert.False(Client.Setting.GetBool("Chat_Public_IsShow", true));
        string? text = null;
        Assert.True(CacheFile.Read("Notice/7", ref text));
        Assert.Equal("读过", text);

        // Paths that lead out of the cache folder are answered with false, not with an exception
        // to the caller.
        Assert.False(CacheFile.Save("../../outside", "x"));
        Assert.False(CacheFile.DeleteDir(".."));
        // text still holds the note read above, so this also checks that a failed read clears it
        // to null.
        Assert.False(CacheFile.Read("missing", ref text) || text is not null);
        // Deleting a missing file counts as success, deleting a missing folder does not.
        Assert.True(CacheFile.DeleteFile("missing"));
        Assert.False(CacheFile.DeleteDir("missing"));
        Assert.True(CacheFile.DeleteDir("Notice") && !CacheFile.IsFileExist("Notice/7"));
    }

    [Fact]
    public void Hidden_preferences_and_tunables_are_read_by_type()
    {
        using var game = new GameHost();
        game.Expect("MiscValue");
        game.Login();
        PlayerPrefsAES.SetBool("flag", true);
        PlayerPrefsAES.SetLong("time", long.MaxValue);
        // "flag" was stored as a bool, so reading it as an int falls back to the default 5, just
        // as the absent "none" gives 7.
        Assert.Equal((5, true, long.MaxValue, 7),
            (PlayerPrefsAES.GetInt("flag", 5), PlayerPrefsAES.GetBool("flag"), PlayerPrefsAES.GetLong("time"), PlayerPrefsAES.GetInt("none", 7)));
        // The plain key must not exist: the entry lies under the key's MD5, and its text must not
        // show the value.
        Assert.False(Preferences.Has("flag"));
        Assert.DoesNotContain("True", Preferences.GetText(MD5Util.GetMD5("flag")));

        Client.System.RecordHookTime();
        game.Play(90, step: 1);
        Assert.Equal(90, Client.System.GetHookTime());
        Assert.Empty(game.Errors);
        Assert.Equal(5, Client.System.GetMiscValue<int>("DaytimeLine"));
        // An unknown name gives the type's default and logs one error. The log was checked to be
        // empty just before, so that error belongs to this call.
        Assert.Equal(0, Client.System.GetMiscValue<int>("No.Such"));
        Assert.Equal("Error: MiscValue: No.Such not found!", Assert.Single(game.Errors));
    }
}
