/*
 * Builds the lists of head icons, frames and titles from the item catalogue and joins them with
 * the read marks kept in cache files. The first request for a list fills its dictionary, and later
 * ones reuse the same entries until ResetData clears them. The indexer, the Save methods and the
 * methods that mark a decoration unread work on those dictionaries only, so the matching list has
 * to be requested first.
 */
namespace GameClient;

using NorPlugin.Data.Json;

/// <summary>What the player can wear on his head, listed once for each login, and what of it he has looked at.</summary>
public partial class ModPlayer
{
    private const string IconFile = "Readable/HeadIcon", FrameFile = "Readable/HeadFrame", TitleFile = "Readable/HeadTitle";

    private readonly Dictionary<int, PlayerHeadIconInfo> IconDic = [];
    private readonly Dictionary<int, PlayerHeadFrameInfo> FrameDic = [];
    private readonly Dictionary<int, PlayerHeadTitleInfo> TitleDic = [];

    public PlayerHeadIconInfo? this[int iconID] => IconDic.GetValueOrDefault(iconID);

    public List<PlayerHeadIconInfo> GetHeadIconList() => List(IconDic, IconFile, icon => icon.ID,
        () => Items(ItemType.PlayerHeadIcon, ItemType.SpecialHeadIcon).Select(item => new PlayerHeadIconInfo(item)));

    /// <summary>
    /// The default frame isn't among the items queried by type, so it is put in front; should its
    /// number turn up again, this first entry stays.
    /// </summary>
    public List<PlayerHeadFrameInfo> GetHeadFrameList() => List(FrameDic, FrameFile, frame => frame.ID,
        () => Items(ItemType.PlayerHeadFrame).Select(item => new PlayerHeadFrameInfo(item)).Prepend(new PlayerHeadFrameInfo(DefaultFrame)));

    public List<PlayerHeadTitleInfo> GetHeadTitleList() => List(TitleDic, TitleFile, title => title.ID,
        () => Items(ItemType.PlayerHeadTitleRob, ItemType.PlayerHeadTitle).Select(item => new PlayerHeadTitleInfo(item)));

    private static IEnumerable<ItemData> Items(params ItemType[] types) => types.SelectMany(Client.Item.GetItems).Where(item => item.Icon.Content.IsValid);

    /// <summary>
    /// An empty dictionary means not yet built. The returned list is new on each call, but its
    /// entries are shared, so a change to Readed shows everywhere.
    /// </summary>
    private static List<T> List<T>(Dictionary<int, T> known, string file, Func<T, int> id, Func<IEnumerable<T>> make) where T : Decoration
    {
        if (known.Count == 0)
        {
            var marks = ReadMarks(file);
            foreach (var entry in make())
            {
                entry.NotifyEnabled = true;
                // The catalogue may have grown since, so it is the number that counts and not the place.
                entry.Remember(marks.GetValueOrDefault(id(entry), true));
                known.TryAdd(id(entry), entry);
            }
            // Written back at once, so the file now holds a mark for each listed entry and drops
            // numbers no longer listed.
            SaveMarks(file, known);
        }
        return [.. known.Values];
    }

    private static Dictionary<int, bool> ReadMarks(string file)
    {
        var marks = new Dictionary<int, bool>();
        string? text = null;
        CacheFile.Read(file, ref text);
        // If a number occurs twice, the later mark wins.
        foreach (var entry in JArray.OptParse(text))
            if (entry.GetObject() is { } mark) marks[mark["ID"].OptInt()] = mark["IsRead"].OptBool();
        return marks;
    }

    private static void SaveMarks<T>(string file, Dictionary<int, T> entries) where T : Decoration =>
        CacheFile.Save(file, JArray.From(entries, entry => new JObject { ["ID"] = entry.Key, ["IsRead"] = entry.Value.Readed }).ToString());

    /// <summary>
    /// Replaces the whole file with what the dictionary holds; before the list is built that would
    /// be an empty array, and the stored marks would be lost.
    /// </summary>
    public void SaveIconIndex() => SaveMarks(IconFile, IconDic);
    public void SaveFrameIndex() => SaveMarks(FrameFile, FrameDic);
    public void SaveTitleIndex() => SaveMarks(TitleFile, TitleDic);

    // The player has won a decoration, or lost it: his dialog tells of it.

    public void GetHeadIcon(int headIcon)
    {
        // Only an icon whose HadState is false becomes unread again; frames and titles have no
        // such condition. The change stays in memory until SaveIconIndex.
        if (IconDic.GetValueOrDefault(headIcon) is { HadState: false } icon) icon.Readed = false;
    }

    public void GetHeadFrame(int headIcon)
    {
        if (FrameDic.GetValueOrDefault(headIcon) is { } frame) frame.Readed = false;
    }

    public void GetHeadTitle(int headIcon)
    {
        if (TitleDic.GetValueOrDefault(headIcon) is { } title) title.Readed = false;
    }
}
