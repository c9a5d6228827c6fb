/*
 * Checks shared helpers: the object pool, the singleton base, calendar conversions, list
 * shuffling, random nicknames and the debug console. Tests that need a scene or the client create
 * a GameHost first, while the calendar and shuffle tests call the helpers directly. Witness and
 * MakePool serve the pool test.
 */
namespace Tests.Core;

using System.Numerics;
using BrsUtility;
using Engine;
using GameClient;
using GameUI;
using NorPlugin.Security;
using Vesk;

[Collection("client")]
public class UtilTests
{
    /// <summary>
    /// Notes the position at the moment of waking, so an object that is enabled before it is placed
    /// shows up with its old position.
    /// </summary>
    private class Witness : Component
    {
        public Vector3 seen;
        protected override void OnEnabled() => seen = Host.Position;
    }

    private static Pool MakePool(string name)
    {
        // The host stands away from the origin, so a spawn position taken as local to the pool
        // would read (11, 1, 1) instead of (1, 1, 1).
        var host = new SceneObject(name) { LocalPosition = new(10, 0, 0) };
        var pool = host.Add<Pool>();
        World.Enter(host);
        return pool;
    }

    [Fact]
    public void A_pool_hands_out_what_has_rested_longest_and_places_it_before_it_wakes()
    {
        using var game = new GameHost();
        game.Expect("生成物体", "没有找到回收实例", "There is a pool called");
        var pool = MakePool("test");
        Assert.Same(pool, Pool.GetPool("test"));
        var template = new SceneObject("spark") { Active = false };
        template.Add<Witness>();

        SceneObject a = pool.Spawn(template, Vector3.One), b = pool.Spawn(template);
        Assert.Equal(Vector3.One, a.Get<Witness>()!.seen);
        Assert.True(a.ActiveInTree && a.Parent == pool.Host && pool.ContainActiveIns(template));
        // a is returned before b, so a has rested longer and must be the next one out; a last-in,
        // first-out pool would hand back b.
        pool.Despawn(a);
        pool.Despawn(b);
        Assert.False(a.Active || pool.ContainActiveIns(template));
        Assert.Same(a, pool.Spawn(template, new(0, 5, 0)));
        Assert.Equal(new(0, 5, 0), a.Get<Witness>()!.seen);

        // b is destroyed while it rests in the pool. The next Spawn must pass over it, log an
        // error that names the template, and make a new object.
        b.DestroyNow();
        var c = pool.Spawn(template);
        Assert.True(c.Exists() && c != a);
        Assert.Contains("spark", Assert.Single(game.Errors));
        // Without destroying, Clean only makes the pool forget its objects. c is then unknown when
        // it is returned, and is destroyed by the next step.
        pool.Clean(destroy: false);
        pool.Despawn(c);
        game.Step();
        Assert.False(c.Exists());

        MakePool("test");
        // The three errors are the dead object, the unknown one, and the second pool under a name
        // already taken.
        Assert.Equal(3, game.Errors.Count());
        pool.Host.DestroyNow();
        // The second pool never got the name, so once its holder is gone the lookup throws.
        Assert.Throws<KeyNotFoundException>(() => Pool.GetPool("test"));
    }

    private class Manager : Singleton<Manager>;

    [Fact]
    public void The_last_manager_stays_when_an_older_one_goes()
    {
        using var game = new GameHost();
        Manager Make()
        {
            var host = new SceneObject();
            var made = host.Add<Manager>();
            World.Enter(host);
            return made;
        }
        Assert.False(Manager.Ins.Exists());
        // The newer manager takes over Ins, so the older one must not clear it on its way out.
        var (first, second) = (Make(), Make());
        first.Host.DestroyNow();
        Assert.Same(second, Manager.Ins);
        second.Host.DestroyNow();
        Assert.False(Manager.Ins.Exists());
    }

    [Fact]
    public void Game_time_reads_as_the_players_calendar()
    {
        // 1,600,000,000 is 12:26:40 in UTC, which the game's calendar shows eight hours later.
        // 20:26:40 is 73,600 seconds into its day.
        var sunday = new DateTime(2020, 9, 13, 20, 26, 40).ToTimeStamp();
        Assert.Equal(1_600_000_000, sunday);
        Assert.Equal(7, sunday.ToDateTime().GetDayOfWeek());
        Assert.Equal(sunday - 73_600, DateTimeExt.GetDayStart(sunday));
        // Half a second before the base gives 0, where rounding down would give -1.
        Assert.Equal(0, DateTimeExt.BaseDataTime.AddSeconds(-0.5).ToTimeStamp());
        // 90,061 is 86,400 + 3,600 + 60 + 1, one of each unit. Units that are zero are left out,
        // so zero and negative spans give an empty text.
        foreach (var (seconds, text) in new[] { (90061L, "1天1小时1分钟1秒"), (3600L, "1小时"), (0L, ""), (-5L, ""), (86400L, "1天") })
            Assert.Equal(text, DateTimeExt.toDayHourMinSceStr(seconds));
    }

    [Fact]
    public void A_shuffled_list_holds_the_same_things()
    {
        // The fixed seed keeps the order the same on each run, so the list cannot come out sorted
        // by chance.
        Dice.Seed(3);
        var list = Enumerable.Range(0, 50).ToList();
        list.Shuffle();
        Assert.NotEqual(Enumerable.Range(0, 50), list);
        Assert.Equal(Enumerable.Range(0, 50), list.Order());
        Assert.Equal(0, new List<int>().Random());
    }

    [Fact]
    public void Random_names_pass_the_word_filter_and_drawing_them_ends()
    {
        using var game = new GameHost();
        Client.Words.InitRandomNickName();
        var isFiltered = false;
        Client.Words.Filter(Client.Words.GetFilteredNickName(), ref isFiltered);
        Assert.False(isFiltered);
        Assert.True(Client.Words.GetUserProtocal().Length > 1);

        // The list of names itself becomes the list of forbidden words, so no drawn name can pass.
        // The drawing must give up, warn and still return a name.
        DFAUtil.Init(Resources.Load<TextAsset>("NickName")!.Text);
        Assert.NotEmpty(Client.Words.GetFilteredNickName());
        Assert.Contains("Warning: No random nickname passes the word filter.", game.Log);
    }

    [Fact]
    public void The_console_opens_over_the_game_and_takes_the_touches()
    {
        using (var plain = new GameHost()) Assert.Null(ClientGUI.Ins);
        using var game = new GameHost(settings => settings["LogEnable"] = true);
        game.Step();
        // Each key is released with a step of its own, so that the second F1 counts as a new
        // press. F1 toggles the console, Escape closes it, and touches reach the game only while
        // it is closed.
        foreach (var (key, isOpen) in new[] { (Key.F1, true), (Key.F1, false), (Key.F1, true), (Key.Escape, false) })
        {
            Input.FeedKey(key, true);
            game.Step();
            Input.FeedKey(key, false);
            game.Step();
            Assert.Equal((isOpen, !isOpen), (ClientGUI.Ins!.ShowGUI, MainUICamera.instance!.IsEnableTouchUI));
        }
        Assert.Empty(game.Errors);
    }
}
