namespace GameClient;

using GameUI;
using NorPlugin.Data.Json;

public enum ChatHrefType { None = -1, EquipInfo, Emoji, HeroInfo, Trumpet }

/// <summary>A link in a line: its payload as it travels, and what that means here. The meaning is null for what this client doesn't know.</summary>
public record ChatHrefInfo(ChatHrefType Type, JArray Info, object? oInfo = null)
{
    public static ChatHrefInfo Read(JArray link)
    {
        var type = (ChatHrefType)link[0].OptInt(-1);
        var info = link[1].AsArray();
        return new ChatHrefInfo(Enum.IsDefined(type) ? type : ChatHrefType.None, info, Decode(type, info));
    }

    /// <summary>What a tap on it does: a piece of equipment tells of itself.</summary>
    public void Invoke()
    {
        if (Type == ChatHrefType.EquipInfo) EquipInfoTipDialog.Show(new EquipInfo(Info), null);
    }

    public JArray ToArray() => [(int)Type, Info];

    private static object? Decode(ChatHrefType type, JArray info)
    {
        try
        {
            return type switch
            {
                ChatHrefType.EquipInfo when Client.Equip.Item(info[0].OptInt()) is not null => new EquipInfo(info),
                ChatHrefType.Emoji when Client.Emoji[EmojiData.CodeOf(info[0].OptInt())] is { } emoji => new EmojiInfo(emoji),
                ChatHrefType.HeroInfo when Client.Hero.Item(info[0].OptInt()) is not null => new HeroInfo(info),
                _ => null,
            };
        }
        catch (Exception)
        {
            // Another player's client wrote the payload. Whatever is wrong with it, the line still has its text.
            return null;
        }
    }
}
