/*
 * Draws the beads of one mantra's buffs and remembers which is chosen. A tap goes from the bead to
 * its page, which stores it and asks MantraDialog to refresh; the dialog in turn calls the page's
 * Refresh. SetInfo only hands out the data, so a Refresh has to follow before levels and bead
 * colours are right.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The picture of one mantra with the beads of its buffs.</summary>
[UiElement]
public class MantraBuffPage : Component
{
    /// <summary>In the order of the mantra's buffs.</summary>
    public MantraBuffIcon[] Buffs;

    [State] public MantraInfo? Info { get; private set; }
    [State] public MantraBuffIcon? CurrentMantraIcon { get; private set; }

    /// <summary>No buff is chosen afterwards.</summary>
    public void SetInfo(MantraInfo mantra)
    {
        Info = mantra;
        CurrentMantraIcon = null;
        // Beads beyond the mantra's last buff receive null and hide themselves.
        foreach (var (index, icon) in Buffs.Index()) icon.SetData(mantra.Buffs.Values.ElementAtOrDefault(index));
    }

    public void ChooseBuffIcon(MantraBuffIcon icon)
    {
        if (icon.Info is null) return;
        CurrentMantraIcon = icon;
        // The dialog has to refresh, not just the page, because its lines and the stone cost
        // depend on the choice too.
        MantraDialog.Instance?.Refresh();
    }

    public void Refresh()
    {
        foreach (var icon in Buffs) icon.Refresh(icon == CurrentMantraIcon);
    }
}

[UiElement]
public class MantraBuffIcon : Component, IPointerClick
{
    public Image imgIcon, imgSign;
    public Text txtLevel;
    public SceneObject goChooseEffect, goLvlUpEffect;

    [State] public MantraBuffInfo? Info { get; private set; }

    /// <summary>
    /// Selection comes before the lock: a chosen buff gets the gold bead even at level 0.
    /// </summary>
    public static Sprite? BeadOf(MantraBuffInfo buff, bool isSelected) =>
        AtlasManager.GetSprite(isSelected ? "Icon_MantraBuff_Gold" : buff.Unlocked ? "Icon_MantraBuff" : "Icon_MantraBuff_Bk");

    public void SetData(MantraBuffInfo? buff)
    {
        Info = buff;
        Host.Active = buff is not null;
        goLvlUpEffect.Active = false;
        if (buff is not null) imgSign.Show(buff.BuffInfo.Data?.Icon);
    }

    public void Refresh(bool isSelected)
    {
        if (Info is null) return;
        txtLevel.Value = $"({Info.BuffInfo.Level}/{Info.MaxLevel})";
        imgIcon.Sprite = BeadOf(Info, isSelected);
        goChooseEffect.Active = isSelected;
    }

    public void LevelUp()
    {
        // Switched off first, because setting true alone would change nothing while the effect is
        // still active from an earlier level.
        goLvlUpEffect.Active = false;
        goLvlUpEffect.Active = true;
    }

    public void OnPointerClick(PointerEvent e) => this.GetAbove<MantraBuffPage>()?.ChooseBuffIcon(this);
}
