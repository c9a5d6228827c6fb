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

    /// <summary>
    /// So does every name that he gives. His client shows it as he typed it, so a forbidden word is refused and not masked. Who is muted may
    /// only name what has no name yet.
    /// </summary>
    public void CheckNaming(string name, bool isFirst)
    {
        Check.That(isFirst || !World.IsMuted(Id), "您已被禁言！");
        Check.That(!World.ForbiddenWords.Any(word => name.Contains(word, StringComparison.OrdinalIgnoreCase)), "名称中包含敏感字符，请检查！");
    }
}

/// <summary>What this player has said is to be taken back.</summary>
internal sealed record Muted(string Player);
