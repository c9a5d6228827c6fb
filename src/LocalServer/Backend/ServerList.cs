namespace LocalServer.Backend;

using System.Text.Json.Nodes;

/// <summary>The game servers on offer. All of them live in this process; one is always under repair.</summary>
internal static class ServerList
{
    private enum State { New = 1, Smooth = 2, Full = 3, Repairing = 4 }

    private static readonly (int Id, string Name, string Tag, State State)[] all =
    [
        (1, "青云直上", "江湖旧梦", State.Full),
        (2, "明月天涯", "江湖旧梦", State.Repairing),
        (3, "听雨楼台", "", State.Smooth),
        (4, "初入江湖", "", State.New),
    ];

    /// <summary>The client picks the last one for them.</summary>
    public static int ForNewcomers => all[^1].Id;

    public static bool IsOpen(int id) => all.Any(s => s.Id == id && s.State != State.Repairing);

    /// <param name="peek">The "Player" object of this account on a server, none without a character there.</param>
    public static JsonArray ToJson(int port, Func<int, JsonObject?> peek)
    {
        JsonArray list = [];
        foreach (var (id, name, tag, state) in all)
        {
            JsonObject server = new()
            {
                ["id"] = id.ToString(),
                ["uuid"] = id.ToString(),
                ["name"] = name,
                ["ip"] = "127.0.0.1",
                ["port"] = port.ToString(),
                ["tag"] = tag,
                ["status"] = (int)state,
            };
            if (peek(id) is { } me)
                server["MeInfo"] = new JsonObject
                {
                    ["AvatarID"] = me.Int("AvatarID"),
                    ["Level"] = me.Int("Level", 1),
                    ["VipLevel"] = me.Int("VipLevel"),
                };
            list.Add(server);
        }
        return list;
    }
}
