/*
 * Fills one side from the worn piece and the other from the candidate in a single SetData call,
 * and exchanges them at one button. SetData also keeps its three arguments as a tuple in the
 * static ShownBefore, under the current dialog stack. A dialog that comes back without its fields
 * gets them again in ResumeUI, which recalls the tuple and runs SetData once more. The exchange
 * itself is left to CharacterBoard.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>What a hero wears beside what he could wear.</summary>
public class EquipCompareDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Equip/EquipCompareDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_EquipCompare, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    /// <summary>
    /// Static, because a new instance starts with null fields and can only get its pieces back from
    /// here.
    /// </summary>
    private static ShownBefore<Tuple<EquipInfo, EquipInfo, HeroInfo>>? shown;

    public Image img_nowEquipIcon, img_newEquipIcon, img_nowEquipFrame, img_newEquipFrame;
    public Text txtName, txtAttr, txtEquipSkill, txtSuitDesc, txtGemTitle, txtGemDesc;
    public Text txtNewName, txtNewAttr, txtNewEquipSkill, txtNewSuitDesc, txtNewGemTitle, txtNewGemDesc;
    public SceneObject[] goEquipSkill, goSuitDesc, goNewEquipSkill, goNewSuitDesc;
    [State] private ItemEffect? nowEffect, newEffect;
    private EquipInfo? nowEquip, newEquip;
    private HeroInfo? hero;

    public static void Show(EquipInfo nowEquipInfo, EquipInfo newEquipInfo, HeroInfo hero) =>
        UI.Dialog.ShowUI<EquipCompareDialog>(ThisInfo, dialog => dialog.SetData(nowEquipInfo, newEquipInfo, hero));

    public void SetData(EquipInfo nowEquipInfo, EquipInfo newEquipInfo, HeroInfo heroInfo)
    {
        nowEquip = nowEquipInfo;
        newEquip = newEquipInfo;
        hero = heroInfo;
        (shown ??= new()).Keep(new(nowEquip, newEquip, hero));
        img_nowEquipIcon.ShowEquip(img_nowEquipFrame, nowEquip.Data, nowEquip.Grade);
        img_newEquipIcon.ShowEquip(img_newEquipFrame, newEquip.Data, newEquip.Grade);
        nowEffect = nowEffect.ShowLight(img_nowEquipFrame, nowEquip, img_nowEquipIcon, img_nowEquipFrame);
        newEffect = newEffect.ShowLight(img_newEquipFrame, newEquip, img_newEquipIcon, img_newEquipFrame);
        txtName.Value = nowEquip.Title();
        txtNewName.Value = newEquip.Title();
        txtAttr.Value = nowEquip.AttrDesc;
        txtNewAttr.Value = newEquip.AttrDesc;
        nowEquip.Describe(goEquipSkill, txtEquipSkill, goSuitDesc, txtSuitDesc, txtGemTitle, txtGemDesc);
        newEquip.Describe(goNewEquipSkill, txtNewEquipSkill, goNewSuitDesc, txtNewSuitDesc, txtNewGemTitle, txtNewGemDesc);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        // The pattern with three parts does not match null. When nothing was kept, Recall has
        // already arranged the close and SetData is not run.
        if (nowEquip is null && (shown ??= new()).Recall() is var (worn, other, wearer)) SetData(worn, other, wearer);
    }

    public void OnButtonClick()
    {
        // Without an open CharacterBoard nothing is put on, yet both dialogs still close.
        if (newEquip is not null) CharacterBoard.instance?.Equip(newEquip);
        // This one, and the list that it was opened from.
        UI.Dialog.CloseUI();
        UI.Dialog.CloseUI();
    }
}
