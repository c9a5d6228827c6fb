namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>
/// The hero's talents: drawn anew, exchanged for ones that he has given up, or set back to nothing. The server keeps
/// those that he has given up; they are asked for when somebody wants to see them.
/// </summary>
public partial class HeroInfo
{
    public enum ResetTalentState { NoNeed, NoGem, CanReset }

    /// <summary>How many the server keeps.</summary>
    public const int discardTalentAmountLimit = 5;
    private const int TalentSlots = 3;

    /// <summary>By the server's numbers; null until they were asked for.</summary>
    public List<TalentInfo>? DiscardedTalents { get; private set; }

    public int ResetTalentGemCost => Client.System.GetMiscValue<int>("Hero.ResetTalentGemCost");
    public bool IsTalentAllMax() => Talents.TrueForAll(talent => talent.GetUpgradeState() == TalentUpgradeState.MaxLevel);

    public ResetTalentState GetResetTalentState() =>
        Rank.CurrentUsedSoulStone == 0 ? ResetTalentState.NoNeed
        : Client.Me.Gem.Amount < ResetTalentGemCost ? ResetTalentState.NoGem
        : ResetTalentState.CanReset;

    public void BuyTalentLock(int amount, Action<bool>? onDone) => Request("BuyLock", [amount], reply =>
    {
        var old = Client.Me.TalentLock.Amount;
        Client.Me.TalentLock.SetAmount(reply[0].AsInt(), null);
        Client.Me.Gem.SetAmount(reply[1].AsInt(), null);
        Client.EventMgr.SendEvent(EventEnum.Hero_BuyTalentLock, old, Client.Me.TalentLock.Amount);
    }, onDone);

    /// <summary>Grinds soul stones to dust.</summary>
    public void GetSophia(List<ItemAmount> listCost, Action<bool>? onDone)
    {
        if (listCost.Count == 0)
        {
            onDone?.Invoke(false);
            return;
        }
        Request("GetSophia", [JArray.From(listCost, cost => cost.ToArray())], reply =>
        {
            var old = SetDust(reply[0]);
            Client.Bag.ApplyItemAmount(reply[1].GetArray());
            Client.EventMgr.SendEvent(EventEnum.Hero_GetSophia, old, Client.Me.CommonSoulStuff.Amount);
        }, onDone);
    }

    /// <summary>Draws new talents in the place of those that aren't locked.</summary>
    /// <param name="ids">The places of the locked ones.</param>
    public void ResetTalent(int[] ids, Action<bool>? onDone)
    {
        if (ids.Length >= TalentSlots)
        {
            onDone?.Invoke(false);
            return;
        }
        Request("ResetTalent", [Data.ID, new JArray(ids)], reply =>
        {
            Client.Me.TalentLock.SetAmount(reply[0].AsInt(), null);
            var old = SetDust(reply[1]);
            var open = Enumerable.Range(0, TalentSlots).Except(ids).ToList();
            var drawn = new List<TalentInfo>();
            foreach (var talent in reply[2].AsArray())
            {
                var place = open[drawn.Count];
                drawn.Add(Limited(new TalentInfo(this, talent[0].AsInt(), talent[1].AsInt(), place), 1));
                var isNotified = Talents[place].NotifyEnabled;
                Talents[place].NotifyEnabled = false;
                Talents[place] = drawn[^1];
                drawn[^1].NotifyEnabled = isNotified;
            }
            // What was drawn away lies with the server now, among the others.
            DiscardedTalents = null;
            CalcProperty();
            Client.EventMgr.SendEvent(EventEnum.Hero_ResetTalent, drawn, Data.ID, Data.ID, ids.Length, old - Client.Me.CommonSoulStuff.Amount);
        }, onDone);
    }

    /// <summary>Takes the levels of all talents back, for gems.</summary>
    public void ResetTalent(Action<bool>? onDone)
    {
        if (GetResetTalentState() != ResetTalentState.CanReset)
        {
            onDone?.Invoke(false);
            return;
        }
        Request("ResetTalent", [Data.ID], reply =>
        {
            foreach (var talent in Talents) talent.Level = 0;
            CalcProperty();
            Client.Me.Gem.SetAmount(reply[0].AsInt(), null);
            Data.Data.SoulStone?.SetAmount(reply[1].AsInt(), null);
        }, onDone);
    }

    public void GetDiscardedTalents(Action<bool>? onDone)
    {
        if (DiscardedTalents is not null)
        {
            onDone?.Invoke(true);
            return;
        }
        Request("GetDiscardedTalents", [Data.ID], reply => DiscardedTalents = [.. reply[0].AsArray().Select((talent, place) =>
            Limited(new TalentInfo(this, talent["TalentID"].AsInt(), talent["Rating"].AsInt(), place), talent["Level"].AsInt()))], onDone);
    }

    public void ExchangeTalents(int discardedIndex, int nowIndex, Action<bool>? onDone) =>
        Request("ExchangeTalent", [Data.ID, discardedIndex, nowIndex], reply =>
        {
            SetDust(reply[0]);
            var old = Talents[nowIndex];
            var isNotified = old.NotifyEnabled;
            old.NotifyEnabled = false;
            Talents[nowIndex] = DiscardedTalents![discardedIndex];
            DiscardedTalents[discardedIndex] = old;
            Talents[nowIndex].Index = nowIndex;
            old.Index = discardedIndex;
            Talents[nowIndex].NotifyEnabled = isNotified;
            CalcProperty();
        }, onDone);

    /// <summary>The dust for an exchange: all that the old talent had cost, less what both of them give back. Below 0 the player gets some.</summary>
    public int GetExchangeNeedPowdr(int discardedIndex, int nowIndex)
    {
        var discarded = DiscardedTalents![discardedIndex];
        return (discarded.LevelData?.Total ?? 0) + Client.Talent.ResetCostPowderAmount
            - Talents[nowIndex].ResetReturnPowder - discarded.ResetReturnPowder;
    }

    /// <summary>Returns how much there was.</summary>
    private static int SetDust(JToken amount)
    {
        var old = Client.Me.CommonSoulStuff.Amount;
        Client.Me.CommonSoulStuff.SetAmount(amount.AsInt(), null);
        return old;
    }

    private static void Request(string action, JArray args, Action<Reply> apply, Action<bool>? onDone) =>
        Client.DataPack.Request("Hero", action, args, apply, onDone);
}
