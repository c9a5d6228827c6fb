using System.Collections;
using Engine;
using Game;
using GameClient;
using GameUI;

/// <summary>
/// Slot n holds the hero's n-th battle skill. A template's slots only say how he moves for each: those he has no skill for are
/// dropped, and skills beyond them are cast without a clip.
/// </summary>
public partial class CharacterSkill
{
    private Routine? loading;

    public override void OnApplyHeroInfo(HeroInfo heroInfo, bool applyIntensity)
    {
        DespawnEverything();
        loading?.Stop();
        var skills = heroInfo.Skills.FindAll(IsFoughtWith);
        if (skillSlots.Count == 0 && skills.Exists(IsMissing)) loading = this.StartRoutine(LoadSlots(skills));
        else FillSlots(skills);
    }

    public override void OnFinishApplyHeroInfo()
    {
        if (loading is null or { IsDone: true }) InitSlots();
    }

    /// <summary>The objects of one who is taken away alive would stay out of their pool for good.</summary>
    protected override void OnDestroyed()
    {
        if (GameManager.ins.Exists()) DespawnEverything();
    }

    private void DespawnEverything()
    {
        for (int i = currentSkills.Count - 1; i >= 0; i--)
            if (i < currentSkills.Count && currentSkills[i].Exists()) currentSkills[i].Despawn();
        currentSkills.Clear();
    }

    private static bool IsFoughtWith(GameClient.SkillInfo skill) => skill.Data is { IsNullSkill: false, IsGameSkill: true, Prefab.Length: > 0 };

    private static bool IsMissing(GameClient.SkillInfo skill) => UResources.Load<SceneObject>("skill/" + skill.Data!.Prefab) is null;

    private void FillSlots(List<GameClient.SkillInfo> skills)
    {
        if (skillSlots.Count > skills.Count) skillSlots.RemoveRange(skills.Count, skillSlots.Count - skills.Count);
        while (skillSlots.Count < skills.Count) skillSlots.Add(new CharacterSkillSlot());
        for (int i = 0; i < skills.Count; i++)
        {
            skillSlots[i].isPassive = !skills[i].Data!.Initiative;
            skillSlots[i].InitData(skills[i], i, this);
        }
        characterAi.AI?.UpdateUseableSkill();
    }

    private void InitSlots()
    {
        foreach (var slot in skillSlots) slot.Init();
        foreach (var skill in c.info!.GetEquipSkillList().Values)
        {
            if (!IsFoughtWith(skill)) continue;
            var slot = new CharacterSkillSlot { isPassive = true };
            slot.InitData(skill, skill.Index, this);
            slot.Init();
        }
    }

    /// <summary>A character without slots of his own may have come in a download, and his skills may still be on their way.</summary>
    private IEnumerator LoadSlots(List<GameClient.SkillInfo> skills)
    {
        yield return null;
        WaitingTip.Show("资源加载中...");
        foreach (var skill in skills)
            for (int tries = 1; IsMissing(skill); tries++)
            {
                if (UpdateManager.Ins.IsResDownloadComplete || tries > Client.Update.CheckResMaxTime)
                {
                    Log.Error("资源加载失败，请重试");
                    WaitingTip.Close();
                    UI.Dialog.UIBackTo(new UIStack(UIType.Dialog_MainMenu_Main));
                    yield break;
                }
                yield return Wait.Seconds(Client.Update.CheckResInterval);
            }
        WaitingTip.Close();
        yield return null;
        FillSlots(skills);
        InitSlots();
    }
}
