namespace GameClient;

using System.Text;
using GameUI;
using NorPlugin.Data.Json;

/// <summary>The skill that crowns a hero's others: its grade rises once they have come far enough.</summary>
public class HeroSpecialSkillInfo : NotifyOwner
{
    public int Grade { get; internal set; }

    /// <summary>Null for the skill of another player's hero of whom no more is known.</summary>
    public HeroInfo? Hero { get; }

    public HeroSpecialSkillInfo(int grade, HeroInfo hero)
    {
        Grade = grade;
        Hero = hero;
    }

    public HeroSpecialSkillInfo(JObject json) => Grade = json["Grade"].OptInt();
    public HeroSpecialSkillInfo(JArray json) => Grade = json.Count > 0 ? json[0].OptInt() : 0;
    public JObject ToJson() => new() { ["Grade"] = Grade };

    /// <summary>The row of the grade; it also says what the next one takes.</summary>
    public HeroSpecialSkillData? Data => Client.Skill.GetSpecialSkillData(Grade);
    public HeroSpecialSkillData? NextData => Client.Skill.GetSpecialSkillData(Grade + 1);

    /// <summary>The first item of which there isn't enough.</summary>
    public ItemAmount? NeedItem => Data?.NeedItems.Find(need => (need.Data?.NowAmount ?? 0) < need.Amount);

    /// <summary>The other skills are ready; the items may still be missing.</summary>
    public bool CanUpgrade => NextData is not null && Hero is not null && Hero.Skills.TrueForAll(IsReady);

    private int? NeedLevel(SkillInfo skill) => Data?.NeedSkillLevel.TryGetValue(skill.Index, out var level) == true ? level : null;
    private bool IsReady(SkillInfo skill) => NeedLevel(skill) is not { } level || skill.BaseLevel >= level;

    public string UpgradeDesc
    {
        get
        {
            if (NextData is null) return "";
            var text = new StringBuilder("解锁条件：");
            foreach (var skill in Hero?.Skills ?? [])
            {
                if (NeedLevel(skill) is not { } level) continue;
                var line = $"{skill.Data!.Name} 等级{level}";
                text.Append('\n').Append(IsReady(skill) ? $"{UIData.StrColorDarkGreen}{line}（已达成）{UIData.StrColorEnd}" : line + "（未达成）");
            }
            return text.ToString();
        }
    }

    protected override NotifyMark CreateMark() => GameClient.NotifyMark.Under(Hero?.SpecialSkillNotifyMark);

    protected override void Watch(NotifyWatch watch)
    {
        watch.Events(EventEnum.Player_GoldChange, EventEnum.Item_AmountChange, EventEnum.Hero_UpgradeSkill, EventEnum.Hero_UnlockSkill);
        watch.Opening(Client.Skill.GetSpecialSkillFunc());
    }

    /// <summary>Its board opens long after the page of the other skills.</summary>
    public override void CheckNotify() => NotifyMark?.ChangeNotify(CanUpgrade
        && Client.Hero.GetSkillFunc() is { Unlocked: true } && Client.Skill.GetSpecialSkillFunc() is { Unlocked: true });
}
