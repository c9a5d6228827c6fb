namespace NorPlugin.Security;

using System.Text;

/// <summary>
/// Replaces listed words by one star each. The shortest listed word wins, and after a partial match that failed only
/// the failing character is tried as a new start.
/// </summary>
public static class DFAUtil
{
    private const char replaySymbol = '*';

    private sealed class Node
    {
        public readonly Dictionary<char, Node> nodes = [];
        public bool endsWord;
    }

    private static Node? rootNode;

    /// <summary>Adds the words of a text that separates them by commas or line breaks.</summary>
    public static void Init(string text)
    {
        rootNode ??= new Node();
        foreach (var entry in text.Split([',', '\n'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries))
        {
            var node = rootNode;
            foreach (var c in entry.ToLower()) node = node.nodes.Opt(c);
            node.endsWord = true;
        }
    }

    public static string FilterWords(string input, ref bool isLimit)
    {
        isLimit = false;
        if (rootNode is null) return input;
        var output = new StringBuilder(input.Length);
        var node = rootNode;
        var matched = 0;
        foreach (var c in input)
        {
            output.Append(c);
            var lower = char.IsUpper(c) ? char.ToLower(c) : c;
            if (!node.nodes.TryGetValue(lower, out var next))
            {
                matched = 0;
                if (!rootNode.nodes.TryGetValue(lower, out next))
                {
                    node = rootNode;
                    continue;
                }
            }
            matched++;
            node = next;
            if (!node.endsWord) continue;
            output.Length -= matched;
            output.Append(replaySymbol);
            matched = 0;
            node = rootNode;
            isLimit = true;
        }
        return output.ToString();
    }
}
