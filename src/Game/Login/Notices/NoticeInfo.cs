namespace GameClient;

using NorPlugin.Data.Json;
using NorPlugin.UI;

public enum NoticeType { Text, Pic }

/// <summary>A notice of the makers, read before the game begins.</summary>
public class NoticeInfo : IToJson
{
    internal const string Folder = "Notice/";

    /// <summary>Raises when something is missing or of the wrong kind.</summary>
    public NoticeInfo(JObject json)
    {
        ID = json["id"].AsInt();
        Type = json["type"].OptEnum(NoticeType.Text);
        Version = json["version"].AsInt();
        Title = json["title"].AsString();
        Content = json["content"].AsString();
        Index = json["sort"].AsInt();
        URL = json["url"].GetString() ?? "";
        Pic = new DownloadTexture(CacheFile.RootDir + Folder, Content);
    }

    public int ID { get; }
    public NoticeType Type { get; }
    public int Version { get; }
    public string Title { get; }

    /// <summary>The text, or the address of the picture.</summary>
    public string Content { get; }

    /// <summary>Smaller ones come first.</summary>
    public int Index { get; }

    /// <summary>Opened by a tap on the picture; empty for none.</summary>
    public string URL { get; }
    public DownloadTexture Pic { get; }

    /// <summary>Fetches the picture.</summary>
    /// <param name="isLast">Only the last one of a list reports, also when it failed.</param>
    public void LoadPic(bool isLast, Action? onDone) => Pic.LoadAsync(() =>
    {
        if (isLast) onDone?.Invoke();
    });

    public JObject ToJson() => new()
    {
        ["id"] = ID,
        ["type"] = (int)Type,
        ["version"] = Version,
        ["title"] = Title,
        ["content"] = Content,
        ["sort"] = Index,
        ["url"] = URL,
    };
}
