namespace GameClient;

using NorPlugin.Data.Json;

public enum TalentUpgradeState { MaxLevel, NoSoulStone, CanUpgrade }

/// <summary>One of a hero's talents. At level 0 it does nothing yet.</summary>
public class TalentInfo(HeroInfo hero, TalentData? data, int rating, int index) : NotifyOwner
{
    public HeroInfo Hero { get; } = hero;

    /// <summary>The place among the hero's talents, or among those that he has given up.</summary>
    public int Index { get; set; } = index;
    public TalentData? Data { get; } = data;
    public int Rating { get; } = rating;
    public int Level { get; set; }

    public TalentInfo(HeroInfo hero, int talentID, int rating, int index) : this(hero, Client.Talent.Item(talentID), rating, index) { }

    public TalentLevelData? LevelData => Client.Talent.GetLevelData(Rating, Level);

    /// <summary>Nothing lies in the slot.</summary>
    public bool IsEmpty => Data is not { IsNullTalent: false };
    public bool Unlocked => !IsEmpty && Level > 0;
    public int MaxLevel => Hero.Rank.Data.TalentMaxLevel;
    public bool IsMaxLevel => Level >= MaxLevel;
    public int UpgradeSoulStoneCost => LevelData?.Upgrade ?? 0;

    public TalentUpgradeState GetUpgradeState() =>
        IsMaxLevel ? TalentUpgradeState.MaxLevel
        : Client.Me.CommonSoulStuff.Amount < UpgradeSoulStoneCost ? TalentUpgradeState.NoSoulStone
        : TalentUpgradeState.CanUpgrade;

    public bool CanUpgrade => GetUpgradeState() == TalentUpgradeState.CanUpgrade;

    private float Ratio => LevelData is { } row ? row.RkRatio * row.LvRatio : 0;
    public PrimaryAttr BaseAttr => (Data?.BaseAttr ?? 0) * Ratio;
    public PrimaryAttr PercentAttr => (Data?.PercentAttr ?? 0) * Ratio;
    public ExtraBuff BaseBuff => (Data?.BaseBuff ?? 0) * Ratio;
    public ExtraBuff PercentBuff => (Data?.PercentBuff ?? 0) * Ratio;

    /// <summary>Soul dust that comes back when the talent is given up.</summary>
    public int ResetReturnPowder => (int)MathF.Floor(Client.Talent.ResetReturnPowderRate * (LevelData?.Total ?? 0));

    /// <summary>What it gives, as "攻击：+5%". Of a talent with several kinds of bonus only the first kind is told.</summary>
    public string attrName => Array.Find(
        [BaseAttr.ToFloat().ToString("{0}+{1}"), PercentAttr.ToFloat2().ToString1("{0}+{1}%"),
            BaseBuff.ToFloat2().ToString("{0}+{1}"), PercentBuff.ToFloat2().ToString("{0}+{1}%")],
        text => text.Length > 0)?.Trim() ?? "";

    /// <summary>The same without colons, and with the values in a colour of eight digits unless that is empty.</summary>
    public string GetDetail(string baseColor) => string.Join('\n', attrName.Split('\n', StringSplitOptions.RemoveEmptyEntries)
        .Select(line => baseColor.Length == 0 ? line.Replace("：", "") : line.Replace("：", $"<color=#{baseColor}>") + "</color>"));

    /// <summary>Asks without looking: the caller has seen to <see cref="GetUpgradeState"/>.</summary>
    public void Upgrade(Action<bool>? onDone) => Client.DataPack.Request("Hero", "UpgradeTalent", [Hero.Data.ID, Index], reply =>
    {
        var (oldLevel, oldDust) = (Level, Client.Me.CommonSoulStuff.Amount);
        Level = reply[0].AsInt();
        Client.Me.CommonSoulStuff.SetAmount(reply[1].AsInt(), null);
        Hero.CalcProperty();
        Client.EventMgr.SendEvent(EventEnum.Hero_UpgradeTalent, Hero.Data.ID, Index, oldLevel, Level, oldDust - Client.Me.CommonSoulStuff.Amount);
    }, onDone);

    public void SetLevel(int level)
    {
        Level = level;
        CheckLevel();
        Hero.CalcProperty();
    }

    /// <summary>No level goes beyond what the hero's rank allows.</summary>
    public void CheckLevel()
    {
        // A new rank may allow another level.
        CheckNotify();
        if (Level <= MaxLevel) return;
        Level = MaxLevel;
        Hero.CalcProperty();
    }

    protected override NotifyMark CreateMark() => GameClient.NotifyMark.Under(Hero.TalentNotifyMark);

    protected override void Watch(NotifyWatch watch)
    {
        watch.Amount(Client.Item.FindItemByType(ItemType.SoulStuff));
        watch.Opening(Client.Hero.GetTalentFunc());
    }

    public override void CheckNotify()
    {
        if (!Client.Inited || NotifyMark is null) return;
        var isOn = CanUpgrade && Client.Hero.GetTalentFunc() is { Unlocked: true };
        NotifyMark.ChangeNotify(isOn);
        if (isOn) Client.EventMgr.SendEvent(EventEnum.Hero_CanUpgradeTalent, Hero.Data.ID);
    }

    public JObject toJson() => new() { ["TalentID"] = Data?.ID ?? 0, ["Level"] = Level, ["Rating"] = Rating };
    public JArray toArray() => [Data?.ID ?? 0, Level, Rating];
}
