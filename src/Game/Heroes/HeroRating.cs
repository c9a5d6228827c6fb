namespace GameClient;

using System.Globalization;
using NorPlugin.Security;

public enum HeroRatingUpgradeState { MaxRating, NoRuneStone, NoGold, NoStone, CanUpgrade }

/// <summary>A hero's advancement, from 0. The next step is open when he wears every spirit stone of the present one.</summary>
public class HeroRating(HeroInfo hero, int rating) : NotifyOwner
{
    private const int BreakStoneGrade = 5;

    public HeroInfo Hero { get; } = hero;
    public int Rating { get; private set; } = rating;

    /// <summary>The rating as it was and as it is.</summary>
    public event Action<int, int>? OnUpgrade;

    public static implicit operator int(HeroRating? rating) => rating?.Rating ?? 0;
    public override string ToString() => Rating.ToString(CultureInfo.InvariantCulture);

    /// <summary>What it adds to his name.</summary>
    public string Suffix => Rating > 0 ? $"+{Rating}" : "";

    public HeroRatingData Data => Client.Hero.Ratings[Rating];
    public HeroRatingData NextData => Client.Hero.Ratings[Math.Min(Rating + 1, MaxRating)];
    public int MaxRating => Client.Hero.MaxRating;
    public bool IsMaxRating => Rating >= MaxRating;

    /// <summary>The stones that he wears now; at the highest rating those of the last advance.</summary>
    internal HeroRatingSuit? Suit => Client.Hero.RatingSuits.GetValueOrDefault(IsMaxRating ? Rating - 1 : Rating);

    /// <summary>What every advance costs beside gold.</summary>
    public ItemData? CostItem
    {
        get
        {
            var stones = Client.Item.GetItems(ItemType.BreakItem);
            return stones.Find(item => item.Grade == BreakStoneGrade) ?? stones.FirstOrDefault();
        }
    }

    public HeroRatingUpgradeState GetUpgradeState() =>
        IsMaxRating ? HeroRatingUpgradeState.MaxRating
        : !Hero.EquitAllSpiritStones ? HeroRatingUpgradeState.NoRuneStone
        : Client.Me.Gold.NowValue < Data.GoldCost ? HeroRatingUpgradeState.NoGold
        : (CostItem?.NowAmount ?? 0) < Data.BreakCost ? HeroRatingUpgradeState.NoStone
        : HeroRatingUpgradeState.CanUpgrade;

    public bool CanUpgradeRating => GetUpgradeState() == HeroRatingUpgradeState.CanUpgrade;

    public override void CheckNotify() => NotifyMark?.ChangeNotify(CanUpgradeRating);

    protected override NotifyMark CreateMark() => GameClient.NotifyMark.Under(Hero.RatingNotifyMark);

    protected override void Watch(NotifyWatch watch)
    {
        watch.Events(EventEnum.Player_GoldChange, EventEnum.Item_AmountChange, EventEnum.Hero_UpgradeRating);
        foreach (var spirit in Hero.SpiritStones)
        {
            spirit.OnEquipChange += CheckNotify;
            watch.Until(() => spirit.OnEquipChange -= CheckNotify);
        }
    }

    /// <summary>The picture behind the rating page, chosen once for all heroes; -1 when none was.</summary>
    public int BackIndex { get => PlayerPrefsAES.GetInt(BackKey, -1); set => PlayerPrefsAES.SetInt(BackKey, value); }
    private static string BackKey => Client.Me.PlayerID + "_PrimordIndex";

    public void UpgradeRating(Action<bool, HeroRatingState?, HeroRatingState?>? onDone)
    {
        if (!CanUpgradeRating)
        {
            onDone?.Invoke(false, null, null);
            return;
        }
        Client.DataPack.RequestValue("Hero", "UpgradeRating", [Hero.Data.ID], reply =>
        {
            Hero.CalcProperty();
            var before = DumpState();
            SetRating(reply[0].AsInt());
            Client.Me.Gold.SetValue(reply[1].AsLong(), reply[2].AsLong());
            Hero.CalcProperty();
            var after = DumpState();
            foreach (var spirit in Hero.SpiritStones) spirit.SetEquiped(IsMaxRating);
            Client.EventMgr.SendEvent(EventEnum.Task_RatingBreak);
            return (before, after);
        }, (success, states) => onDone?.Invoke(success, states.before, states.after));
    }

    /// <summary>The caller works the hero's strength out anew.</summary>
    public void SetRating(int rating)
    {
        if (rating == Rating) return;
        var old = Rating;
        Rating = rating;
        ReloadSpiritStoneInfo();
        OnUpgrade?.Invoke(old, rating);
    }

    /// <summary>Asks the hero for the stones of his rating.</summary>
    public void ReloadSpiritStoneInfo()
    {
        var slots = Suit?.Slots ?? [];
        for (int i = 0; i < Math.Min(slots.Count, Hero.SpiritStones.Count); i++) Hero.SpiritStones[i].SetSlot(slots[i]);
    }

    public HeroRatingState DumpState() => new()
    {
        Rating = Rating,
        BattlePoint = Hero.BattlePoint,
        Attr = Hero.BaseAttrBuff.Attr + Hero.PlusAttrBuff.Attr,
    };
}

/// <summary>How a hero stood before or after an advance.</summary>
public class HeroRatingState
{
    public int Rating { get; init; }
    public int BattlePoint { get; init; }
    public PrimaryAttr Attr { get; init; }
}
