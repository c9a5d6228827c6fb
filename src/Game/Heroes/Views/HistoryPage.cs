/*
 * Shows the skills of the hero whom the character board looks at, his special skill and the count
 * of his open histories. OnEnabled picks up the hero and UpdateInfo draws him. BtnBreak asks for
 * an upgrade of the special skill, and its success leads through PlayEffect back to UpdateInfo.
 */
namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>The skills of the hero who is looked at, his special skill, and how many of his histories are open.</summary>
public class HistoryPage : Component
{
    private const float EffectSeconds = 2;

    public static HistoryPage? instance => Newest.Of<HistoryPage>();

    public Text txtHistoryUnlock;

    /// <summary>As many as any hero has skills.</summary>
    public SkillListItem[] skillItemList = [];
    public SkillPage specialSkill;
    public SceneObject goEffect;
    public CommonRedPoint redPointSpecialSkill;
    [State] private HeroInfo? heroInfo;

    protected override void OnEnabled()
    {
        heroInfo = CharacterBoard.ShowHeroInfo;
        goEffect.Active = false;
        UpdateInfo();
    }

    public void UpdateInfo()
    {
        if (heroInfo is null) return;
        for (var i = 0; i < skillItemList.Length; i++)
        {
            // Past the last skill this gives null, so surplus entries are hidden rather than
            // failing.
            var skill = heroInfo.Skills.ElementAtOrDefault(i);
            skillItemList[i].Host.Active = skill?.Data is not null;
            if (skill?.Data is not null) skillItemList[i].SetData(skill);
        }
        txtHistoryUnlock.Value = $"已解锁：{heroInfo.EquipedHistoryCount}/{heroInfo.Historys.Length}";
        specialSkill.SetData(heroInfo);
        redPointSpecialSkill.SetData(heroInfo.SpecialSkillNotifyMark);
    }

    public void BtnShowRule()
    {
        if (Client.Hero.GetSkillFunc() is { } func) CommonRuleDialog.Show(func);
    }

    /// <summary>Lifts the special skill by a grade.</summary>
    public void BtnBreak()
    {
        if (heroInfo?.HeroSpecialSkill is not { } skill) return;
        // The first obstacle that applies is the one told: highest grade, unmet condition, then
        // missing item. The upgrade is asked for only when none of them holds.
        if (skill.NextData is null) TextTip.Show("已达到最高品质");
        else if (!skill.CanUpgrade) NoticeTip.Show(new NoticeTipData(skill.UpgradeDesc, 1, "确定", null));
        else if (skill.NeedItem is { Data: { } missing })
        {
            TextTip.Show(missing.Name + "数量不足");
            ItemInfoTipDialog.Show(missing);
        }
        else
            heroInfo.UpgradeSpecialSkill(success =>
            {
                // The answer may come after the page was hidden, so the effect starts only while
                // it is still active.
                if (success && Host.ActiveInTree) this.StartRoutine(PlayEffect());
            });
    }

    private IEnumerator PlayEffect()
    {
        HelpShield.Show();
        goEffect.Active = true;
        yield return Wait.Seconds(EffectSeconds);
        HelpShield.Close();
        goEffect.Active = false;
        // The page is drawn anew only once the effect is over, so the new grade doesn't show
        // before that.
        UpdateInfo();
    }
}
