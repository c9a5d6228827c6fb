/*
 * Fills an equipment icon either from a piece or from a kind and a grade. List data arrives in
 * OnSetItemData and goes on to SetItemIconData, which sets the gems, then the picture and texts,
 * then the light. Both ways meet in SetItemData for a kind, which takes name and level from Info
 * when there is a piece.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>One piece of equipment in its frame, wherever the game shows equipment. Every part may be missing.</summary>
public class CommonEquipIcon : BaseLoopListItem
{
    public Image? sprIcon, sprFrame;
    public Text? labName, labType, labEnchantLevel, labHeroLevel;
    public CommonEquipGems? equipGems;

    [State] private ItemEffect? effect;
    [State] public EquipInfo? Info { get; private set; }

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        // The same piece may have changed since it was last drawn, so it is drawn again rather
        // than skipped.
        if (ReferenceEquals(obj, Info)) RefreshData();
        else SetItemIconData(obj as EquipInfo);
    }

    public override void RefreshData()
    {
        base.RefreshData();
        SetItemIconData(Info);
    }

    public void SetItemIconData(EquipInfo? info)
    {
        // Comes before the check for null, because the gems hide themselves when they are given no
        // piece.
        if (equipGems.Exists()) equipGems.SetInfo(info);
        if (info is null) return;
        SetItemData(info);
        SetEffect();
    }

    /// <summary>A kind of equipment at a grade, when there is no piece yet.</summary>
    public void SetItemIconData(EquipData? data, int rating)
    {
        if (data is not null) SetItemData(data, rating);
    }

    public void SetItemData(EquipInfo info)
    {
        // Has to be set first: the overload called next reads Info for the name and the hero
        // level.
        Info = info;
        SetItemData(info.Data, info.Grade);
        labEnchantLevel.SetText(info.IntensifyLevel == 0 ? "" : $"+{info.IntensifyLevel}");
    }

    public void SetItemData(EquipData data, int rating)
    {
        sprIcon.ShowEquip(sprFrame, data, rating);
        labName.SetText(Info?.EquipName ?? data.Name);
        labType.SetText(data.Type?.Name ?? "");
        labHeroLevel.SetText(Info?.HeroLevel.ToString() ?? "?");
    }

    public void SetEffect() => effect = effect.ShowLight(this, Info, sprIcon, sprFrame);
}
