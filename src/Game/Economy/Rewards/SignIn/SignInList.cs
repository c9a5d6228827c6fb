/*
 * Holds one month's calendar as the server sent it and works out what each date and chest is good
 * for now. Dates and chests are parsed once from JSON arrays, while their states are computed on
 * each call from the sign-in module, the current day and the VIP level. A new calendar therefore
 * needs no state copied into it, but its states only mean something beside the module's data for
 * the same month.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public enum SignInState { AlreadySignIn, NeedVIP, CanSign, CanVipSignIn, NotToday, CanRemedySignIn }

/// <summary>The calendar of one month.</summary>
public class SignInList
{
    public int Year { get; }
    public int Month { get; }
    public int Version { get; }
    public SortedDictionary<int, SignInData> List { get; } = [];

    /// <summary>By the days that each chest needs.</summary>
    public SortedDictionary<int, SignInRewardData> RewardList { get; } = [];

    public SignInList(JObject json)
    {
        Year = json["Year"].AsInt();
        Month = json["Month"].AsInt();
        Version = json["Version"].AsInt();
        foreach (var row in json["List"].AsArray()) List.Add(row[0].AsInt(), new SignInData(row.AsArray()));
        foreach (var row in json["Reward"].AsArray()) RewardList.Add(row[0].AsInt(), new SignInRewardData(row.AsArray()));
        // Gifts of dates and chests alike are marked, so that their items name the sign-in as a
        // source. Items without data are passed over.
        foreach (var gift in List.Values.Select(day => day.Reward).Concat(RewardList.Values.SelectMany(chest => chest.RewardItems)))
            gift.Data?.GetWayInfo.DroppedInSignIn = true;
    }
}

/// <summary>One date.</summary>
public class SignInData(JArray row)
{
    public int Day { get; } = row[0].AsInt();
    public ItemAmount Reward { get; } = new(row[1].AsInt(), row[2].AsInt());

    /// <summary>The level from which it pays twice; 0 for never.</summary>
    public int VIP { get; } = row[3].AsInt();

    /// <summary>In gems.</summary>
    public int RemedyCost { get; } = row[4].AsInt();

    public bool IsVipDouble => VIP != 0 && Client.Me.VIPLevel >= VIP;
    /// <summary>
    /// Wider than the red point: it also holds when only a higher VIP level is missing, so the
    /// second gift stays visible without a reminder.
    /// </summary>
    public bool CanSignIn => RedPointCanSignIn || GetState() == SignInState.NeedVIP;
    public bool RedPointCanSignIn => GetState() is SignInState.CanSign or SignInState.CanVipSignIn;

    public SignInState GetState()
    {
        var (signIn, today) = (Client.SignIn, Client.System.CurrentDay);
        if (Day > today) return SignInState.NotToday;
        // A missed date is open only if it is the earliest one, today is signed and a remedy is
        // left. On the 6th with 1, 2, 4 and 6 signed, the 3rd can be made up for, while the 5th
        // falls to NotToday like a future date.
        if (Day < today)
            return signIn.SignedDays.Contains(Day) ? SignInState.AlreadySignIn : signIn.CanRemedySign(Day) ? SignInState.CanRemedySignIn : SignInState.NotToday;
        if (!signIn.NormalSign) return SignInState.CanSign;
        // Reached only once the normal gift is taken; what remains to decide is the VIP double.
        if (VIP <= 0 || signIn.VIPSign) return SignInState.AlreadySignIn;
        return IsVipDouble ? SignInState.CanVipSignIn : SignInState.NeedVIP;
    }
}

/// <summary>A chest for so many days of the month.</summary>
public class SignInRewardData(JArray row)
{
    public int NeedDay { get; } = row[0].AsInt();
    public int SpriteID { get; } = row[1].AsInt();
    /// <summary>
    /// Pairs with item ID 0 are empty slots and are dropped.
    /// </summary>
    public List<ItemAmount> RewardItems { get; } = [.. row[2].AsArray().Where(pair => pair[0].AsInt() != 0).Select(pair => new ItemAmount(pair.AsArray()))];

    /// <summary>
    /// With NeedDay 7, a count of 6 gives Doing; from 7 on it is Completed until the chest is
    /// recorded as opened, then Rewarded.
    /// </summary>
    public RewardState State => Client.SignIn.SignInCount < NeedDay ? RewardState.Doing
        : Client.SignIn.RewardedPackages.Contains(NeedDay) ? RewardState.Rewarded : RewardState.Completed;

    public List<RewardItemInfo> GetLines() => [.. RewardItems.Select(item => new RewardItemInfo(item))];

    /// <summary>
    /// The chest is recorded as opened only when the reply comes. The lines given to the bag are
    /// the same list that reaches the callback.
    /// </summary>
    public void GetSignInReward(Action<bool, List<RewardItemInfo>?> onDone) => Client.DataPack.RequestValue("SignIn", "GetSignInReward", [NeedDay], reply =>
    {
        Client.SignIn.RewardedPackages.Add(NeedDay);
        var lines = GetLines();
        Client.Bag.ApplyItemAmount(reply[0].GetArray(), lines);
        return lines;
    }, onDone);
}
