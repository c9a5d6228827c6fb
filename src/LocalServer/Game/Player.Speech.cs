namespace LocalServer.Game;

internal sealed partial class Player
{
    /// <summary>Whatever he writes for others to read passes here: refused while he is muted, checked, and with forbidden words masked.</summary>
    public string Say(string text, int longest, bool mayBeEmpty = false, bool hasLines = false)
    {
        Check.That(!World.IsMuted(Id), "您已被禁言！");
        return World.ForbiddenWords.Aggregate(Check.Text(text, longest, mayBeEmpty, hasLines),
            (said, word) => said.Replace(word, new string('*', word.Length), StringComparison.OrdinalIgnoreCase));
    }
}

/// <summary>What this player has said is to be taken back.</summary>
internal sealed record Muted(string Player);
