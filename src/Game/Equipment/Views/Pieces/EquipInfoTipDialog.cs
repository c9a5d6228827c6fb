/*
 * Shows one piece in full and offers the actions that suit its state. Show passes the piece to
 * SetData, which fills the view and keeps the piece in the static ShownBefore. ResumeUI and a
 * successful take-off both go through RefreshData, which runs SetData again on the same piece so
 * that the tag and buttons follow its current state. Putting on is handed to EquipToHeroDialog,
 * strengthening and gems to EquipBoard.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Explains a piece of equipment. The player can put his own on, take them off and go on to the workshop.</summary>
public class EquipInfoTipDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Equip/EquipInfoTipDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_EquipInfoTip, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    private static ShownBefore<EquipInfo>? shown;

    public CommonEquipIcon Equip;
    public CommonHeroIconBase EquipHero;
    public SceneObject goHasEquipTag, goBottom, btnEquip, btnUnEquip;
    public Text txtName, txtScore, txtAttr, txtEquipSkill, txtSuitDesc, txtGemTitle, txtGemDesc;
    public SceneObject[] goEquipSkill, goSuitDesc;
    private EquipInfo? equipInfo;

    public static void Show(EquipInfo info, HeroInfo? heroInfo) =>
        UI.Dialog.ShowUI<EquipInfoTipDialog>(ThisInfo, dialog => dialog.SetData(info, heroInfo));

    public void SetData(EquipInfo info, HeroInfo? heroInfo)
    {
        equipInfo = info;
        // Looking at a piece counts as reading it, but only for the player's own.
        if (info.IsMyEquip) info.Readed = true;
        (shown ??= new()).Keep(info);
        Equip.SetItemIconData(info);
        EquipHero.SetData(info.Hero);
        goHasEquipTag.Active = info.IsBind;
        txtName.Value = info.Title();
        txtScore.Value = info.Score(UIData.StrColorRed);
        txtAttr.Value = info.AttrDesc;
        info.Describe(goEquipSkill, txtEquipSkill, goSuitDesc, txtSuitDesc, txtGemTitle, txtGemDesc);
        // What somebody else's hero wears, or a chat tells of, can only be looked at.
        goBottom.Active = info.IsMyEquip || info.Hero is { } hero && hero == Client.Me.GetMyHero(hero.Data.ID);
        // The two buttons exclude each other: a worn piece offers only taking off, an unworn one
        // only putting on.
        btnEquip.Active = !info.IsBind;
        btnUnEquip.Active = info.IsBind;
    }

    public void RefreshData()
    {
        if (equipInfo is not null) SetData(equipInfo, null);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        // Recall is asked only when the field is empty. If it finds nothing, it arranges the close
        // and returns null, and RefreshData then does nothing.
        equipInfo ??= (shown ??= new()).Recall();
        RefreshData();
    }

    public void BtnEquip()
    {
        if (equipInfo is not null) EquipToHeroDialog.Show(equipInfo);
    }

    public void BtnUnEquip()
    {
        // The pattern turns away a missing piece as well as one that nobody wears, so both get the
        // same tip.
        if (equipInfo is not { IsBind: true } piece)
        {
            TextTip.Show("装备未穿戴");
            return;
        }
        // Two answers are awaited in turn: TakeOff gives the choice about the gems, then Unset
        // reports the result.
        TakeOff.Ask(piece, unInlay => piece.Unset(unInlay, success =>
        {
            if (!success) return;
            // The dialog may be gone when the result arrives, so the tip appears in either case
            // and only the redraw depends on Exists.
            TextTip.Show("装备已被卸载");
            if (this.Exists()) RefreshData();
        }));
    }

    public void BtnIntensify()
    {
        // Comes first, so a locked function stops here whether or not there is a piece.
        if (!Client.Equip.GetIntensifyFunc().CheckUnlocked()) return;
        if (equipInfo is null)
        {
            TextTip.Show("请选择需强化的装备");
            return;
        }
        EquipBoard.ShowPiece(3, equipInfo);
    }

    public void BtnGemStone()
    {
        if (equipInfo is not null) EquipBoard.ShowPiece(1, equipInfo);
    }
}
