namespace GameClient;

using Engine;
using NorPlugin.Data.Json;
using NorPlugin.Data.SQLite;

/// <summary>Knows which code means which emoji, and which packs the player owns.</summary>
public class ModEmoji : ClientModule
{
    private const int FreePack = 1;

    private readonly Dictionary<string, EmojiData> emojiDic = [];
    private HashSet<int> canUsePackID = [FreePack];

    public List<EmojiData> AllHaveEmojis => [.. emojiDic.Values.Where(emoji => canUsePackID.Contains(emoji.PackID))];

    /// <summary>Whether he owns it or not: a link shows to everybody.</summary>
    public EmojiData? this[string code] => emojiDic.GetValueOrDefault(code);

    public EmojiData? MatchEmoji(string code) => this[code] is { } emoji && canUsePackID.Contains(emoji.PackID) ? emoji : null;

    public override void InitData(DbAccess db)
    {
        foreach (var emoji in db.Rows("Emoji", row => new EmojiData(row))) emojiDic.TryAdd(emoji.MatchValue, emoji);
    }

    public override void InitInfo(JObject json) =>
        canUsePackID = [FreePack, .. json["EmojiPack"].OptObject()["Packs"].OptArray().Select(pack => pack.AsInt())];

    public override void ResetData() => emojiDic.Clear();
}

public class EmojiData(DbReader row)
{
    private readonly string atlasName = (string)row.GetValue("Atlas_Name");

    public int ID { get; } = (int)row.GetValue("ID");
    public int PackID { get; } = (int)row.GetValue("PackID");
    public int Frame { get; } = row.OptValue("Frame", 1);
    public int FPS { get; } = row.OptValue("FPS", 1);

    /// <summary>How it is written in a text.</summary>
    public string MatchValue => CodeOf(ID);

    public static string CodeOf(int id) => $"\\{id}";

    /// <summary>Frame 0 is the still picture.</summary>
    public Sprite? Sprite(int frame = 0) => Sprites.Find(frame == 0 ? $"{atlasName}/emoji-{ID}" : $"{atlasName}/emoji-{ID}-{frame}");
}

public record EmojiInfo(EmojiData Data);
