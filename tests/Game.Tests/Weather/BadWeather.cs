namespace Tests.Weather;

using Engine;
using GameClient;
using GameUI;
using LocalServer;
using NorPlugin.Pack;
using NorPlugin.Pack.Socket;

/// <summary>
/// Lets every tenth request to the game server meet a fault, each kind as often as another, and plays the patient player: he taps 重试 when he
/// is asked, and the time that he waits for the wire doesn't count against the test's limits.
/// </summary>
public sealed class BadWeather
{
    private const double Share = 0.1;
    private const float LongestStall = 300;
    private const string Retry = "重试";

    private readonly GameHost game;
    private readonly Random dice;

    /// <summary>How often each request has called back.</summary>
    private readonly Dictionary<PackItem, int> outcomes = [];
    private ModEventManager? watched;
    private float stall;
    private bool isAnswering;

    public BadWeather(GameHost game, int seed)
    {
        this.game = game;
        dice = new Random(seed);
        game.ExpectLosses();
        game.Expect("OnMessage format error", "FormatException", "Pack with ID");
        Begin();
        game.Stepped += AfterStep;
    }

    /// <summary>How often he was asked whether to try again.</summary>
    public int Retries { get; private set; }

    /// <summary>How many routes the client has asked for.</summary>
    public int Routes => outcomes.Keys.DistinctBy(pack => (pack.M, pack.A)).Count();

    /// <summary>The requests that have gone out, and whose callers have heard of them never or more than once.</summary>
    public IEnumerable<string> LostOrDoubled =>
        outcomes.Where(pack => pack.Key.SendTimes > 0 && pack.Value != 1).Select(pack => $"{pack.Key.Describe()} x {pack.Value}");

    /// <summary>For what must be done in a known time. All answers that are still due have come by then.</summary>
    public void InCalm(Action act)
    {
        game.Server.GameFaults.Clear();
        game.WaitForAnswers();
        act();
        Begin();
    }

    private void Begin()
    {
        Fault[] kinds = [.. Enum.GetValues<Fault>().Except([Fault.None])];
        foreach (var kind in kinds) game.Server.GameFaults.Chance(kind, 1 - Math.Pow(1 - Share, 1.0 / kinds.Length));
    }

    private void AfterStep(float seconds)
    {
        WatchRequests();
        // Now in time, now too late.
        game.Server.GameFaults.DelayBy = TimeSpan.FromSeconds(dice.Next(1, 31));
        stall = WebSocketPack.Ins.IsSending || Client.DataPack.FindPack(pack => !pack.NotAutoSend) is not null ? stall + seconds : 0;
        if (stall is > 0 and < LongestStall) game.Grace += seconds;
        if (!isAnswering && NoticeTip.TipDatas.Find(IsAboutTheWire) is { } question) Answer(question);
    }

    /// <summary>The question about a late payment has the same button, and may come again for ever.</summary>
    private static bool IsAboutTheWire(NoticeTipData question) => question is { OkText: Retry, NoText: "退出" };

    private void Answer(NoticeTipData question)
    {
        Retries++;
        isAnswering = true;
        // Behind another question, which is the test's to answer, he can't reach it.
        if (question == NoticeTip.TipDatas[0]) game.Tap(Retry);
        else if (NoticeTip.TipDatas.Remove(question)) question.OkAction!();
        isAnswering = false;
    }

    private void WatchRequests()
    {
        if (watched == Client.EventMgr) return;
        watched = Client.EventMgr;
        watched.AddSysListener(EventEnum.System_PackOnRequest, (_, args) =>
        {
            if (args[0] is PackItem pack && outcomes.TryAdd(pack, 0)) pack.CallBack += _ => outcomes[pack]++;
        });
    }
}
