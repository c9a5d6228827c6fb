/*
 * Receives the server's notices, keeps them in a list ordered by time and announces them through
 * the BroadCast_OnMsg event. OnMsg takes in pushed entries, GetMsg replaces the whole list, and
 * RepealMsg withdraws an entry by its ID. A timer calls Update every second; it drops expired
 * scheduled entries first and then repeats those that are due. A repeat announces the scheduled
 * entry again and puts a plain copy into the list, which is what GetLatestMsg can return as a
 * line.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A <c>System</c> entry is shown again and again within its time, a <c>Player</c> entry once.</summary>
public enum BroadCastMsgType { System = 1, Player }

public class BroadCastMsg(string text)
{
    public BroadCastMsg(JObject json) : this(json["Msg"].AsString())
    {
        Type = (BroadCastMsgType)json["Type"].AsInt();
        // A Player entry has no schedule: its times stay 0, so CanBroadCast and IsOutTime must
        // test the type before they compare them.
        if (Type != BroadCastMsgType.System) return;
        ID = json["ID"].AsInt();
        Interval = json["Interval"].AsInt();
        StartTime = json["StartTime"].AsLong();
        EndTime = json["EndTime"].AsLong();
    }

    public BroadCastMsgType Type { get; } = BroadCastMsgType.Player;
    public int ID { get; }
    public string Msg { get; } = text;

    /// <summary>When it came to this client.</summary>
    public long Time { get; } = Now;
    public int Interval { get; }
    public long StartTime { get; }
    public long EndTime { get; }
    public long LastTime { get; private set; } = Now;

    /// <summary>
    /// LastTime starts at the moment of arrival and Broadcast renews it. With an Interval of 60, an
    /// entry last shown at 1000 is due again from 1060 on.
    /// </summary>
    public bool CanBroadCast => Type == BroadCastMsgType.System && StartTime < Now && Now < EndTime && Now - LastTime >= Interval;
    public bool IsOutTime => Type == BroadCastMsgType.System && Math.Max(Now, LastTime) >= EndTime;

    private static long Now => Client.System.NowTimeStamp;

    public void InsertInto(LinkedList<BroadCastMsg> list) => list.InsertByTime(this, static entry => entry.Time);

    public void Broadcast()
    {
        LastTime = Now;
        Client.EventMgr.SendEvent(EventEnum.BroadCast_OnMsg, this);
    }
}

/// <summary>The server's notices. It sends a scheduled one once; repeating it is up to the client.</summary>
public class SystemBroadcast
{
    public const int MSG_LIMIT = 20;

    public SystemBroadcast()
    {
        Client.DataPack.RegisterRPC("Broadcast.OnMsg", OnMsg);
        Client.DataPack.RegisterRPC("Broadcast.RepealMsg", RepealMsg);
        Client.Timer.AddUpdateTimer(1, Update);
    }

    public LinkedList<BroadCastMsg> MsgList { get; } = [];

    public bool IsShow { get => Client.Setting.GetBool("Chat_Broadcast_IsShow", true); set => Client.Setting.SetBool("Chat_Broadcast_IsShow", value); }

    /// <summary>Newest first. Of a scheduled entry only its showings are lines.</summary>
    public List<BroadCastMsg> GetLatestMsg(int count) => [.. MsgList.Reverse().Take(count).Where(entry => entry.Type != BroadCastMsgType.System)];

    public void GetMsg(Action<bool>? onDone) => Client.DataPack.Request("Broadcast", "GetMsg", null, reply =>
    {
        MsgList.Clear();
        foreach (var entry in reply[0].AsArray()) new BroadCastMsg(entry.AsObject()).InsertInto(MsgList);
    }, onDone, showWaiting: false);

    public void OnMsg(JArray push)
    {
        foreach (var entry in push.Select(json => new BroadCastMsg(json.AsObject())))
        {
            // Beyond the limit the oldest Player entries go. Scheduled ones are spared, since
            // Update needs them for the repeats, so the list can stay longer than MSG_LIMIT.
            entry.InsertInto(MsgList);
            while (MsgList.Count > MSG_LIMIT && First(static old => old.Type != BroadCastMsgType.System) is { } oldest) MsgList.Remove(oldest);
            entry.Broadcast();
        }
    }

    public void RepealMsg(JArray push)
    {
        if (MsgList.FirstOrDefault(entry => entry.ID == push[0].AsInt()) is { } repealed) MsgList.Remove(repealed);
    }

    private void Update()
    {
        while (First(static entry => entry.IsOutTime) is { } expired) MsgList.Remove(expired);
        if (First(static entry => entry.CanBroadCast) is null) return;
        // ToList takes a snapshot, because the loop inserts into MsgList while it runs.
        foreach (var due in MsgList.Where(entry => entry.CanBroadCast).ToList())
        {
            new BroadCastMsg(due.Msg).InsertInto(MsgList);
            // Sends the scheduled entry, not its copy, so that its LastTime moves on; otherwise it
            // would be due again a second later.
            due.Broadcast();
        }
    }

    /// <summary>Makes no garbage, since it is asked every second.</summary>
    private BroadCastMsg? First(Predicate<BroadCastMsg> holds)
    {
        foreach (var entry in MsgList)
            if (holds(entry)) return entry;
        return null;
    }
}
