/*
 * Holds one chat line, writes it as JSON for sending, finds its place in a list by time and tells
 * listeners when it is deleted.
 */
namespace GameClient;

using NorPlugin.Data.Json;

public enum ChatMsgType { Normal, GuildInvite, System }

public class ChatMsg
{
    public ChatMsgType Type { get; set; }
    public PlayerInfo Player { get; set; } = new();
    public string Msg { get; set; } = "";
    public long Time { get; set; }

    /// <summary>It has left its channel; views drop it.</summary>
    public event Action? OnDelete;

    public JObject ToJsonObject() => new() { ["Msg"] = Msg, ["AttachInfo"] = new JObject { ["Type"] = (int)Type } };
    public void Delete() => OnDelete?.Invoke();

    /// <summary>Behind all lines that are no younger.</summary>
    public void InsertInto(LinkedList<ChatMsg> lines)
    {
        // Searches from the newest: among 10, 20, 20 a new 20 goes last, a 15 behind the 10 and a
        // 5 first.
        var earlier = lines.Last;
        while (earlier is not null && earlier.Value.Time > Time) earlier = earlier.Previous;
        if (earlier is null) lines.AddFirst(this);
        else lines.AddAfter(earlier, this);
    }
}
