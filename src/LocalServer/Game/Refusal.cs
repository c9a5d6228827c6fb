namespace LocalServer.Game;

using System.Text.Json.Nodes;

/// <summary>How the client shows a refusal.</summary>
internal enum Reaction { Tip = 1, Notify = 2, Retry = 3, Logout = 4 }

/// <summary>Thrown by a route that doesn't do what it was asked. Whatever it had changed by then is undone.</summary>
internal sealed class Refusal(string info, Reaction reaction = Reaction.Tip, int code = 2000) : Exception(info)
{
    /// <summary>For what the client's screens never send.</summary>
    public static Refusal BadRequest => new("请求参数错误！");

    public int Code => code;
    public Reaction Reaction => reaction;

    /// <summary>What the client reads although the request failed.</summary>
    public JsonArray? Values { get; init; }

    /// <summary>The answer on the wire.</summary>
    public JsonArray ToResult() => Values is null
        ? [code, new JsonArray((int)reaction, Message, Message)]
        : [code, (int)reaction, Message, Message, Values.DeepClone()];
}
