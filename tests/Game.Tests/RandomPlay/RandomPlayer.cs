namespace Tests.RandomPlay;

using Engine;
using GameClient;
using GameUI;
using LocalServer;
using Tests.Month;
using Tests.Weather;
using Calendar = LocalServer.Game.Calendar;
using ItemType = LocalServer.Game.ItemType;
using Overflow = LocalServer.Game.Overflow;
using Receipt = LocalServer.Game.Receipt;

/// <summary>One game of senseless input among lively residents. It is played in outings from the main screen and back.</summary>
internal sealed partial class RandomPlayer : IDisposable
{
    private const int LongestOuting = 110;

    /// <summary>Waits take coarse frames: most of their cost is the idle fight.</summary>
    private const float CoarseFrame = 0.1f;

    private readonly GameHost game;
    private readonly Random random;
    private readonly bool isTv;
    private readonly int level;
    private readonly Tally tally;
    private readonly List<string> way = [];
    private BadWeather? weather;
    private int inputs, linesRead;

    /// <summary>Only then do inputs count, not on the way to a starting point or home.</summary>
    private bool isSenseless;

    /// <param name="level">Beginners are shown the way meanwhile.</param>
    public RandomPlayer(int seed, bool isTv, Tally tally, int level = 60)
    {
        this.level = level;
        random = new Random(seed);
        this.isTv = isTv;
        this.tally = tally;
        if (isTv) Screen.SetSize(1920, 1080);
        game = new GameHost(settings => settings["TVMode"] = isTv);
    }

    public string Whereabouts =>
        $"After {inputs} inputs, at {UI.Dialog.CurrentStack} under {Place.Top}: {string.Join(", ", ShownElements.Texts.Take(60))}\n"
        + $"The way there: {string.Join(" > ", way.TakeLast(Chance.Setting("RANDOM_WAY", 40)))}";

    public void Play(int count)
    {
        game.Time.Advance(TimeSpan.FromDays(random.Next(14)));
        game.Begin(level, Population.Lively);
        if (OneIn(2)) game.OnServer(me => me.AddPaidGems(random.Next(20_000)));
        Enter();
        while (inputs < count)
        {
            if (OneIn(15)) PassTime();
            if (OneIn(40)) ChangeFortune();
            GoToStartingPoint();
            MakeOuting(count);
            GoHome();
            weather?.InCalm(CompareWithNewLogin);
        }
    }

    /// <summary>The same on a bad wire. Back from each outing, he finds after a new login what he had before it.</summary>
    public void PlayInBadWeather(int count)
    {
        weather = new BadWeather(game, random.Next());
        Play(count);
    }

    private void CompareWithNewLogin()
    {
        // Residents answer what he has asked of them within this time; later it would fall between the two logins.
        game.Play(20, step: 1);
        Beliefs.CompareWithNewLogin(game, Habit.All(), "Back home");
        ShowMainScreen();
    }

    private void MakeOuting(int count)
    {
        int end = Math.Min(count, inputs + random.Next(LongestOuting));
        isSenseless = true;
        // A fight is seldom come by, so he stays for more of it.
        while (inputs < end || inputs < count && Place.IsFight && !OneIn(LongestOuting))
        {
            Act();
            Check();
            if (World.IsQuitting) StartAgain();
        }
        isSenseless = false;
    }

    private void Enter()
    {
        Dice.Seed(random.Next());
        game.Login();
        Client.EventMgr.SendEvent(EventEnum.System_EnterGame);
        ShowMainScreen();
    }

    private void ShowMainScreen()
    {
        // Toasts, dialogs that open by themselves, and the asking for new activities after each midnight.
        UI.EventMgr.RegisterListener();
        GameUIInterface.EnterIdleLevel(MainUI.Show);
        game.Until(() => UI.Dialog.CurrentMenu == UIType.Dialog_MainMenu_Main && !Place.IsBusy, step: CoarseFrame);
    }

    private void StartAgain()
    {
        way.Add("(new start)");
        // The fixture logs the device's visitor in, which outdates a remembered password.
        Client.Login.Info.Account = "";
        World.Quit();
        game.Restart();
        Enter();
    }

    /// <summary>Mostly he is made rich; now and then a beggar, or the owner of an overflowing bag.</summary>
    private void ChangeFortune()
    {
        game.OnServer(me =>
        {
            if (OneIn(5))
            {
                new Receipt(me).Take(ItemType.Gem, me.Amount(ItemType.Gem));
                foreach (var value in new[] { "Gold", "Stamina" }) me.Change(value, -me.Balance(value));
                return;
            }
            new Receipt(me).Give(ItemType.Gem, 20_000).Give(ItemType.Gold, 2_000_000);
            // Anything that a shop, a chest or an activity might have given him.
            var things = me.World.Tables["Item"].Where(item => item.Int("ItemType") > 300).ToArray();
            foreach (var item in random.GetItems(things, OneIn(4) ? 400 : 40)) new Receipt(me, Overflow.Cache).Give(item.Id, random.Next(1, 100));
        });
        StartAgain();
    }

    /// <summary>In one frame, as when the device has slept: some minutes, some hours, or until the world boss is there.</summary>
    private void PassTime()
    {
        long seconds = random.Next(4) switch
        {
            0 or 1 => random.Next(60, 1800),
            2 => random.Next(1800, 100_000),
            _ => UntilBoss,
        };
        Skip(seconds);
    }

    private long UntilBoss => Math.Min(Calendar.Next(Now, hour: 12), Calendar.Next(Now, hour: 20)) - Now + random.Next(120);
    private long Now => game.Time.GetUtcNow().ToUnixTimeSeconds();

    private void Skip(long seconds)
    {
        way.Add($"({seconds} s pass)");
        game.Step(seconds);
    }

    private void Wait(float seconds)
    {
        for (var end = Clock.RealTime + seconds; Clock.RealTime < end && !World.IsQuitting; tally.Look()) game.Step(CoarseFrame);
    }

    private void Check()
    {
        tally.Look();
        lock (game.Log)
            for (; linesRead < game.Log.Count; linesRead++)
                if (game.Log[linesRead].StartsWith("Error", StringComparison.Ordinal) && !game.IsExpected(game.Log[linesRead]))
                    Assert.Fail(game.Log[linesRead]);
    }

    private bool OneIn(int count) => random.Next(count) == 0;

    public void Dispose() => game.Dispose();
}
