namespace GameClient;

using Engine;
using NorPlugin.Data.Json;

/// <param name="normal">The day's gift and its VIP double, as far as each was paid just now.</param>
public delegate void SignedIn(bool success, RewardItemInfo? normal, RewardItemInfo? vip);

/// <summary>The month's calendar of gifts, and on which of its dates the player has come.</summary>
public class ModSignIn : ClientModule
{
    private const string File = "SignIn";

    private SignInList? List;

    /// <summary>What was done on a date. Dates end at midnight, hours before the game's day.</summary>
    private (DateTime Date, bool Normal, bool Vip, bool Remedy) done;

    public NotifyMark NotifyMark { get; } = new();

    /// <summary>As the server last said; 0 before that.</summary>
    public int Month { get; private set; }

    /// <summary>How often he has signed in this month.</summary>
    public int SignInCount { get; private set; }
    public int TotalSignInCount { get; private set; }
    public int CurrentRemedyCount { get; private set; }
    public HashSet<int> SignedDays { get; } = [];

    /// <summary>The chests that were opened, by the days that each needs.</summary>
    public HashSet<int> RewardedPackages { get; } = [];

    public bool NormalSign => done.Normal && done.Date == Today;
    public bool VIPSign => done.Vip && done.Date == Today;
    public bool RemedySign => done.Remedy && done.Date == Today;

    /// <summary>Null without a calendar of this month.</summary>
    public SortedDictionary<int, SignInData>? SignInList => List?.Month == Month ? List.List : null;
    public SortedDictionary<int, SignInRewardData>? ContinuedRewardList => List?.Month == Month ? List.RewardList : null;
    public SignInData? TodaySignInData => SignInList?.GetValueOrDefault(Today.Day);
    public bool CanSignIn => TodaySignInData is { RedPointCanSignIn: true };
    public int LeftRemedyCount => Client.Me.VIPLevel.Data.RemedyCount - CurrentRemedyCount;

    private static DateTime Today => Client.System.NowTime.Date;

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("SignIn");

    public override void InitInfo(JObject json)
    {
        if (!SealedFile.Load(File, calendar => List = new SignInList(calendar))) Log.Error("Load SignIn cache failed! Delete the cache.");
        // Midnight, a new level and a new VIP level may each make a gift due.
        Client.Timer.AddUpdateTimer(2, CheckNotify);
    }

    public override void ResetInfo()
    {
        NotifyMark.Reset();
        List = null;
        done = default;
        Month = SignInCount = TotalSignInCount = CurrentRemedyCount = 0;
        SignedDays.Clear();
        RewardedPackages.Clear();
    }

    public void CheckNotify() => NotifyMark.ChangeNotify(CanSignIn && GetFunc() is { Unlocked: true });

    public int FindFirstRemedy() => Enumerable.Range(1, SignedDays.Count + 1).First(day => !SignedDays.Contains(day));

    /// <summary>One missed day a day can be made up for, the earliest first, after signing in.</summary>
    public bool CanRemedySign(int signDay) => NormalSign && !RemedySign && signDay == FindFirstRemedy() && LeftRemedyCount > 0;

    /// <summary>Fetches the calendar if it has changed, then the player's state.</summary>
    public void RefreshSignIn(Action<bool>? onDone = null) =>
        Client.DataPack.Request("SignIn", "GetData", [List?.Version ?? 0, List?.Year ?? 0, List?.Month ?? 0], reply =>
        {
            if (reply[0] is not JObject calendar) return;
            List = new SignInList(calendar);
            SealedFile.Save(File, calendar);
        }, success =>
        {
            if (success) TryRefreshSignIn(onDone);
            else onDone?.Invoke(false);
        });

    public void TryRefreshSignIn(Action<bool>? onDone) => Client.DataPack.Request("SignIn", "RefreshSignIn", null, reply =>
    {
        // What was claimed stays so to the end of its month.
        if (Month != reply[0].AsInt()) RewardedPackages.Clear();
        Month = reply[0].AsInt();
        SignInCount = reply[1].AsInt();
        TotalSignInCount = reply[2].AsInt();
        CurrentRemedyCount = reply[3].AsInt();
        done = (Today, reply[4].AsBool(), reply[5].AsBool(), reply[6].AsBool());
        SignedDays.Clear();
        SignedDays.UnionWith(Flagged(reply[7]));
        RewardedPackages.UnionWith(Flagged(reply[8]));
        CheckNotify();
        Client.EventMgr.SendEvent(EventEnum.System_RefreshSignIn);
    }, onDone);

    /// <summary>Claims today's gift, its VIP double, or both.</summary>
    public void SignIn(SignedIn onDone)
    {
        if (!CanSignIn || TodaySignInData is not { } day)
        {
            onDone(false, null, null);
            return;
        }
        var (hadNormal, hadVip) = (NormalSign, VIPSign);
        Client.DataPack.RequestValue("SignIn", "SignIn", null, reply =>
        {
            done = (Today, reply[2].AsBool(), reply[3].AsBool(), RemedySign);
            return TakeIn(day, reply, NormalSign && !hadNormal, VIPSign && !hadVip);
        }, (success, lines) => onDone(success, lines.Normal, lines.Vip));
    }

    /// <summary>Makes up for a missed day, if there is a day to make up for and the month has a remedy left.</summary>
    public void RemedySignIn(SignInData day, SignedIn onDone)
    {
        if (day.Day >= Today.Day || LeftRemedyCount <= 0) return;
        Client.DataPack.RequestValue("SignIn", "RemedySignIn", [Month, day.Day], reply =>
        {
            CurrentRemedyCount = reply[2].AsInt();
            done.Remedy = true;
            Client.Me.Gem.SetAmount(reply[3].AsInt(), null);
            return TakeIn(day, reply, true, day.IsVipDouble);
        }, (success, lines) => onDone(success, lines.Normal, lines.Vip));
    }

    private (RewardItemInfo? Normal, RewardItemInfo? Vip) TakeIn(SignInData day, Reply reply, bool isNormal, bool isVip)
    {
        SignInCount = reply[0].AsInt();
        TotalSignInCount = reply[1].AsInt();
        SignedDays.Add(day.Day);
        RewardItemInfo?[] lines = [isNormal ? new(day.Reward) : null, isVip ? new(day.Reward) : null];
        Client.Bag.ApplyItemAmount(reply[4].GetArray(), [.. lines.OfType<RewardItemInfo>()]);
        CheckNotify();
        Client.EventMgr.SendEvent(EventEnum.Player_SignIn, isNormal, isVip);
        return (lines[0], lines[1]);
    }

    private static IEnumerable<int> Flagged(JToken flags) => flags.OptObject().Where(flag => flag.OptBool()).Select(flag => int.Parse(flag.Name!));
}
