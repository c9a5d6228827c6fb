namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>The last lines of a channel, oldest first. A line that is sent isn't added: it comes back as a push, like any other.</summary>
public abstract class ChatChannel
{
    public const int MSG_LIMIT = 30;

    public LinkedList<ChatMsg> MsgList { get; } = [];

    /// <summary>Newest first.</summary>
    public List<ChatMsg> GetLatestMsg(int count) => [.. MsgList.Reverse().Take(count)];

    /// <summary>The server takes a player's lines back.</summary>
    /// <param name="news">The channel's event, by which its views follow.</param>
    protected void OnDeleteByID(string playerID, EventEnum news)
    {
        foreach (var line in MsgList.Where(line => line.Player.PlayerID == playerID).ToList())
        {
            MsgList.Remove(line);
            line.Delete();
        }
        Client.EventMgr.SendEvent(news);
    }

    protected void Add(ChatMsg line)
    {
        line.InsertInto(MsgList);
        Trim(MSG_LIMIT);
    }

    protected void Trim(int limit)
    {
        while (MsgList.Count > limit)
        {
            MsgList.First!.Value.Delete();
            MsgList.RemoveFirst();
        }
    }

    protected void Replace(IEnumerable<ChatMsg> lines)
    {
        MsgList.Clear();
        foreach (var line in lines) line.InsertInto(MsgList);
    }

    protected static IEnumerable<ChatMsg> History(JToken lines) => lines.AsArray()
        .Where(line => line["Player"] is JObject).Select(line => new ChatMsg(PlayerInfo.Read<PlayerInfo>(line["Player"]), line.AsObject()));
}

internal static class Timeline
{
    /// <summary>Keeps a list in the order of time, and what has the same time in the order of arrival.</summary>
    public static void InsertByTime<T>(this LinkedList<T> list, T entry, Func<T, long> timeOf)
    {
        var earlier = list.Last;
        while (earlier is not null && timeOf(earlier.Value) > timeOf(entry)) earlier = earlier.Previous;
        if (earlier is null) list.AddFirst(entry);
        else list.AddAfter(earlier, entry);
    }
}
