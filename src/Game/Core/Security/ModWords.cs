/*
 * Loads three text resources and serves the word filter, nicknames and agreement pages from them.
 * InitDFA feeds the listed words to DFAUtil, whose word tree is static and so shared by all users
 * of it. InitRandomNickName must fill the two lists before a nickname is drawn.
 */
namespace GameClient;

using Engine;
using NorPlugin.Security;

/// <summary>The word filter for what players write, random nicknames and the pages of the user agreement.</summary>
public class ModWords : ClientModule
{
    private const string DFAFileName = "DFA", NickNameFileName = "NickName", UserProtocolFileName = "UserProtocol";

    // A list in which every name holds a listed word must not draw for ever.
    private const int MostDraws = 200;

    private readonly List<string> prefixList = [], lastList = [];

    private static string Text(string name) =>
        UResources.Load<TextAsset>(name)?.Text ?? throw new FileNotFoundException($"The text resource {name} is missing.");

    public void InitDFA() => DFAUtil.Init(Text(DFAFileName));

    public string Filter(string input, ref bool isFilter) => DFAUtil.FilterWords(input, ref isFilter);

    public void InitRandomNickName()
    {
        // Cells are read in threes: the first is a prefix, the third a suffix, the second is
        // skipped. "a,x,b\nc,y,d" gives prefixes a and c, suffixes b and d. A row of another
        // length would shift all later ones.
        var cells = Text(NickNameFileName).Split(',', '\n');
        for (int i = 0; i + 2 < cells.Length; i += 3)
        {
            if (cells[i].Trim() is { Length: > 0 } prefix) prefixList.Add(prefix);
            if (cells[i + 2].Trim() is { Length: > 0 } suffix) lastList.Add(suffix);
        }
    }

    public string GetNextNickName() => prefixList[Dice.Range(0, prefixList.Count)] + lastList[Dice.Range(0, lastList.Count)];

    /// <summary>
    /// Only the flag of Filter counts here, its starred text is dropped. After 200 rejected draws
    /// the last name is returned although it holds a listed word.
    /// </summary>
    public string GetFilteredNickName()
    {
        var name = "";
        for (int i = 0; i < MostDraws; i++)
        {
            var isFilter = false;
            name = GetNextNickName();
            Filter(name, ref isFilter);
            if (!isFilter) return name;
        }
        Log.Warning("No random nickname passes the word filter.");
        return name;
    }

    public string[] GetUserProtocal() => Text(UserProtocolFileName).Split('|');
}
