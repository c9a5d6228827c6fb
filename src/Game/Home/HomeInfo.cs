/*
 * Holds the state of one mansion and passes the server's JSON on to its four buildings. The
 * constructor creates the buildings and then fills them through InitInfo, which later refreshes
 * call again on the same objects. Cleanliness is stored as a value with its time and worked out on
 * reading, and the buildings come back here for it and for IsMy, which decides between the owner's
 * rules and a visitor's.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>A mansion: the player's own, or a friend's for the length of a visit.</summary>
public class HomeInfo
{
    private int cleanValue;
    private long lastUpdateTime;

    public string playerID { get; }
    public string Name { get; private set; }
    public FamilyInfo Family { get; }
    public AdmireStarInfo AdmireStar { get; }
    public PracticePondInfo PracticePond { get; }
    public FateTreeInfo FateTreeInfo { get; }

    public bool IsMy => playerID == Client.Me.PlayerID;
    public bool IsTooDirty => Client.Home.Buildings.Values.Any(building => CleanValue < building.NeedClean);
    public int RenameGemCost => Client.System.GetMiscValue<int>("Home.ChangeNameCost");
    public bool CanRename => Client.Me.Gem.Amount >= RenameGemCost;

    /// <summary>Falls step by step from the last sweep on.</summary>
    public int CleanValue
    {
        get
        {
            long step = Client.System.GetMiscValue<long>("Home.CleanessUpateTime");
            // Whole steps count. If 100 falls by 2 every 3600 seconds, 9000 seconds make 2 steps
            // and leave 96. A step of 0 or less would break the division and is taken as no fall.
            long steps = step > 0 ? (Client.System.NowTimeStamp - lastUpdateTime) / step : 0;
            return (int)Math.Max(0, cleanValue - steps * Client.System.GetMiscValue<int>("Home.CleanessReduceValue"));
        }
    }

    public HomeInfo(JObject json, string playerID)
    {
        // Has to be set before InitInfo runs, because the pond asks IsMy while it seats its
        // heroes.
        this.playerID = playerID;
        Name = json["Name"].OptString();
        Family = new(this);
        AdmireStar = new(this);
        PracticePond = new(this);
        FateTreeInfo = new(this);
        InitInfo(json);
    }

    /// <summary>Buildings and their slots stay the same objects.</summary>
    public void InitInfo(JObject json)
    {
        SyncClean(json["CleanValue"].OptInt(100), json["LastUpdateTime"].OptLong());
        Family.InitInfo(json["Family"].OptObject());
        AdmireStar.InitInfo(json["AdmireStar"].OptObject());
        PracticePond.InitInfo(json["PracticePond"].OptObject());
        FateTreeInfo.InitInfo(json["FateTree"].OptObject());
    }

    /// <summary>Reads the own mansion anew, without a mask.</summary>
    public void GetMyHomeInfo(Action<bool>? onDone) =>
        Client.DataPack.Request("Home", "GetMyHomeInfo", [], reply => InitInfo(reply[0].AsObject()), onDone, showWaiting: false);

    /// <summary>
    /// The value holds for exactly this time, so the two are replaced together. A new value with an
    /// old time would lose steps it has already paid for.
    /// </summary>
    public void SyncClean(int value, long time)
    {
        cleanValue = value;
        lastUpdateTime = time;
    }

    /// <summary>
    /// The numbers match the building IDs that the subclasses give to their base; a row with
    /// another ID leads to the main house.
    /// </summary>
    public BaseBuildingInfo SwitchInfo(HomeBuildingData row) => row.ID switch { 2 => AdmireStar, 3 => PracticePond, 4 => FateTreeInfo, _ => Family };

    public void ChangeName(string name, Action<bool>? onDone)
    {
        // Too little gold is answered with false at once, and nothing is sent.
        if (!CanRename)
        {
            onDone?.Invoke(false);
            return;
        }
        Client.DataPack.Request("Home", "ChangeName", [name], reply =>
        {
            Client.Bag.ApplyItemAmount(reply[0].GetArray());
            Name = name;
        }, onDone);
    }

    /// <summary>Takes in what the player gets for helping here, and writes his deed into the log.</summary>
    internal List<ItemAmount> TakeThanks(HomeLogType deed, long time, JToken lines, JToken amounts)
    {
        Client.Bag.ApplyItemAmount(amounts.GetArray());
        Family.HomeLogs.Add(new HomeLog(Client.Me.PlayerID, deed, time));
        // The amounts above go to the bag, while these lines are returned for the caller to show.
        return lines.OptArray().ToList(line => new ItemAmount(line.AsArray()));
    }
}
