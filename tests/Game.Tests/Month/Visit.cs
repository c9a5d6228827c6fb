namespace Tests.Month;

using System.Runtime.CompilerServices;
using Engine;
using Game;
using GameClient;
using GameUI;

/// <summary>From a login to the end of the program: when it is, and the steps of which habits are made.</summary>
/// <param name="day">From 1.</param>
/// <param name="number">Of the day's visits, from 0.</param>
public sealed class Visit(GameHost game, Chronicle chronicle, int day, int number)
{
    /// <summary>Minutes of the day. The later two find the world boss awake.</summary>
    public static readonly int[] Times = [8 * 60, 12 * 60 + 5, 20 * 60 + 5];

    /// <summary>Seconds a frame: that of a slow screen in fights, far more where he only waits.</summary>
    private const float FightFrame = 0.05f, WaitFrame = 0.25f;

    /// <summary>What it takes him to find a button and press it.</summary>
    private const float SecondsPerRequest = 1.5f;

    private readonly DateTimeOffset start = game.Time.GetUtcNow();

    public GameHost Game => game;
    public Chronicle Chronicle => chronicle;
    public int Day => day;
    public bool IsFirstOfDay => number == 0;
    public bool IsLastOfDay => number == Times.Length - 1;

    /// <summary>How often he has been through his habits in this visit.</summary>
    public int Round { get; set; }

    /// <summary>Of play, since his very first login.</summary>
    public float Seconds => chronicle.SecondsPlayed + (float)(game.Time.GetUtcNow() - start).TotalSeconds;

    /// <summary>What is worth telling beside the day's line.</summary>
    public List<string> Notes { get; } = [];

    public static bool IsOpen(string function) => Client.FuncMgr.GetFunc(function)!.Unlocked;

    /// <summary>Makes a request and awaits its answer. He asks only what the screens would let him, so a refusal fails the run.</summary>
    public void Do(Action<Action<bool>> request, [CallerArgumentExpression(nameof(request))] string what = "")
    {
        if (!Try(request, what)) Assert.Fail($"{what} was refused. The screen says: {string.Join(", ", ShownElements.Texts.TakeLast(8))}");
    }

    /// <summary>The same for a completion with a value: <c>visit.Get&lt;List&lt;RewardItemInfo&gt;&gt;(task.GetReward)</c>.</summary>
    public T Get<T>(Action<Action<bool, T?>> request, [CallerArgumentExpression(nameof(request))] string what = "")
    {
        T? value = default;
        Do(done => request((success, answer) =>
        {
            value = answer;
            done(success);
        }), what);
        return value!;
    }

    /// <summary>For what may be refused through no fault of his.</summary>
    public bool Try(Action<Action<bool>> request, [CallerArgumentExpression(nameof(request))] string what = "")
    {
        bool? outcome = null;
        request(success => outcome = success);
        game.Until(() => outcome is not null, 20, FightFrame, "The answer to " + what);
        if (Client.Game.MapInfo is CampaignInfo && !Client.Campaign.IsBossUnderWay) game.Step(SecondsPerRequest);
        return outcome!.Value;
    }

    public void Until(Func<bool> holds, float seconds = 60, [CallerArgumentExpression(nameof(holds))] string what = "") =>
        game.Until(holds, seconds, FightFrame, what);

    public void Wait(float seconds) => game.Play(seconds, WaitFrame);

    /// <summary>Taps something, after putting away the news that came by themselves and lie over it.</summary>
    public void Tap(string nameOrText)
    {
        for (int news = 0; news < 10 && UI.Dialog.CurrentDialog != UIType.None && ShownElements.Reach(nameOrText) is null; news++)
        {
            UI.Dialog.CloseUI();
            Wait(1);
        }
        game.Tap(nameOrText);
    }

    /// <summary>Lets the heroes fight by themselves until the server has taken the result. Its screen is still up afterwards.</summary>
    /// <param name="start">Begins the fight, as the mode's last screen does.</param>
    /// <returns>Whether it was won. A fight that runs out of time is lost.</returns>
    public bool Fight(Action start, float seconds = 600)
    {
        bool? isWon = null;
        void OnEnd(EventEnum type, object?[] args) => isWon = (int)args[2]! > 0;
        Client.EventMgr.AddListener(EventEnum.GameScene_End, OnEnd);
        Client.Game.IsAutoFight = true;
        start();
        Until(() =>
        {
            if (GameManager.ins is { AutoUseSkill: false } fight && !LoadingBar.IsShowing) fight.AutoUseSkill = true;
            return isWon is not null || UI.Dialog.CurrentDialog == TimeUpDialog.ThisInfo.Type;
        }, seconds, "The end of the fight");
        Client.EventMgr.RemoveListener(EventEnum.GameScene_End, OnEnd);
        game.WaitForAnswers();
        return isWon is true;
    }

    /// <summary>From wherever he is to the main screen, with the idle fight behind it.</summary>
    public void GoHome()
    {
        game.WaitForAnswers();
        Until(() => !LoadingBar.IsShowing);
        if (Client.Game.MapInfo is not CampaignInfo) UI.Interface.BackToMainToGuide(null);
        else if (!UI.Dialog.IsOnTop(UIType.Dialog_MainMenu_Main)) UI.Dialog.BackToMainMenu(new UIStack(UIType.Dialog_MainMenu_Main));
        Until(() => !LoadingBar.IsShowing && Client.Game.MapInfo is CampaignInfo && UI.Dialog.CurrentMenu == UIType.Dialog_MainMenu_Main);
    }
}
