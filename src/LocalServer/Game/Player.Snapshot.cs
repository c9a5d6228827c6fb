namespace LocalServer.Game;

using System.Text.Json.Nodes;

public sealed partial class Player
{
    /// <summary>What the client gets at login: the whole state but for what only the server may know.</summary>
    public JsonObject Snapshot()
    {
        if (State["Player"] is null)
            State["Player"] = new JsonObject { ["ID"] = Id, ["Nickname"] = "", ["Level"] = 1 };
        foreach (var needed in (string[])["Bag", "Immortal", "LimitTimeTask"])
            State.Object(needed);
        var copy = State.DeepClone().AsObject();
        copy.Remove("Private");
        return copy;
    }
}
