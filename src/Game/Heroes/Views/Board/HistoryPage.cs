namespace GameUI;

using Engine;
using GameClient;

/// <summary>The skills of the hero who is looked at, his special skill, and how many of his histories are open.</summary>
public class HistoryPage : Component
{
    public static HistoryPage? instance => Newest.Of<HistoryPage>();

    public Text txtHistoryUnlock;

    /// <summary>As many as any hero has skills.</summary>
    public SkillListItem[] skillItemList = [];
    public SkillPage specialSkill;
    public SceneObject goEffect;
    public CommonRedPoint redPointSpecialSkill, redPointHistory;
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
        for (int i = 0; i < skillItemList.Length; i++)
        {
            var skill = heroInfo.Skills.ElementAtOrDefault(i);
            skillItemList[i].Host.Active = skill?.Data is not null;
            if (skill?.Data is not null) skillItemList[i].SetData(skill);
        }
        txtHistoryUnlock.Value = $"已解锁：{heroInfo.EquipedHistoryCount}/{heroInfo.Historys.Length}";
        specialSkill.SetData(heroInfo);
        redPointSpecialSkill.SetData(heroInfo.SpecialSkillNotifyMark);
        redPointHistory.SetData(heroInfo.HistoryNotify);
    }

    public void BtnShowRule()
    {
        if (Client.Hero.GetSkillFunc() is { } func) CommonRuleDialog.Show(func);
    }

    public void BtnShowHistoryListDialog()
    {
        if (heroInfo is not null) HeroHistoryListDialog.Show(heroInfo);
    }

    /// <summary>The same skills beside the pages that lift their ratings.</summary>
    public void BtnShowSkillList()
    {
        if (heroInfo is not null) SkillListDialog.Show(heroInfo);
    }

    public void BtnShowSpecialSkill()
    {
        if (heroInfo is not null) SpecialSkillBoard.Show(heroInfo);
    }

    /// <summary>Lifts the special skill by a grade.</summary>
    public void BtnBreak()
    {
        if (heroInfo is not null) SpecialSkillAdvance.Begin(heroInfo, goEffect, UpdateInfo);
    }

    public void BuySkillPoint() => SkillPointLine.Offer();

    /// <summary>For guides: whether the player's first hero has learnt his first skill. Skills are numbered after their hero.</summary>
    public bool LuaSkillUnlock() => Client.Me.GetMyHero(Client.Me.DefaultRoleID)?.GetSkill(Client.Me.DefaultRoleID / 10 + 21)?.Unlocked == true;
}
