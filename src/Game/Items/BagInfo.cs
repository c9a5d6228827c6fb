namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>One of the player's bags: a row of the bag table. It takes the items of one class.</summary>
public class BagData(DbReader row)
{
    public int BagID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = row.OptValue("Name", "");
    public ItemClass ItemClass { get; } = (ItemClass)(int)row.GetValue("ItemClass");
    public int BaseRoom { get; } = (int)row.GetValue("BaseRoom");

    /// <summary>How far the server lets it grow.</summary>
    public int MaxRoom { get; } = (int)row.GetValue("MaxRoom");

    /// <summary>A room costs B gems, and A more for every twenty bought before.</summary>
    public int Value_A { get; } = (int)row.GetValue("Value_A");
    public int Value_B { get; } = (int)row.GetValue("Value_B");

    /// <summary>How it stands, once a player is there.</summary>
    public BagInfo? NowInfo => Client.Bag.GetBagInfoByID(BagID);
}

/// <summary>How full a bag is.</summary>
public class BagInfo(int ExtendRoom, int UseRoom, BagData data)
{
    private const float RoomsPerStep = 20;

    public BagData Data { get; } = data;

    /// <summary>Rooms that were bought.</summary>
    public int ExtendRoom { get; private set; } = ExtendRoom;
    public int UsedRoom { get; internal set; } = UseRoom;
    public int AllRoom => Data.BaseRoom + ExtendRoom;
    public int RemainRoom => Math.Max(0, AllRoom - UsedRoom);

    /// <summary>Takes rooms or, with a negative number, frees them. What heroes take off or leave behind may fill a bag beyond its rooms.</summary>
    public void UseRoom(int i) => UsedRoom = Math.Max(0, UsedRoom + i);

    public void SetInfo(JObject json)
    {
        ExtendRoom = json["ExtendRoom"].OptInt();
        UsedRoom = json["UseRoom"].OptInt();
    }

    /// <param name="js">[bag, rooms bought, rooms used]</param>
    public void SetInfo(JArray js)
    {
        if (js[0].AsInt() == Data.BagID)
        {
            ExtendRoom = js[1].AsInt();
            UsedRoom = js[2].AsInt();
        }
    }

    /// <summary>What so many more rooms cost. Only gems buy them.</summary>
    public long GetExtendCost(int room, ItemType costType)
    {
        if (costType != ItemType.Gem) return 0;
        long sum = 0;
        // The server counts in the same steps of the same precision; anything else would be off by one at times.
        for (int i = 0; i < room; i++) sum += (int)((ExtendRoom + i) / RoomsPerStep * Data.Value_A + Data.Value_B);
        return sum;
    }

    public void Extend(int room, Action<bool>? onDone) =>
        Client.Bag.Extend([new BagRoom(Data.BagID, room)], Client.Me.Gem.Data!.ID, onDone, []);
}

/// <summary>Rooms that are needed in one bag.</summary>
public class BagRoom(int id, int room)
{
    public int ID { get; } = id;
    public int Room { get; set; } = room;
    public BagData? Data { get; } = Client.Bag.GetBagDataByID(id);
}
