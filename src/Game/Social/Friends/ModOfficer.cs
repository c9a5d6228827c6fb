/*
 * Reads the tables of officers and stamps, then picks the player's own from them. InitData must
 * run before InitInfo, which looks up the level and stamp ID in the filled dictionaries. ResetInfo
 * forgets the player's choice, and ResetData empties the tables. An expired stamp isn't cleared;
 * GetNowStamp compares the time at each call.
 */
namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>The ranks of office that honour leads to, and the stamps that go with them for a time.</summary>
public class ModOfficer : ClientModule
{
    private OfficerData? nowOfficer;
    private StampData? nowStamp;
    /// <summary>
    /// The stamp counts while the current time is below this plus its days in seconds. With Time 7
    /// it ends exactly seven times OneDayTimeSeconds later.
    /// </summary>
    private long stampActivateTime;

    public Dictionary<int, OfficerData> GetOfficers { get; } = [];
    public Dictionary<int, StampData> Stamps { get; } = [];

    public override void InitData(DbAccess db)
    {
        var row = db.ReadFullTable("Officer");
        while (row.Read())
        {
            var officer = new OfficerData(row);
            // Add throws on a second row with the same level, so the dictionaries must be empty
            // before they are read again.
            GetOfficers.Add(officer.Level, officer);
        }
        row = db.ReadFullTable("Stamp");
        while (row.Read())
        {
            var stamp = new StampData(row);
            Stamps.Add(stamp.ID, stamp);
        }
    }

    public override void InitInfo(JObject json)
    {
        var officer = json["Officer"].OptObject();
        nowOfficer = GetOfficers.GetValueOrDefault(officer["OfficerLevel"].OptInt());
        // Without a stamp ID the lookup uses -1, and an ID missing from the table gives null.
        nowStamp = Stamps.GetValueOrDefault(officer["NowStampID"].OptInt(-1));
        stampActivateTime = officer["StampActivateTime"].OptLong();
    }

    public override void ResetInfo() => (nowOfficer, nowStamp, stampActivateTime) = (null, null, 0);

    public override void ResetData()
    {
        GetOfficers.Clear();
        Stamps.Clear();
    }

    /// <summary>The player's rank, if he has one.</summary>
    public OfficerData? GetNowOfficer() => nowOfficer;

    /// <summary>The stamp that he holds, until its time is over.</summary>
    public StampData? GetNowStamp() =>
        nowStamp is { } stamp && Client.System.NowTimeStamp < stampActivateTime + (long)stamp.Time * ModSystem.OneDayTimeSeconds ? stamp : null;
}

public class OfficerData(DbReader row)
{
    public int Level { get; } = (int)row.GetValue("Level");
    public string Name { get; } = row.OptValue("Name", "");
    public int Honour { get; } = (int)row.GetValue("Honour");
    public string Color { get; } = row.OptValue("Color", "");
    public string ColoredName => $"<color={Color}>{Name}</color>";
    public List<BuffInfo> Buffs { get; } = BuffInfo.ReadList(row.OptValue("Buff", ""));
}

public class StampData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");

    /// <summary>In days.</summary>
    public int Time { get; } = (int)row.GetValue("Time");
    /// <summary>
    /// Takes the first buff of the text and ignores further ones; null when there is none.
    /// </summary>
    public BuffInfo? Buff { get; } = BuffInfo.ReadList(row.OptValue("Buff", "")).FirstOrDefault();
}
