namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;
using static GuildOperationState;

/// <summary>The tables and red dots of guilds, and the requests that concern no particular one. The player's own is <see cref="PlayerInfo.Guild"/>.</summary>
public partial class ModGuild : ClientModule
{
    private List<int> crests = [];

    public NotifyMark NotifyMark { get; } = new();
    public NotifyMark DailyRewardMark { get; } = new();

    /// <summary>Somebody waits to be let in, and the player may answer him.</summary>
    public NotifyMark NewRequestMark { get; } = new();
    public SortedList<int, GuildLevelData> Levels { get; } = [];
    public Dictionary<int, GuildDevotionItemData> DevotionItemDic { get; } = [];

    public int CreateGuildRequireLevel => Client.System.GetMiscValue<int>("Guild.CreateRequireLevel");
    public int JoinGuildRequireLevel => Client.System.GetMiscValue<int>("Guild.JoinRequireLevel");
    public int CreateGuildGemCost => Client.System.GetMiscValue<int>("Guild.CreateGemCost");
    public int DefaultIconID => Client.System.GetMiscValue<int>("Guild.DefaultIcon");
    public int ApplyMasterCost => Client.System.GetMiscValue<int>("Guild.ApplyMasterCost");
    public int ChangeNameCost => Client.System.GetMiscValue<int>("Guild.ChangeNameCost");

    /// <summary>So many units of an item are devoted at a time.</summary>
    public int DevotionGroupCount => Client.System.GetMiscValue<int>("Guild.DevotionGroupCount");

    /// <summary>What a guild is called in this game.</summary>
    public string Word => GetFunc()?.DisplayName ?? "";
    public bool CanGetDailyReward => Client.Me.Guild is { TodayGetGuildReward: false };

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Guild");
    public SystemFunc? GetCreateGuildFunc() => Client.FuncMgr.GetFunc("Guild.Create");
    public GuildDevotionItemData? GetDevotionItem(int id) => DevotionItemDic.GetValueOrDefault(id);

    public override void InitData(DbAccess db)
    {
        db.Read("GuildLevel", "Level", Levels, row => new(row));
        db.Read("GuildDevote", "ID", DevotionItemDic, row => new(row));
        crests = [.. db.Rows("GuildCrest", row => (int)row.GetValue("ID"))];
    }

    public override void InitInfo(JObject json)
    {
        NotifyMark.SetParentNotify(Client.System.NotifyMarkMain);
        DailyRewardMark.SetParentNotify(NotifyMark);
        NewRequestMark.SetParentNotify(NotifyMark);
        Listen(CheckNotify, EventEnum.System_OverDay);
        RegisterPushes();
        // The snapshot tells little more than the guild's name.
        if (Client.Me.Guild is not null) GetMyGuildInfo(null);
    }

    public override void ResetInfo()
    {
        NewRequestMark.Reset();
        DailyRewardMark.Reset();
        NotifyMark.Reset();
    }

    public override void ResetData()
    {
        Levels.Clear();
        DevotionItemDic.Clear();
    }

    /// <summary>Follows every change of the player's guild, of his duty and of the day.</summary>
    public void CheckNotify()
    {
        DailyRewardMark.ChangeNotify(CanGetDailyReward);
        NoteRequests(NewRequestMark);
    }

    /// <summary>The code of the first check that fails.</summary>
    public static GuildOperationState CheckOperationState(params ReadOnlySpan<(GuildOperationState Code, bool Fails)> checkList)
    {
        foreach (var (code, fails) in checkList)
            if (fails) return code;
        return OK;
    }

    public GuildOperationState GetCreateGuildState() => CheckOperationState(
        (AlreadyInGuild, Client.Me.Guild is not null),
        (RequireLevel, Client.Me.Level < CreateGuildRequireLevel),
        (NoGem, Client.Me.Gem.Amount < CreateGuildGemCost),
        (NeedCreateGuildFunc, GetCreateGuildFunc() is { Unlocked: false }));

    /// <summary>The new record is a bare one until <see cref="GetMyGuildInfo"/> has filled it.</summary>
    public void CreateGuild(string name, int iconID, string notice, Action<GuildOperationState>? onDone) =>
        Ask(GetCreateGuildState(), "CreateGuild", [name, iconID, notice], reply =>
        {
            Client.Me.Gem.SetAmount(reply[0].AsInt(), null);
            SetMyGuild(new GuildInfo { ID = reply[1].AsString(), Name = name, IconID = iconID, Notice = notice });
            SendGuildInvite(null);
            Client.EventMgr.SendEvent(EventEnum.Guild_Create, reply[1].AsString());
        }, onDone);

    /// <summary>Posts a line to the world chat from which others can join the player's guild.</summary>
    public void SendGuildInvite(string? msg) =>
        Client.Chat.PublicChat.SendMsg(new ChatMsg { Msg = string.IsNullOrEmpty(msg) ? GuildInfo.DefaultInvition : msg, Type = ChatMsgType.GuildInvite }, null);

    public void FindGuildList(Action<GuildOperationState, List<GuildInfo>?>? onDone) => Find("FindGuildList", [], onDone);
    public void FindGuild(string guildID, Action<GuildOperationState, List<GuildInfo>?>? onDone) => Find("FindGuild", [guildID], onDone);

    public void QueryNewRequest(Action<bool>? onDone = null)
    {
        if (Client.Me.Guild is null) onDone?.Invoke(true);
        else Client.DataPack.Request("Guild", "IsNewRequest", [], reply => NoteRequests(reply[0].OptBool()), onDone);
    }

    /// <summary>Reads the player's guild anew, into the record that he has; afterwards he may have none.</summary>
    public void GetMyGuildInfo(Action<GuildOperationState>? onDone, bool showWaiting = true) => Ask(OK, "GetMyGuildInfo", [], reply =>
    {
        if (reply[0].GetObject() is not { } json)
        {
            SetMyGuild(null);
            return;
        }
        var guild = Client.Me.Guild ?? new GuildInfo();
        guild.Init(json);
        SetMyGuild(guild);
        NoteRequests(reply[1].OptBool());
        Client.EventMgr.SendEvent(EventEnum.Guild_OnInitInfo);
    }, onDone, showWaiting);

    /// <summary>The best guilds. The player's own learns its place with them.</summary>
    public void GetLeaderBoard(Action<bool, List<GuildInfo>?>? onDone) => Client.DataPack.RequestValue("Guild", "GetLeaderBoard", [], reply =>
    {
        if (reply[1].GetInt() is { } ranking) Client.Me.Guild?.Ranking = ranking;
        return Guilds(reply);
    }, onDone);

    /// <summary>The crests, then the pictures of skills and talents.</summary>
    public List<HeadIconInfo> GetAvailableIcons()
    {
        List<SpriteData?> icons = [.. crests.Select(id => Client.Icon.Item(id))];
        foreach (var skill in Client.Skill) icons.Add(skill.Icon);
        foreach (var talent in Client.Talent) icons.Add(talent.Icon);
        return [.. icons.OfType<SpriteData>().Where(icon => icon.IsValid).Distinct().Select(icon => new HeadIconInfo(icon, icon.ID, null))];
    }

    internal void SetMyGuild(GuildInfo? guild)
    {
        Client.Me.Guild = guild;
        Client.Me.InitGuild();
        CheckNotify();
    }

    internal void NoteRequests(bool areWaiting) => NewRequestMark.ChangeNotify(areWaiting && Client.Me.Guild?.MyDuty >= GuildDuty.Elder);

    /// <summary>Sends a request unless its preconditions have failed. Either way the completion comes once.</summary>
    internal static void Ask(GuildOperationState state, string action, JArray args, Action<Reply> apply, Action<GuildOperationState>? onDone,
        bool showWaiting = true)
    {
        if (state != OK) onDone?.Invoke(state);
        else Client.DataPack.Request("Guild", action, args, apply, success => onDone?.Invoke(success ? OK : NetError), showWaiting);
    }

    internal static void AskList<T>(GuildOperationState state, string action, JArray args, Func<Reply, List<T>> apply,
        Action<GuildOperationState, List<T>?>? onDone)
    {
        List<T>? list = null;
        Ask(state, action, args, reply => list = apply(reply), result => onDone?.Invoke(result, list));
    }

    private static void Find(string action, JArray args, Action<GuildOperationState, List<GuildInfo>?>? onDone) =>
        AskList(CheckOperationState((AlreadyInGuild, Client.Me.Guild is not null)), action, args, Guilds, onDone);

    private static List<GuildInfo> Guilds(Reply reply) => reply[0].OptArray().ToList(guild => new GuildInfo(guild.AsObject()));
}
