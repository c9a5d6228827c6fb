namespace GameUI;

using Engine;
using GameClient;

/// <summary>What players type about their guild.</summary>
internal static class GuildTexts
{
    /// <summary>The cleaned name, or none when it won't do; the player is told why.</summary>
    public static string? ReadName(InputField field) => ReadLine(field, "名字", ifEmpty: $"请输入{Client.Guild.Word}名称");

    public static string? ReadLine(InputField field, string subject, string ifEmpty)
    {
        field.Value = UIInputRegex.IgnoreSpecialCharacters(field.Value);
        if (field.Value != "") return Read(field, subject);
        TextTip.Show(ifEmpty);
        return null;
    }

    /// <summary>A text with a forbidden word is refused, never sent masked.</summary>
    public static string? Read(InputField field, string subject)
    {
        field.Value = field.Value.Replace(" ", "");
        bool isFilter = false;
        Client.Words.Filter(field.Value, ref isFilter);
        if (isFilter) TextTip.Show($"您输入的{subject}中包含敏感字符，请检查");
        return isFilter ? null : field.Value;
    }
}
