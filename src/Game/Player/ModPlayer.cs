namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The local player, the table of player levels, and what the player decorates himself with.</summary>
public partial class ModPlayer : ClientModule
{
    public MeInfo Me { get; private set; } = new();
    public SortedDictionary<int, PlayerLevelData> Levels { get; } = [];

    /// <summary>Something about the player is new; the marks of each kind hang below it.</summary>
    public NotifyMark NotifyMark { get; } = new();
    public NotifyMark NewTitleNotify { get; } = new();
    public NotifyMark NewFrameNotify { get; } = new();
    public NotifyMark NewIconNotify { get; } = new();

    /// <summary>The levels run from 1 without a gap.</summary>
    public int MaxLevel => Levels.Count;

    // For players of whom the server names no picture or frame.
    public int DefaultAvatar => Client.System.GetMiscValue<int>("Player.DefaultAvatar");
    public int DefaultFrame => Client.System.GetMiscValue<int>("Player.DefaultFrame");

    public override void InitData(DbAccess db)
    {
        db.Read("Player", "Level", Levels, row => new(row));
        foreach (var mark in (NotifyMark[])[NewTitleNotify, NewFrameNotify, NewIconNotify]) mark.SetParentNotify(NotifyMark);
    }

    public override void InitInfo(JObject json)
    {
        if (json.IsValid) Me.InitInfo(json);
    }

    public override void ResetInfo()
    {
        Me.Leave();
        Me = new MeInfo();
        foreach (var mark in (NotifyMark[])[NotifyMark, NewTitleNotify, NewFrameNotify, NewIconNotify]) mark.Reset();
    }

    public override void ResetData()
    {
        Levels.Clear();
        IconDic.Clear();
        FrameDic.Clear();
        TitleDic.Clear();
    }

    /// <summary>Asks for the team that another player shows.</summary>
    /// <param name="onDone">Gets no team when he shows none.</param>
    public void GetPlayerTeam(string playerId, Action<bool, TeamInfo?>? onDone) => Client.DataPack.RequestValue("Player", "GetPlayerTeam", [playerId],
        reply => reply[0] is JArray heroes ? Opponent.ReadTeam(heroes) : null, onDone);

    /// <summary>Lets the server pay out what the month card owes. That comes by mail.</summary>
    public void CheckMonthCard() => Client.DataPack.AddPack("Player", "CheckMonthCard", []);
}
