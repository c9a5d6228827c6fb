namespace GameUI;

using Engine;
using GameClient;

/// <summary>What is written about a piece in the same way on several screens.</summary>
internal static class EquipTexts
{
    public static string Title(this EquipInfo info) => $"【{info.EquipName}】";
    public static string Score(this EquipInfo info, string color) => $"评分：{color}{info.GearScore}{UIData.StrColorEnd}";
    public static string Level(this EquipInfo info) => $"等级：{UIData.StrColorDarkGreen}{info.HeroLevel}{UIData.StrColorEnd}";
    public static string Kind(this EquipInfo info) => $"类型：{UIData.StrColorDarkGreen}{info.Data.Type?.Name}{UIData.StrColorEnd}";

    /// <summary>Skills, suits and gems. The first two have sections that only show when there is something.</summary>
    public static void Describe(this EquipInfo info, SceneObject[] skills, Text skillText, SceneObject[] suits, Text suitText, Text gemTitle, Text gemText)
    {
        foreach (var part in skills) part.Active = info.Skills.Count > 0;
        foreach (var part in suits) part.Active = info.Suit.Count > 0;
        skillText.Value = info.SkillDesc;
        suitText.Value = info.SuitDesc;
        gemTitle.Value = $"宝石镶嵌（{info.GemStoneNum}/{EquipInfo.Holes}）";
        gemText.Value = info.GetTotalGemStoneDesc() + "\n";
    }
}
