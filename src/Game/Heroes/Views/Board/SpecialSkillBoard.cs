namespace GameUI;

using Engine;
using GameClient;

/// <summary>A hero's special skill on a screen of its own, with how far each of his other skills has come towards its next grade.</summary>
public class SpecialSkillBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_SpecialSkill, "UI/Dialog/Character/SpecialSkillBoard", hasBorder: false);

    public SkillPage grades;
    public Image imgSpSkill, imgSpSkillFrame;
    public Text txtName;
    public SceneObject goLock, imgUpGradeRedPoint, goEffect;

    /// <summary>As many as any hero has skills.</summary>
    public UpGradeSkillItem[] SkillIcons;
    private HeroInfo? heroInfo;

    public static void Show(HeroInfo hero)
    {
        if (Client.Skill.GetSpecialSkillFunc().CheckUnlocked()) UI.Dialog.ShowWith<SpecialSkillBoard>(ThisInfo, board => board.heroInfo = hero);
    }

    public override void SetData()
    {
        heroInfo ??= CharacterBoard.ShowHeroInfo;
        goEffect.Active = false;
        RefreshData();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        RefreshData();
    }

    public void RefreshData()
    {
        if (heroInfo?.HeroSpecialSkill is not { Data: { } now } special) return;
        foreach (var (index, icon) in SkillIcons.Index())
        {
            icon.Host.Active = index < heroInfo.Skills.Count;
            if (heroInfo.Skills.ElementAtOrDefault(index) is not { } skill) continue;
            var isMet = IsAhead(skill, special);
            icon.SetData(skill);
            icon.SetButton(isMet ? "已达成" : skill.Unlocked ? "升阶" : "解锁", !isMet, isMet);
        }
        grades.SetData(heroInfo);
        goLock.Active = special.Grade < 1;
        imgSpSkillFrame.Host.Active = special.Grade > 0;
        if (special.Grade > 0)
        {
            imgSpSkill.Show(now.Icon);
            imgSpSkillFrame.Sprite = AtlasManager.GetSprite($"Frame_FG_Hero_{special.Grade - 1}");
        }
        imgUpGradeRedPoint.Active = special.CanUpgrade;
        txtName.Value = now.Name;
    }

    private static bool IsAhead(SkillInfo skill, HeroSpecialSkillInfo special) => skill.Unlocked && skill.Rating > special.Grade;

    public void BtnBreak()
    {
        if (heroInfo?.HeroSpecialSkill is not { } special) return;
        if (special.NextData is not null && heroInfo.Skills.Find(skill => !IsAhead(skill, special)) is { Data.Name: var name } behind)
        {
            name = UIData.StrColorGreen + name + UIData.StrColorEnd;
            TextTip.Show(behind.Unlocked ? $"请先提升技能 {name} 品阶" : $"请先解锁技能 {name}");
        }
        else if (special.NextData is null || SpecialSkillAdvance.CheckMaterials(special)) SpecialSkillAdvance.Begin(heroInfo, goEffect, RefreshData);
    }

    /// <summary>Skills are learnt and raised on their page.</summary>
    public void ShowSkills()
    {
        if (UI.Dialog.HasMenuType(UIType.Menu_Character, isCurrent: false)) UI.Dialog.CloseUI();
        else CharacterBoard.Show(heroInfo, 1, false);
    }

    public void BtnShowRule()
    {
        if (Client.Skill.GetSpecialSkillFunc() is { } func) CommonRuleDialog.Show(func);
    }
}

/// <summary>Lifts a special skill by a grade, or says why not.</summary>
internal static class SpecialSkillAdvance
{
    private const int EffectSeconds = 2;

    /// <summary>Whether the player has what the next grade takes. If not, he sees where it comes from; gold is a material like the others.</summary>
    public static bool CheckMaterials(HeroSpecialSkillInfo skill)
    {
        if (skill.NeedItem is not { Data: { } missing }) return true;
        TextTip.Show(missing.Name + "数量不足");
        ItemInfoTipDialog.Show(missing);
        return false;
    }

    /// <param name="effect">Shown for a while, during which nothing can be pressed.</param>
    /// <param name="onOver">Only while the effect's screen still exists.</param>
    public static void Begin(HeroInfo hero, SceneObject effect, Action onOver)
    {
        if (hero.HeroSpecialSkill is not { } skill) return;
        if (skill.NextData is null) TextTip.Show("已达到最高品质");
        else if (!skill.CanUpgrade) NoticeTip.Show(new(skill.UpgradeDesc, 1, "确定", null));
        else if (CheckMaterials(skill)) hero.UpgradeSpecialSkill(success =>
        {
            if (!success || !effect.Exists()) return;
            effect.Active = true;
            HelpShield.Show(EffectSeconds, () =>
            {
                if (!effect.Exists()) return;
                effect.Active = false;
                onOver();
            });
        });
    }
}
