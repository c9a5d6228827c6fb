/*
 * Lets the player tick pieces in a fixed set of rows and hands the ticked ones to a callback.
 * SetData gives each row a piece or null. A row reports its ticks through the static instance to
 * Select and UnSelect, which maintain unInlayList, and BtnOK passes that list on.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Which pieces lose their gems when a hero takes everything off. Whoever asks closes it.</summary>
public class EquipUnInlayListDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Equip/EquipUnInlayListDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_EquipUnInlayList, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    /// <summary>The open one; its rows reach it through this.</summary>
    public static EquipUnInlayListDialog? instance => Newest.Of<EquipUnInlayListDialog>();

    public EquipUnInlayListItem[] UnInlayList;
    public Text txtOneKeySelect;
    private readonly List<EquipInfo> unInlayList = [];
    private Action<List<EquipInfo>?>? onSelectList;
    /// <summary>
    /// True means that the next press of the button ticks everything, false that it clears
    /// everything.
    /// </summary>
    [State] private bool isOneKeySelect = true;

    /// <param name="onSelectList">Gets the chosen ones; null at once when there is nothing to choose.</param>
    public static void Show(List<EquipInfo>? unInlayList, Action<List<EquipInfo>?>? onSelectList)
    {
        if (unInlayList is not { Count: > 0 }) onSelectList?.Invoke(null);
        else UI.Dialog.ShowUI<EquipUnInlayListDialog>(ThisInfo, dialog => dialog.SetData(unInlayList, onSelectList));
    }

    public void SetData(List<EquipInfo> list, Action<List<EquipInfo>?>? onSelectList)
    {
        // Starts with nothing chosen. With 6 rows and 4 pieces, rows 0 to 3 are filled, while 4
        // and 5 get null and hide.
        unInlayList.Clear();
        this.onSelectList = onSelectList;
        for (int i = 0; i < UnInlayList.Length; i++) UnInlayList[i].SetInfo(i < list.Count ? list[i] : null);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        // Without a callback the choice has nowhere to go, as in an instance that SetData has not
        // filled, so the dialog closes.
        if (onSelectList is null) UI.Dialog.AfterChange(UI.Dialog.CloseUI);
    }

    public void Select(EquipInfo info)
    {
        // Ticking everything reaches pieces that are already chosen, too; the check keeps each in
        // the list once.
        if (!unInlayList.Contains(info)) unInlayList.Add(info);
    }

    public void UnSelect(EquipInfo info) => unInlayList.Remove(info);

    public void BtnSelectAll()
    {
        // The first press passes true to all rows, then the flag turns false and the label offers
        // to clear. The second press does the reverse.
        foreach (var row in UnInlayList) row.Toggle(isOneKeySelect);
        isOneKeySelect = !isOneKeySelect;
        txtOneKeySelect.Value = isOneKeySelect ? "一键勾选" : "一键取消";
    }

    /// <summary>
    /// Hands out a copy, so a later Clear or tick does not change the list that the callback
    /// received.
    /// </summary>
    public void BtnOK() => onSelectList?.Invoke([.. unInlayList]);
}

/// <summary>
/// One row of the dialog. It holds no record of the choice beyond its toggle; the dialog's list is
/// what counts at the end.
/// </summary>
[UiElement]
public class EquipUnInlayListItem : Component
{
    public SceneObject? goThis;
    public Toggle toggle;
    public ShowEqupInfo equipIcon;
    public Text txtLevel;
    public CommonEquipGems equipGems;
    [State] private EquipInfo? info;

    public void SetInfo(EquipInfo? info)
    {
        this.info = info;
        (goThis ?? Host).Active = info is not null;
        if (info is null) return;
        equipIcon.SetData(info);
        txtLevel.Value = info.HeroLevel.ToString();
        equipGems.SetInfo(info);
    }

    public void Toggle(bool isOn)
    {
        // A row without a piece only moves its tick, which lets BtnSelectAll run over hidden rows
        // as well.
        if (info is not null)
        {
            if (isOn) EquipUnInlayListDialog.instance?.Select(info);
            else EquipUnInlayListDialog.instance?.UnSelect(info);
        }
        toggle.IsOn = isOn;
    }
}
