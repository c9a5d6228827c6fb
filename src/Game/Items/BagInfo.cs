namespace GameClient;

using NorPlugin.Data.SQLite;

/// <summary>One of the player's bags: a row of the bag table.</summary>
public class BagData(DbReader row)
{
    public int ID { get; } = (int)row.GetValue("ID");
    public string Name { get; } = row.OptValue("Name", "");
    public int BaseRoom { get; } = (int)row.GetValue("BaseRoom");

    /// <summary>How it stands, once a player is there.</summary>
    public BagInfo? NowInfo { get; set; }
}

public class BagInfo(BagData data, int extendRoom)
{
    public BagData Data { get; } = data;

    /// <summary>Rooms that were bought.</summary>
    public int ExtendRoom { get; } = extendRoom;
    public int AllRoom => Data.BaseRoom + ExtendRoom;
}
