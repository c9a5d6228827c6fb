namespace GameClient;

using NorPlugin.Data.Json;

public enum TrumpetMsgType { Gold_Trumepet, Silvery_Trumepet }

/// <summary>One repeat of a trumpet's message.</summary>
public class TrumpetMsg(JObject message, int index)
{
    private const int Slot = 10;

    public string PlayerName { get; } = message["PlayerName"].OptString();
    public TrumpetMsgType Type { get; } = (TrumpetMsgType)message["Type"].AsInt();
    public string Msg { get; } = message["Msg"].AsString();
    public PlayerInfo Player { get; } = PlayerInfo.Read<PlayerInfo>(message["Player"]);
    public long StartPlayTimeStamp { get; } = message["StartTime"].AsLong() + (long)index * (message["Interval"].OptInt() + Slot);
    public long PlayEndTimeStamp => StartPlayTimeStamp + Slot;

    /// <summary>Another sender waits right behind it, so it is cut short.</summary>
    public bool IsTake { get; private set; }

    /// <summary>Senders whose times overlap take turns, so that nobody waits behind a hundred repeats.</summary>
    public void InsertInto(LinkedList<TrumpetMsg> queue)
    {
        for (var node = queue.First; node is not null; node = node.Next)
        {
            var other = node.Value;
            if (StartPlayTimeStamp >= other.PlayEndTimeStamp || other.IsTake || other.Player.PlayerID == Player.PlayerID) continue;
            other.IsTake = true;
            queue.AddAfter(node, this);
            return;
        }
        queue.AddLast(this);
    }
}
