/*
 * Keeps the player's rank and stamp and decides what may be done with them. InitData fills the
 * tables from the database and must come before InitInfo, which looks up the held stamp in them
 * while it takes over the state from the server's JSON. The rank is stored as a bare number, and
 * NowOfficer and NextOfficer are looked up from it at each read. Promotion and ActivateStamp send
 * a request, change the state in its reply handler and then send events. The judging half of the
 * class reads NowOfficer and Judges from here, and both halves report through the marks under
 * Notify.
 */
namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The ranks of office that honour leads to, and the stamps that go with them for a time.</summary>
public partial class ModOfficer : ClientModule
{
    /// <summary>
    /// In seconds, on the same clock as Client.System.NowTimeStamp. It has a meaning only together
    /// with NowStamp, so Hold sets both.
    /// </summary>
    private long StampActivateTime;

    /// <summary>As the server has it, which may know more ranks than the table; 0 for none.</summary>
    private int level;

    public NotifyMark Notify { get; } = new();
    public NotifyMark SalaryNotify { get; } = new();
    public NotifyMark PromotionNotify { get; } = new();

    [Engine.State] public Dictionary<int, OfficerData> GetOfficers { get; } = [];
    [Engine.State] public Dictionary<int, StampData> Stamps { get; } = [];
    public OfficerData? NowOfficer => GetOfficers.GetValueOrDefault(level);
    [Engine.State] public StampData? NowStamp { get; private set; }

    /// <summary>Null at the top.</summary>
    public OfficerData? NextOfficer => GetOfficers.GetValueOrDefault(level + 1);
    public bool IsPromotionable => NextOfficer is { } next && Client.Me.Gold.NowValue >= next.Cost && Client.Me.Honour >= next.Honour;

    /// <summary>
    /// Without a stamp the days count as 0. The cast makes the multiplication run in long; a stamp
    /// of 3 days taken at 1000 ends at 1000 + 3 * OneDayTimeSeconds.
    /// </summary>
    private long StampEnd => StampActivateTime + (long)(NowStamp?.Time ?? 0) * ModSystem.OneDayTimeSeconds;
    public long StampLeftTime => Math.Max(0, StampEnd - Client.System.NowTimeStamp);

    /// <summary>
    /// Whole days, rounded down: a day and a half gives 1, and the last hours give 0.
    /// </summary>
    public int StampLeftDay => (int)(StampLeftTime / ModSystem.OneDayTimeSeconds);
    public int MaxOfficerLevel => GetOfficers.Keys.DefaultIfEmpty().Max();

    public SystemFunc? GetFunc() => Client.FuncMgr.GetFunc("Official");
    public OfficerData? GetNowOfficer() => NowOfficer;
    public OfficerData? GetPreviousOfficer() => GetOfficers.GetValueOrDefault(level - 1);
    /// <summary>
    /// Asks the clock itself, so a stamp that has run out is gone for callers even before its timer
    /// has cleared NowStamp.
    /// </summary>
    public StampData? GetNowStamp() => StampLeftTime > 0 ? NowStamp : null;
    /// <summary>
    /// Without an office the level is null and the comparison false, so no stamp can be taken.
    /// </summary>
    public bool IsActivateable(StampData stamp) => NowOfficer?.Level >= stamp.OfficerLevel && Client.Me.Gold.NowValue >= stamp.Gold && stamp != NowStamp;
    public List<StampData> GetStampList() => [.. Stamps.Values];

    public override void InitData(DbAccess db)
    {
        db.Read("Officer", "Level", GetOfficers, row => new(row));
        db.Read("Stamp", "ID", Stamps, row => new(row));
        Judges = db.Rows("Judge", row => new JudgeData(row));
    }

    public override void InitInfo(JObject json)
    {
        Notify.SetParentNotify(Client.System.NotifyMarkMain);
        SalaryNotify.SetParentNotify(Notify);
        PromotionNotify.SetParentNotify(Notify);
        Listen(CheckNotify, EventEnum.System_ClientInited);
        Listen(CheckPromotion, EventEnum.Player_HonourChange, EventEnum.System_NewFuncUnlocked);
        var officer = json["Officer"].OptObject();
        level = officer["OfficerLevel"].OptInt();
        // A missing ID is looked up as -1. Hold also drops a stamp that ran out while the player
        // was away.
        Hold(Stamps.GetValueOrDefault(officer["NowStampID"].OptInt(-1)), officer["StampActivateTime"].OptLong());
    }

    public override void ResetInfo()
    {
        level = 0;
        NowStamp = null;
        StampActivateTime = 0;
        ResetJudge();
    }

    public override void ResetData()
    {
        GetOfficers.Clear();
        Stamps.Clear();
        Judges = [];
        foreach (var mark in new[] { SalaryNotify, PromotionNotify, Notify }) mark.Reset();
    }

    private void CheckNotify()
    {
        SalaryNotify.ChangeNotify(IsBeginJudgeable);
        CheckPromotion();
    }

    /// <summary>
    /// At the top rank honour is compared with null, which gives false and puts the mark out. Gold
    /// isn't looked at here; Promotion checks it.
    /// </summary>
    private void CheckPromotion() => PromotionNotify.ChangeNotify(Client.Me.Honour >= NextOfficer?.Honour && GetFunc() is { Unlocked: true });

    public void Promotion(Action<bool>? onDone)
    {
        if (!IsPromotionable)
        {
            TextTip.Show("不满足晋升条件");
            return;
        }
        Client.DataPack.Request("Officer", "Promotion", [], _ =>
        {
            // NextOfficer depends on level, so the new rank must be taken before level moves on.
            // With 500 honour and a rank that asks for 300, 200 remain, and CheckNotify measures
            // those against the rank after it.
            var rank = Client.Me.Officer = NextOfficer!;
            level = rank.Level;
            Client.Me.Honour -= rank.Honour;
            CheckNotify();
            Client.EventMgr.SendEvent(EventEnum.Game_Hero_RefreshBuff);
            Client.EventMgr.SendEvent(EventEnum.Office_Promotion, rank.Level);
        }, onDone);
    }

    /// <summary>It takes the place of the one before, and its days count from now.</summary>
    public void ActivateStamp(StampData stamp, Action<bool>? onDone) => Client.DataPack.Request("Officer", "ActivateStamp", [stamp.ID], reply =>
    {
        // The days count from the time in the reply, not from the local clock.
        Hold(stamp, reply[0].AsLong());
        Client.Me.Gold.ChangeValue(-stamp.Gold);
        Client.EventMgr.SendEvent(EventEnum.Game_Hero_RefreshBuff);
        Client.EventMgr.SendEvent(EventEnum.Office_ActiveStamp, stamp.ID);
    }, onDone);

    private void Hold(StampData? stamp, long since)
    {
        // Both fields must be set before StampLeftTime is read, since it is worked out from them.
        NowStamp = stamp;
        StampActivateTime = since;
        if (StampLeftTime > 0) Client.Timer.AddTimer(StampEnd, DropStampIfOver);
        else NowStamp = null;
    }

    /// <summary>The timer of an earlier stamp may still come.</summary>
    private void DropStampIfOver()
    {
        if (NowStamp is null || StampLeftTime > 0) return;
        NowStamp = null;
        Client.EventMgr.SendEvent(EventEnum.Game_Hero_RefreshBuff);
    }
}
