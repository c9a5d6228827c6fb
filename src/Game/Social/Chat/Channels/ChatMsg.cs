namespace GameClient;

using NorPlugin.Data.Json;

public enum ChatMsgType { Normal, GuildInvite, System }

/// <summary>One line of any channel.</summary>
public class ChatMsg
{
    public ChatMsg() { }

    /// <summary>As it is pushed: [sender or null for oneself, text, time, attachment].</summary>
    public ChatMsg(JArray line)
    {
        Player = line[0].IsNull ? Client.Me : PlayerInfo.Read<PlayerInfo>(line[0]);
        Msg = line[1].AsString();
        Time = line[2].GetLong() ?? Client.System.NowTimeStamp;
        Attach(line[3]);
    }

    /// <summary>As a history has it.</summary>
    public ChatMsg(PlayerInfo player, JObject line)
    {
        Player = player;
        Msg = line["Msg"].AsString();
        Time = line["Time"].AsLong();
        Attach(line["AttachInfo"]);
    }

    public ChatMsg(TrumpetMsg trumpet)
    {
        Player = trumpet.Player;
        Msg = trumpet.Msg;
        Time = trumpet.StartPlayTimeStamp;
        hrefList.Add(new ChatHrefInfo(ChatHrefType.Trumpet, [], trumpet));
    }

    public PlayerInfo Player { get; set; } = new();
    public long Time { get; set; }
    public ChatMsgType Type { get; set; }
    public string Msg { get; set; } = "";
    public List<ChatHrefInfo> hrefList { get; } = [];

    /// <summary>For whoever shows the line: it has left its channel.</summary>
    public Action? OnDelete { get; set; }

    /// <summary>What is drawn in place of the text: the piece, hero, emoji or trumpet of the first link.</summary>
    public object? Attachment => hrefList.FirstOrDefault()?.oInfo;

    /// <summary>A player's words for a label that reads tags, where they must never become one.</summary>
    public static string Plain(string words) => words.Replace('<', '＜');

    public static string OnOneLine(string words) => words.Replace("\n", "").Replace("\t", "").Replace("\r", "");

    public void Delete() => OnDelete?.Invoke();

    /// <summary>A new line of the same sender.</summary>
    public void Clear()
    {
        Type = ChatMsgType.Normal;
        Msg = "";
        hrefList.Clear();
        Time = 0;
        OnDelete = null;
    }

    public JObject ToJsonObject()
    {
        var attachment = new JObject { ["Type"] = (int)Type };
        if (hrefList.Count > 0) attachment["HrefInfo"] = JArray.From(hrefList, link => link.ToArray());
        return new JObject { ["Msg"] = Plain(Msg), ["AttachInfo"] = attachment };
    }

    /// <summary>Behind all lines that are no younger.</summary>
    public void InsertInto(LinkedList<ChatMsg> lines) => lines.InsertByTime(this, static line => line.Time);

    public void AddEquipInfo(EquipInfo piece) => Link(piece.ReadID, ChatHrefType.EquipInfo, piece.ToArray());
    public void AddEmojiInfo(EmojiData emoji) => Link(emoji.ID.ToString(), ChatHrefType.Emoji, [emoji.ID]);

    /// <summary>Unlike the others it leaves the links that are there.</summary>
    public void AddHeroInfo(HeroInfo hero)
    {
        Msg = hero.Data.Data.Name;
        hrefList.Add(new ChatHrefInfo(ChatHrefType.HeroInfo, hero.toArray()));
    }

    private void Link(string text, ChatHrefType type, JArray info)
    {
        Msg = text;
        hrefList.Clear();
        hrefList.Add(new ChatHrefInfo(type, info));
    }

    private void Attach(JToken attachment)
    {
        if (attachment is not JObject json) return;
        Type = (ChatMsgType)(json["Type"].GetInt() ?? 0);
        hrefList.AddRange(json["HrefInfo"].OptArray().Select(link => ChatHrefInfo.Read(link.AsArray())));
    }
}
