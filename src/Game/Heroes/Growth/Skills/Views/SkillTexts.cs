namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>What several screens write of a skill in the same way.</summary>
internal static class SkillTexts
{
    public static string Green(object text) => $"{UIData.StrColorDarkGreen}{text}{UIData.StrColorEnd}";

    /// <summary>Red for a price that can't be paid.</summary>
    public static string Price(long amount, bool isShort) => (isShort ? UIData.StrColorRed : UIData.StrColorDarkGreen) + $"x{amount}" + UIData.StrColorEnd;

    // Levels and histories leave four decimals. What comes after them is only a trace of the arithmetic.
    public static string CDTime(SkillInfo info) => "冷却时间：" + Green(AttrText.Number(info.CDTime, "0.####") + "秒");

    public static string Kind(SkillData skill) => "技能类型：" + Green(skill.Initiative ? "主动" : "被动");

    public static Sprite? Frame(string name, SkillInfo info) => AtlasManager.GetSprite(name + (info.Rating - 1).ToString(CultureInfo.InvariantCulture));
}
