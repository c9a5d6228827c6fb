/*
 * Holds one run of a hero draw as the server describes it: its prices, score chests, ranking tiers
 * and the player's own score and rank. Both draws go through Call, which checks the gems, sends
 * the request and writes the gem balance, score and items of the reply back into the client.
 * CheckRewardState sets the states of the chests, which also switches their notify marks, and
 * PackageRewardItem.GetReward claims one that is due. The ranking is fetched apart from this by
 * GetLimitHeroRank, which also renews the score.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.UI;

/// <summary>Draws for gems. Each raises a score, which opens chests and decides a ranking.</summary>
public class LimitHeroActivity : ActivityInfoBase
{
    /// <summary>0 for none.</summary>
    public int MyRank { get; private set; }
    public int MyScore { get; set; }
    public int OneCostCount { get; private set; }
    public int OnceCost { get; }
    public int TenCost { get; }
    public int HeroID { get; }
    public string TenCostTip { get; }
    public string Desc { get; }
    public DownloadTexture Pic { get; }
    public List<PackageRewardItem> Items { get; }
    public List<LimitHeroRankRewardInfo> RankItems { get; }

    public LimitHeroActivity(JObject json)
    {
        InitInfo(json);
        Type = ActivityType.LimitHero;
        OnceCost = json["OnceCost"].AsInt();
        TenCost = json["TenCost"].AsInt();
        // A row is read as [id, score, …, goods]; the element at index 2 is not used. States are
        // not part of it and come later through CheckRewardState.
        Items = json["Rewards"].AsArray().ToList(chest => new PackageRewardItem(ID, chest[0].AsInt(), chest[1].AsInt(), ReadGoods(chest[3])));
        RankItems = json["RankRewards"].AsArray().ToList(tier => new LimitHeroRankRewardInfo(tier[0].AsString(), ReadGoods(tier[1])));
        HeroID = json["HeroID"].OptInt(8001001);
        OneCostCount = json["OneCostCount"].OptInt();
        TenCostTip = json["TenCostTip"].OptString();
        Desc = json["Desc"].OptString();
        Pic = new(CacheFile.RootDir + "LimitHero/", json["URL"].OptString());
        ExecLua();
    }

    public void Call_1(Action<bool, List<RewardItemInfo>?> onDone) => Call("Call_1", OnceCost, onDone);
    public void Call_10(Action<bool, List<RewardItemInfo>?> onDone) => Call("Call_10", TenCost, onDone);

    public void GetLimitHeroRank(Action<bool, List<IPlayerLeader>?> onDone) => Client.DataPack.RequestValue("Mall", "GetLimitHeroRank", [ID], reply =>
    {
        var rows = reply[0].AsArray().ToList<IPlayerLeader>(row => new LimitHeroRankInfo((JObject)row));
        // When the player is not among the rows, the rank known before stays; until he is first
        // found it is 0.
        MyRank = rows.Find(row => row.Player.IsMe)?.RankingIndex ?? MyRank;
        MyScore = reply[1].OptInt(MyScore);
        return rows;
    }, onDone, showWaiting: false);

    public void GetPackageRewardState(Action<bool> onDone) =>
        Client.DataPack.Request("Mall", "GetPackageRewardState", [ID], reply => CheckRewardState(reply[0].OptArray()), onDone);

    public void CheckRewardState(JArray states)
    {
        // Each pair is [chest id, state]. An id without a chest is skipped, and a chest that is
        // not named keeps its state.
        foreach (var pair in states) Items.Find(chest => chest.ID == pair[0].AsInt())?.State = (RewardState)pair[1].AsInt();
    }

    private void Call(string action, int cost, Action<bool, List<RewardItemInfo>?> onDone)
    {
        // Refused here without a request when the gems fall short; an amount equal to the cost is
        // enough.
        if (Client.Me.Gem.Amount < cost) onDone(false, null);
        else Client.DataPack.RequestValue("Mall", action, [ID], reply =>
        {
            Client.Me.Gem.SetAmount(reply[0].AsInt(), null);
            MyScore = reply[4].OptInt();
            OneCostCount = reply[5].OptInt(OneCostCount);
            return Client.Bag.TakeIn(reply[1], reply[2]);
        }, onDone);
    }

    private static List<RewardItemInfo> ReadGoods(JToken pairs)
    {
        var goods = RewardItemInfo.ListOf(pairs);
        // Building an activity also marks the shared item data as obtainable here, for chest goods
        // and ranking goods alike. Lines without data are passed over.
        foreach (var line in goods) line.Data?.GetWayInfo.DroppedInLimitHero = true;
        return goods;
    }
}

/// <summary>A chest for a score. The server says when it is due.</summary>
public class PackageRewardItem(int activityID, int id, int score, List<RewardItemInfo> items)
{
    public int ID { get; } = id;
    public int Score { get; } = score;
    public List<RewardItemInfo> RewardItems { get; } = items;
    /// <summary>
    /// Hangs under the module's mark, so a chest that is dropped must have its own mark reset
    /// first.
    /// </summary>
    public NotifyMark NotifyMark { get; } = NotifyMark.Under(Client.LimitHero.NotifyMark);

    public bool CanGetReward => State == RewardState.Completed;

    public RewardState State
    {
        get;
        set
        {
            field = value;
            // Follows each assignment of the state: on for Completed, off for the others.
            NotifyMark.ChangeNotify(CanGetReward);
        }
    }

    public void GetReward(Action<bool, List<RewardItemInfo>?> onDone)
    {
        if (!CanGetReward) onDone(false, null);
        else Client.DataPack.RequestValue("Mall", "GetLimitHeroReward", [activityID, ID], reply =>
        {
            // The caller and the bag get new lines, not the objects that the chest keeps for
            // display.
            var lines = RewardItems.ConvertAll(reward => new RewardItemInfo(reward));
            // Switches the mark off and makes CanGetReward false, so a further claim ends before a
            // request.
            State = RewardState.Rewarded;
            Client.Bag.ApplyItemAmount(reply[0].GetArray(), lines);
            return lines;
        }, onDone);
    }
}

/// <param name="Ranking">The places that it is for, in words.</param>
public record LimitHeroRankRewardInfo(string Ranking, List<RewardItemInfo> RewardList);

public class LimitHeroRankInfo : LeaderInfo
{
    public int Score { get; }

    /// <summary>
    /// A score of 12345 reads "总积分：12,345", with the same separators in every culture; 0 still
    /// shows a digit.
    /// </summary>
    public override string RankingText => FormattableString.Invariant($"总积分：{Score:#,0}");

    public LimitHeroRankInfo(JObject json)
    {
        InitInfo(json);
        Score = json["Score"].OptInt();
    }
}
