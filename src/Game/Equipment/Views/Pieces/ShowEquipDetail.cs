/*
 * Shows a piece inside the open hero page and offers to wear, exchange or strengthen it.
 * ShowDialog copies the panel from a template into the page, and UpdateInfo then fills it for a
 * piece and a state given by the caller. The left button depends on whether the shown hero's slot
 * for this piece is taken: a full slot opens EquipInfoListDialog, an empty one puts the piece on
 * through CharacterBoard. ClearDetail empties the texts and forgets the piece.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>Describes a piece on the page of a hero, in the place of his attributes.</summary>
public class ShowEquipDetail : Component
{
    private const string ItemName = "UI/Dialog/Character/Character/ItemInfo";
    private const string AttrLine = "<Color=#6F3819FF>{0}</Color><Color=#6F3819FF>{1}</Color><Color=green>{2}</Color>";
    /// <summary>
    /// Compared with the grade both for the upgrade mark and for the strengthen button, so the two
    /// agree on which pieces qualify.
    /// </summary>
    private const int LowestToUpgrade = 2;

    public Text Name, Level, Upgrade, Type, Score, Attr, LeftBtnTip;
    public CommonItemIcon Equip;

    /// <summary>Who wears it.</summary>
    public SceneObject? HeroInfo;
    public Image? HeroIcon, HeroFrame;
    public SceneObject? CanReplace, CanUpgrade;
    [State] private EquipInfo? info;

    /// <summary>Adds the panel to the open page of a hero.</summary>
    public static ShowEquipDetail? ShowDialog() =>
        CharacterBoard.instance is { Context.Parent: { } parent } && UResources.Load<SceneObject>(ItemName) is { } template
            ? Templates.CopyInto(template, parent).Get<ShowEquipDetail>() : null;

    /// <summary>
    /// False as well when there is no piece or no shown hero, since the comparison with true turns
    /// null into false.
    /// </summary>
    private bool IsSlotFull => info is not null && CharacterBoard.ShowHeroInfo?.HasEquipIndex(info.Data.EqIndex) == true;

    public void SelectUI()
    {
        LeftBtnTip.Value = IsSlotFull ? "换装" : "装备";
        // Only hides the mark. In UpdateInfo the state decides afterwards whether it shows, so the
        // call there has the last word.
        if (!IsSlotFull) CanReplace.SetShown(false);
    }

    public void UpdateInfo(EquipInfo? info, EquipState state)
    {
        Host.Active = info is not null;
        // Null only hides the panel and leaves the stored piece; ClearDetail is what resets it.
        if (info is null) return;
        this.info = info;
        SelectUI();
        Name.Value = info.EquipName;
        Level.Value = info.HeroLevel.ToString();
        // Level 0 hides the label instead of showing +0; level 3 shows +3.
        Upgrade.Host.Active = info.IntensifyLevel >= 1;
        Upgrade.Value = $"+{info.IntensifyLevel}";
        Type.Value = info.Data.Type?.Name ?? "";
        Score.Value = info.GearScore.ToString();
        Equip.sprIcon.SetShown(true);
        Equip.sprIcon.ShowEquip(Equip.sprFrame, info.Data, info.Grade);
        HeroInfo.SetShown(info.IsBind);
        // Without a wearer the old pictures stay, but the line above has hidden their holder.
        if (info.Hero?.GetIcon() is { } icon)
        {
            HeroIcon.Show(icon.Content);
            HeroFrame.Show(icon.Frame);
        }
        Attr.Value = info.WriteAttr(AttrLine, info.IntensifyAttr, info.IntensifyBuff) + "\n" + info.Data.Description;
        CanReplace.SetShown(state == EquipState.CanReplaced);
        // All three must hold: a grade 1 piece shows no mark even in the right state, nor does a
        // grade 2 piece without material in the bag.
        CanUpgrade.SetShown(state == EquipState.CanUpgrade && info.Grade >= LowestToUpgrade && Client.Bag.FindItemByType(ItemType.IntensifyMat) is not null);
    }

    public void ClearDetail()
    {
        info = null;
        Name.Value = "装备名称";
        Type.Value = Level.Value = Attr.Value = "";
        Score.Value = "0";
        Upgrade.Host.Active = false;
        HeroInfo.SetShown(false);
        Equip.sprIcon.SetShown(false);
        Equip.sprFrame.ShowGrade(0);
    }

    public void OnStrengthenClick()
    {
        // The checks run from general to particular: function unlocked, piece present, grade
        // sufficient. Only then is EquipBoard opened.
        if (!Client.Equip.GetIntensifyFunc().CheckUnlocked()) return;
        if (info is null) TextTip.Show("请选择需强化的装备");
        else if (info.Grade < LowestToUpgrade) TextTip.Show("只有绿色及以上品质的装备才可以强化");
        else EquipBoard.ShowPiece(3, info);
    }

    public void OnEquip()
    {
        if (info is null) TextTip.Show("选择装备后才能装备");
        else CharacterBoard.instance?.Equip(info);
    }

    public void OnLeftBtn()
    {
        // Without a piece IsSlotFull is false, so the click ends in OnEquip, which tells the
        // player to choose one.
        if (IsSlotFull) ChangeEquip();
        else OnEquip();
    }

    /// <summary>Offers everything for the slot.</summary>
    public void ChangeEquip()
    {
        // Needs a piece. OnLeftBtn guarantees it, because IsSlotFull is true only when there is
        // one.
        if (CharacterBoard.ShowHeroInfo is { } hero) EquipInfoListDialog.Show(hero, null, info!.Data.EqIndex);
    }

    public void BackToAtrr() => Host.Active = false;
}
