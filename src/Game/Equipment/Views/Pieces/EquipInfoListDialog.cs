/*
 * Lists the pieces that fit one slot of a hero and lets the player wear one or compare it with the
 * worn one. SetData stores only the hero, the slot and the row callback; Refresh works out the
 * rest from the client's data, so ResumeUI can simply call it again. A row's button leads through
 * WearOrCompare either to CharacterBoard or to EquipCompareDialog. The remaining buttons act on
 * the worn piece or open EquipBoard.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Everything that a hero could wear in one of his slots, the best first, and what he wears there now.</summary>
public class EquipInfoListDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Equip/EquipInfoListDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_EquipInfoList, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { IsNotCloseClear = true };

    public SceneObject goNowEquip, goEmpty;
    public EquipInfoRecommdItem nowEquipItem;
    public LoopListContent loopListEquip;
    private HeroInfo? heroinfo;
    private int EqIndex;
    private EquipInfo? nowEquip;
    private Action<EquipInfo>? OnClickItem;

    public static void Show(HeroInfo hero, Action<EquipInfo>? onClickItem, int eqIndex) =>
        UI.Dialog.ShowUI<EquipInfoListDialog>(ThisInfo, dialog => dialog.SetData(hero, onClickItem, eqIndex));

    public void SetData(HeroInfo? hero, Action<EquipInfo>? onClickItem, int eqIndex)
    {
        base.SetData();
        heroinfo = hero;
        EqIndex = eqIndex;
        // A null callback keeps the one from before, so a caller such as ShowEquipDetail, which
        // passes null, does not wipe it.
        OnClickItem = onClickItem ?? OnClickItem;
        if (hero is not null) Refresh();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        if (heroinfo is null) UI.Dialog.AfterChange(UI.Dialog.CloseUI);
        else Refresh();
    }

    public void Refresh()
    {
        // Needs a hero, which both callers check first. EqIndex picks the worn piece here and the
        // matching type below, so the two belong to the same slot.
        nowEquip = heroinfo!.Equips[EqIndex];
        // What other heroes wear can be had, too.
        var type = Client.Equip.GetTypeByIndex(EqIndex);
        // The worn piece is left out because it has its own place above the list. Scores of 120,
        // 450 and 300 come out as 450, 300, 120; equal scores keep the order of the source, as the
        // sort is stable.
        List<EquipInfo> pieces = [.. Client.Equip.GetEquipLVList(heroinfo.Level)
            .Where(piece => piece.Data.Type == type && piece != nowEquip).OrderByDescending(piece => piece.GearScore)];
        goNowEquip.Active = nowEquip is not null;
        if (nowEquip is not null) nowEquipItem.SetData(nowEquip);
        goEmpty.Active = pieces.Count == 0;
        loopListEquip.setData([.. pieces], () =>
        {
            foreach (var row in loopListEquip.GetItemList().OfType<EquipInfoRecommListItem>())
            {
                row.OnClick = OnClickItem;
                row.item.SetButton(true, nowEquip is null ? "装备" : "比较", WearOrCompare);
            }
        });
    }

    /// <summary>Decided at the click: while the list is filled anew, a row may still have the button of before.</summary>
    private void WearOrCompare(EquipInfo piece)
    {
        if (nowEquip is null) Wear(piece);
        else EquipCompareDialog.Show(nowEquip, piece, heroinfo!);
    }

    private static void Wear(EquipInfo piece)
    {
        CharacterBoard.instance?.Equip(piece);
        UI.Dialog.CloseUI();
    }

    public void BtnInlay() => EquipBoard.ShowPiece(1, nowEquip);

    public void BtnIntensify()
    {
        // With an empty slot the comparison with null is false, so EquipBoard opens without a
        // piece.
        if (nowEquip?.IntensifyLevel >= Client.Equip.MaxIntensifyLevel) TextTip.Show("装备已强化至满级，无法继续强化");
        else EquipBoard.ShowPiece(3, nowEquip);
    }

    public void BtnBuild() => EquipBoard.ShowPiece(2, null);

    public void BtnUnEquip()
    {
        if (nowEquip is not { } piece) return;
        TakeOff.Ask(piece, unInlay =>
        {
            // Runs only when TakeOff calls back with the choice about the gems; until then this
            // dialog stays as it is.
            CloseIfOnTop();
            CharacterBoard.instance?.UnEquip(piece, unInlay);
        });
    }
}
