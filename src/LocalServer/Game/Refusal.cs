namespace LocalServer.Game;

/// <summary>How the client shows a refusal.</summary>
internal enum Reaction { Tip = 1, Notify = 2, Retry = 3, Logout = 4 }

/// <summary>Thrown by a route that doesn't do what it was asked. Whatever it had changed by then is undone.</summary>
internal sealed class Refusal(string info, Reaction reaction = Reaction.Tip, int code = 2000) : Exception(info)
{
    public int Code => code;
    public Reaction Reaction => reaction;
}
