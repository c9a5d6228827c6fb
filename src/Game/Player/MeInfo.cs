namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The local player.</summary>
public partial class MeInfo : PlayerInfo
{
    /// <summary>Every change of the level: as it was and as it is.</summary>
    public Action<PlayerLevelState, PlayerLevelState>? OnUpgrade;
    public Gold Gold { get; } = new();
    public Stamina Stamina { get; } = new();
    public int Honour { get; set; }

    /// <summary>What medicines still do for all heroes.</summary>
    public List<BuffInfo>? TimeBuff { get; set; }
    public BagItemInfo Gem => Client.Bag.AcquireItemInfo((int)ItemType.Gem)!;
    public BagItemInfo TalentLock => Client.Bag.AcquireItemInfo(Client.Item.FindItemByType(ItemType.TalentLock)!.ID)!;

    /// <summary>Soul dust, which talents are paid with.</summary>
    public BagItemInfo CommonSoulStuff => Client.Bag.AcquireItemInfo(Client.Item.FindItemByType(ItemType.SoulStuff)!.ID)!;

    public long CreateAt { get; private set; }
    public SpecialCard MonthCard { get; private set; } = new(new JObject());
    public SpecialCard ExtremeCard { get; private set; } = new(new JObject());
    public SpecialCard StaminaCard { get; private set; } = new(new JObject());

    /// <summary>Who stands for a player that has chosen nobody.</summary>
    private const int FirstLead = 8001001;

    public void Init(JObject json)
    {
        InitInfo(json["Player"].AsObject());
        CreateAt = json["Player"]["CreateAt"].OptLong();
        VIPLevel.OnLevelChange += (old, now) => Client.EventMgr.SendEvent(EventEnum.Player_VIPLevelUp, old, now);
        MonthCard = ReadCard(json["MonthCard"], EventEnum.Player_GetMonthCard);
        ExtremeCard = ReadCard(json["ExtremeCard"], EventEnum.Player_GetExtremeCard);
        StaminaCard = ReadCard(json["StaminaCard"], EventEnum.Player_GetStaminaCard);
        Gold.SetValue(json["Restore"]["Gold"]["Value"].OptLong(), 0);
        Stamina.SetValue(json["Restore"]["Stamina"]["Value"].OptLong(), 0);
        myHeros.Clear();
        defaultRoleID = json["Player"]["DefaultRoleID"].OptInt(FirstLead);
    }

    private int experiences;
    private PlayerLevelState before;

    private PlayerLevelState LevelState => new() { Level = Level.NowLevel, MaxHeroLevel = MaxHeroLevel };

    /// <summary>Between this and <see cref="AfterAddExp"/> the player rises once at most, however often he gains experience.</summary>
    public void BeforeAddExp()
    {
        if (experiences++ == 0) before = LevelState;
    }

    public void AfterAddExp()
    {
        if (--experiences == 0 && before.Level != Level.NowLevel) OnUpgrade?.Invoke(before, LevelState);
    }

    private static SpecialCard ReadCard(JToken json, EventEnum onChange)
    {
        var card = new SpecialCard(json.OptObject());
        card.OnChange += (old, now) => Client.EventMgr.SendEvent(onChange, old, now);
        return card;
    }

    /// <summary>Since when idling has earned what wasn't credited yet.</summary>
    public long HookRestoreStart { get; set; }
    /// <summary>The player has chosen a name of his own.</summary>
    public bool IsChangeName { get; set; }
    public GuildInfo? Guild { get; set; }

    public void GetLevelUpReward(Action<bool, bool, int, List<RewardItemInfo>>? onDone) { }
    public void FullLevel(Action<bool>? onDone = null) => Client.DataPack.AddPack("Player", "UserLevelFull", onDone: onDone);

    public void SyncPlayerLevel(Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Player", "SyncPlayerLevel", onDone: onDone, showWaiting: false);

    public void SyncTotalBattlePower(Action<bool>? onDone = null) =>
        Client.DataPack.AddPack("Player", "SyncBattlePower", args: [GetTotalBattlePower()], onDone: onDone, showWaiting: false);
}

public class PlayerLevel
{
    public int NowLevel { get; set; } = 1;
    public long NowLevelExp { get; set; }
    public long NowLevelMaxExp { get; set; }
    public long RestoreValue { get; set; }
    public long Exp { get; private set; }

    public void SetValue(long value, long restoreStart) => Exp = value;
}
