namespace GameUI;

using Engine;
using GameClient;

/// <summary>An artifact's main skill.</summary>
[UiElement]
public class ArtifactSkillItem : Component
{
    public Image iconSprite, imgFrame;
    public Text txtName, txtDesc, txtCDTime;
    [Own] public CharacterSkillInfoButton btnSkillInfo;

    /// <summary>A material has none, and shows nothing.</summary>
    public void SetInfo(ArtifactInfo info)
    {
        var skill = info.MainSkill;
        Host.Active = skill.Data is { IsNullSkill: false };
        if (!Host.Active) return;
        iconSprite.Show(skill.Data!.Icon);
        imgFrame.Show(info.Data.Grade.SkillFrame);
        txtName.Value = skill.Data.Name;
        txtDesc.Value = skill.GetDescription();
        txtCDTime.Value = $"冷却时间：{AttrText.Number(skill.CDTime, "0.##")}秒";
        btnSkillInfo.SetData(skill);
    }
}

/// <summary>A slot for a talent of an artifact.</summary>
[UiElement]
public class ArtifactTalentItem : Component
{
    public int slotIndex;
    public Image imgFrame, imgIcon, imgTalentLock;
    public Text txtName, txtDesc, txtUnLockTip;

    /// <summary>The cover of a closed slot, and what shows that the player has locked the talent.</summary>
    public SceneObject goLock;
    public SceneObject[] goLocked;

    public void SetInfo(ArtifactInfo info, bool isLock = false)
    {
        var isOpen = info.IsSkillUnlock(slotIndex);
        var talent = isOpen ? info.Skills[slotIndex] : null;
        goLock.Active = !isOpen;
        txtUnLockTip.Value = $"升级至{info.GetUnLockLevel(slotIndex)}级后解锁该天赋槽";
        imgTalentLock.ShowLock(isLock);
        foreach (var sign in goLocked) sign.Active = isLock;
        imgIcon.IsEnabled = talent is not null;
        txtName.Value = talent?.Skill.Data?.Name ?? "";
        txtDesc.Value = talent?.Skill.GetDescription() ?? "";
        if (talent is null) imgFrame.ShowGrade(0);
        else
        {
            imgFrame.Show(talent.Rating.NormalFrame);
            imgIcon.Show(talent.Skill.Data?.Icon);
        }
    }

    public void TalentLockButton() => this.GetAbove<ArtifactBoard>()?.ToggleLock(slotIndex);
}

/// <summary>One of the player's artifacts in a list, where it can be chosen.</summary>
public abstract class ArtifactCell : BaseLoopListItem<ArtifactInfo>, IPointerClick
{
    public CommonArtifactIcon Icon;
    public SceneObject goSelected;
    public SceneObject? goActive;

    protected abstract bool IsChosen { get; }

    public abstract void OnPointerClick(PointerEvent e);

    protected override void Draw(ArtifactInfo artifact)
    {
        Host.Name = $"{artifact.Data.ID}-{artifact.Index}";
        Icon.SetData(artifact);
        goActive.SetShown(artifact.IsMain);
        goSelected.Active = IsChosen;
    }
}

/// <summary>A row of the board of the strongest artifacts. A tap shows its player.</summary>
public class ArtifactRankingItem : BaseRankingItem
{
    public CommonArtifactIcon ArtifactIcon;
    public Text txtSecond;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        var row = (ArtifactBattlePowerLeaderInfo)data;
        SetItemData(row, row.Ranking);
        txtSecond.Value = row.RankingText;
        ArtifactIcon.Host.Active = row.Artifact is not null;
        ArtifactIcon.SetData(row.Artifact);
    }
}

/// <summary>What several screens show of an artifact alike.</summary>
internal static class ArtifactLooks
{
    public static void ShowArtifact(this RawImage picture, ArtifactData data) =>
        picture.Show(AtlasManager.GetTextureNotAtlas(data.Pic.AtlasName, data.Pic.SpriteName));

    public static IEnumerable<(string Name, string Value)> AttrRows(this ArtifactInfo info) =>
        info.GetAttrDesc("").Split('\n').Select(line => line.Split('+')).Select(parts => (parts[0], "+" + parts[1]));

    /// <summary>How much of the level so much experience fills.</summary>
    public static float Share(this ArtifactLevel level, int exp) => level.NowLevelMaxExp > 0 ? Math.Min(1, (float)exp / level.NowLevelMaxExp) : 1;
}
