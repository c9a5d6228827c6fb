namespace GameUI;

using Engine;
using GameClient;

/// <summary>The talents of a hero or an artifact beside those that were drawn away. One of each can change places.</summary>
public class DiscardedTalentDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_DiscardedTalent,
        [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/DiscardedTalentDialog"]);

    public static DiscardedTalentDialog? Ins => Newest.Of<DiscardedTalentDialog>();

    public LoopListContent contentUsing, contentDiscarded;

    private HeroInfo? heroInfo;
    private ArtifactInfo? artifactInfo;
    private TalentCard? selectedUsing, selectedDiscarded;

    /// <summary>Where the lists stood when the player left for the notice.</summary>
    [State] private float? contentUsingValue, contentDiscardedValue;

    /// <param name="info">His discarded talents must have been asked for.</param>
    public static void Show(HeroInfo info) => UI.Dialog.ShowWith<DiscardedTalentDialog>(ThisInfo, dialog => dialog.heroInfo = info);
    public static void Show(ArtifactInfo info) => UI.Dialog.ShowWith<DiscardedTalentDialog>(ThisInfo, dialog => dialog.artifactInfo = info);

    public override void SetData() => SetContents();

    public override void ResumeUI()
    {
        base.ResumeUI();
        SetContents();
    }

    public void SetContents()
    {
        selectedUsing = selectedDiscarded = null;
        if (artifactInfo is { } artifact)
        {
            Fill(contentUsing, contentUsingValue, artifact.Skills.Index().Where(slot => slot.Item is not null && artifact.IsSkillUnlock(slot.Index))
                .Select(slot => TalentCard.Of(slot.Item!, slot.Index)));
            Fill(contentDiscarded, contentDiscardedValue, artifact.DiscardedTalents?.Select(talent => TalentCard.Of(talent.data, talent.index)));
            return;
        }
        Fill(contentUsing, contentUsingValue, heroInfo?.Talents.Select(TalentCard.Of));
        Fill(contentDiscarded, contentDiscardedValue, heroInfo?.DiscardedTalents?.Select(TalentCard.Of));
    }

    private static void Fill(LoopListContent list, float? position, IEnumerable<TalentCard>? talents) => list.setData([.. talents ?? []], false, () =>
    {
        if (position is { } saved) list.BarValue = saved;
    });

    /// <summary>Two cards may read the same, so it is the very card that counts.</summary>
    public bool IsSelected(TalentCard talent) => ReferenceEquals(talent, selectedUsing) || ReferenceEquals(talent, selectedDiscarded);

    /// <summary>Moves the tick of a list to a talent, or takes it away from him.</summary>
    public void Tick(LoopListContent list, TalentCard talent)
    {
        ref var selected = ref list == contentUsing ? ref selectedUsing : ref selectedDiscarded;
        selected = IsSelected(talent) ? null : talent;
        list.RefreshItemData();
    }

    public void BtnExchange()
    {
        contentUsingValue = contentUsing.BarValue;
        contentDiscardedValue = contentDiscarded.BarValue;
        if (selectedUsing is null || selectedDiscarded is null) TextTip.Show("请选择正确的组合置换");
        else if (artifactInfo is not null) ExchangeTalentNoticeDialog.Show(artifactInfo, selectedDiscarded.Index, selectedUsing.Index);
        else ExchangeTalentNoticeDialog.Show(heroInfo!, selectedDiscarded.Index, selectedUsing.Index);
    }
}

/// <summary>A talent that a tap ticks.</summary>
public class DiscardedTalentListItem : BaseLoopListItem<TalentCard>, IPointerClick
{
    public ResetTalentNoticeItem talentItem;
    public Text labLevel, labEffect;
    public SceneObject goSelected;

    protected override void Draw(TalentCard talent)
    {
        talentItem.Show(talent);
        labLevel.Value = talent.Level;
        labEffect.Value = talent.Effect;
        goSelected.Active = talent is not null && DiscardedTalentDialog.Ins?.IsSelected(talent) == true;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (info is not null) DiscardedTalentDialog.Ins?.Tick(this.GetAbove<LoopListContent>()!, info);
    }
}
