namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>
/// The local player. Filled from the login snapshot, kept current by replies, and replaced by a new one at logout, so
/// nobody keeps hold of it.
/// </summary>
public partial class MeInfo : PlayerInfo
{
    /// <summary>Who stands for a player that has chosen nobody.</summary>
    private const int FirstLead = 8001001;

    public SpecialCard MonthCard { get; private set; } = null!;
    public SpecialCard ExtremeCard { get; private set; } = null!;
    public SpecialCard StaminaCard { get; private set; } = null!;

    public Stamina Stamina { get; private set; } = null!;
    public AdventureValue AdventureValue { get; private set; } = null!;
    public Gold Gold { get; private set; } = null!;

    // The stacks that the bag itself changes.
    public BagItemInfo Gem { get; private set; } = null!;
    public BagItemInfo ArenaCoin { get; private set; } = null!;
    public BagItemInfo GloryCoin { get; private set; } = null!;
    public BagItemInfo ConquestCoin { get; private set; } = null!;
    public BagItemInfo GuildCoin { get; private set; } = null!;
    public BagItemInfo CommonSoulStone { get; private set; } = null!;
    public BagItemInfo CommonSoulStuff { get; private set; } = null!;
    public BagItemInfo TalentLock { get; private set; } = null!;
    public BagItemInfo MineCoin { get; private set; } = null!;
    public BagItemInfo JadeSpring { get; private set; } = null!;
    public BagItemInfo HolyDew { get; private set; } = null!;
    public BagItemInfo Score { get; private set; } = null!;

    /// <summary>Leads to the next official rank.</summary>
    public int Honour { get; set; }

    /// <summary>What medicines and the like still do for all heroes.</summary>
    public List<BuffInfo>? TimeBuff { get; set; }
    public HomeInfo? Home { get; set; }

    /// <summary>False once the player has been seen in a guild.</summary>
    public bool IsInitGuild { get; private set; } = true;

    /// <summary>The player has chosen a name of his own; changing it again costs gems.</summary>
    public bool IsChangeName { get; set; }

    /// <summary>Since when idling has earned what wasn't credited yet.</summary>
    public long HookRestoreStart { get; set; }
    public JObject miscJson = null!, artisanJson = null!;

    /// <summary>The level before and after rewards that raised it: once, however much experience they held.</summary>
    public Action<PlayerLevelState, PlayerLevelState>? OnUpgrade;

    private PlayerLevelState? oldState;
    private int stateCount;

    /// <param name="json">The whole login snapshot.</param>
    public override void InitInfo(JObject json)
    {
        var player = json["Player"].AsObject();
        base.InitInfo(player);
        Honour = player["Honour"].OptInt();
        Level.OnLevelChange += _OnLevelChange;
        VIPLevel.OnLevelChange += _OnVIPChange;
        defaultRoleID = player["DefaultRoleID"].OptInt(FirstLead);
        IsChangeName = player["ChangeName"].OptBool();
        MonthCard = ReadCard(json["MonthCard"], _OnMonthCardChange);
        ExtremeCard = ReadCard(json["ExtremeCard"], _OnExtremeCardChange);
        StaminaCard = ReadCard(json["StaminaCard"], _OnStaminaCardChange);
        InitValues(json);
        miscJson = json["MiscSubject"].OptObject();
        artisanJson = json["SmithMake"].OptObject();
        artisanJson["SmithyBuilding"] = json["SmithyBuilding"].OptObject();
        InitGuild();
        TimeBuff = Client.Buff.GetTimeBuffList(json["LimitTimeBuff"].GetArray());
        InitCurrencies();
        Client.DataPack.RegisterRPC("Player.TitleRob", OnTitleRobed);
    }

    private static SpecialCard ReadCard(JToken json, Action<int, int> onChange)
    {
        var card = new SpecialCard(json.OptObject());
        card.OnChange += onChange;
        return card;
    }

    /// <summary>What grows by itself, at the rates of the level on which the team fights on its own.</summary>
    private void InitValues(JObject json)
    {
        var campaign = json["Campaign"].OptObject();
        HookRestoreStart = campaign["HookTime"].OptLong();
        int level = campaign["NowHook"].OptInt(Client.Campaign.DefalutHookLevel);
        var income = (Client.Campaign.Item(level) ?? Client.Campaign.Item(Client.Campaign.DefalutHookLevel))!.Data;
        var restore = json["Restore"].OptObject();
        Gold = new Gold(restore["Gold"].GetObject(), income.GoldPerMinute);
        Level.Init(restore["Exp"].GetObject(), income.PlayerExpPerMinute);
        Stamina = new Stamina(restore["Stamina"].GetObject(), income.StaminaPerMinute);

        var vip = VIPLevel.Data;
        AdventureValue = new AdventureValue((int)vip.MaxAdventureValue,
            (int)(vip.AdvRestoreRate * Client.System.GetMiscValue<int>("AdventureValue.RestoreTime")),
            Client.System.GetMiscValue<int>("AdventureValue.LimitValue"));
        if (json["AutoRestore"].OptObject()["AdventureValue"].GetObject() is { } energy) AdventureValue.Init(energy);
        else AdventureValue.SetValue(AdventureValue.MaxValue, 0);
    }

    private void InitCurrencies()
    {
        Gem = Stack(ItemType.Gem);
        ArenaCoin = Stack(ItemType.ArenaCoin);
        GloryCoin = Stack(ItemType.GloryCoin);
        ConquestCoin = Stack(ItemType.ConquestCoin);
        GuildCoin = Stack(ItemType.GuildCoin);
        CommonSoulStone = Stack(ItemType.CommonStone);
        CommonSoulStuff = Stack(ItemType.SoulStuff);
        TalentLock = Stack(ItemType.TalentLock);
        Score = Stack(ItemType.Score);
        MineCoin = Stack(ItemType.MineCoin);
        JadeSpring = Stack(ItemType.JadeSpring);
        HolyDew = Stack(ItemType.HolyDew);
    }

    private static BagItemInfo Stack(ItemType type)
    {
        var item = Client.Item.FindItemByType(type) ?? throw new InvalidDataException($"The item table has no {type}.");
        var stack = Client.Bag.AcquireItemInfo(item.ID)!;
        stack.IsHeld = true;
        return stack;
    }

    /// <summary>At logout: his values announce their growth no more.</summary>
    internal void Leave()
    {
        foreach (var value in (HookRestoreValue?[])[Gold, Level, Stamina]) value?.RemoveRestoreTimer();
    }

    public void InitGuild()
    {
        if (Guild is not null) IsInitGuild = false;
    }

    public PlayerLevelState DumpState() => new() { Level = Level, MaxHeroLevel = MaxHeroLevel };

    /// <summary>Until the matching <see cref="AfterAddExp"/> all experience counts as one gain.</summary>
    public void BeforeAddExp()
    {
        if (stateCount++ == 0) oldState = DumpState();
    }

    public void AfterAddExp()
    {
        if (stateCount == 0 || --stateCount > 0 || oldState is not { } before) return;
        oldState = null;
        if (DumpState() is var now && now.Level != before.Level) OnUpgrade?.Invoke(before, now);
    }

    private void _OnLevelChange(int old, int now)
    {
        SyncPlayerLevel();
        Client.EventMgr.SendEvent(EventEnum.Player_LevelUp, old, now);
    }

    private void _OnVIPChange(int old, int now)
    {
        var vip = VIPLevel.Data;
        Client.Hero.SkillPoint.SetConfig(vip.SkillPointMax, (int)(vip.SpRestoreRate * Client.System.GetMiscValue<int>("Hero.SpRestoreTime")));
        Client.EventMgr.SendEvent(EventEnum.Player_VIPLevelUp, old, now);
        // After the event, which at the first level is what opens the function.
        if (Client.Buff.GetVipBuffFunc() is { Unlocked: true }) Client.Buff.UpdateBuff(BuffType.VIP);
    }

    private static void _OnMonthCardChange(int old, int now) => Client.EventMgr.SendEvent(EventEnum.Player_GetMonthCard, old, now);
    private static void _OnExtremeCardChange(int old, int now) => Client.EventMgr.SendEvent(EventEnum.Player_GetExtremeCard, old, now);
    private static void _OnStaminaCardChange(int old, int now) => Client.EventMgr.SendEvent(EventEnum.Player_GetStaminaCard, old, now);

    /// <summary>Another player has won the title that this one wore.</summary>
    /// <param name="args">[title, a text about it]</param>
    public void OnTitleRobed(JArray args)
    {
        int title = args[0].AsInt();
        // The server tells it again after each reconnection.
        if (Client.Bag.Item(title) is null) return;
        TitleID = 0;
        Client.Bag.RemoveItem(title);
        Client.EventMgr.SendEvent(EventEnum.Player_TitleRobed, title, args.Opt(1).OptString());
    }
}
