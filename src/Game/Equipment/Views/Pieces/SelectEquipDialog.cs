/*
 * Offers the player's pieces filtered by kind and grade and returns the chosen one through a
 * callback. Show stores the callback and the pieces that are already taken, then the SetData
 * without arguments loads the list and applies the filter. BtnShowEquip and ToggleShowGrade change
 * the filter and fill the list again through UpdataInfo. Entries use the static instance both to
 * ask whether they are taken and to report a click.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Lets the player choose a piece from his bag, by its kind and its grade.</summary>
public class SelectEquipDialog : DialogUI
{
    private const int All = -1;

    public const string ITEM_NAME = "UI/Dialog/Equip/SelectEquipDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_SelectEquip, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    /// <summary>The open one; its entries reach it through this.</summary>
    public static SelectEquipDialog? instance => Newest.Of<SelectEquipDialog>();

    public LoopListContent looplistEquip;
    public SceneObject noTip;
    public ToggleGroup toggleGroup;

    /// <summary>The first stands for grade 1.</summary>
    public Toggle[] toggles;
    private List<EquipInfo> equipList = [];
    private List<EquipInfo>? selectedList;
    private Action<EquipInfo>? onSelected;
    /// <summary>
    /// Opens on kind 1 with every grade. The kind is compared with the ID of the piece's type.
    /// </summary>
    [State] private int equipID = 1, gradeID = All;

    public static void Show(Action<EquipInfo>? onSelect, List<EquipInfo>? selectedList) =>
        UI.Dialog.ShowUI<SelectEquipDialog>(ThisInfo, dialog => dialog.SetData(onSelect, selectedList));

    public override void SetData()
    {
        base.SetData();
        equipList = Client.Equip.allEquipList;
        UpdataInfo(equipID, gradeID);
    }

    public void SetData(Action<EquipInfo>? onSelect, List<EquipInfo>? selectedList)
    {
        // Both must be stored before the list is filled, because the entries ask IsSelected while
        // they are drawn.
        onSelected = onSelect;
        this.selectedList = selectedList;
        SetData();
    }

    /// <param name="equipID">A kind of equipment.</param>
    /// <param name="gradeID">-1 for all.</param>
    public void UpdataInfo(int equipID, int gradeID)
    {
        // With no pieces at all, the list and the tip are left untouched.
        if (equipList.Count == 0) return;
        noTip.Active = false;
        // Kind 2 with grade 3 lets through only pieces that match both; with -1 the grade is not
        // looked at. A piece without a type matches no kind.
        looplistEquip.setData([.. equipList.Where(piece => piece.Data.Type?.ID == equipID && (gradeID == All || piece.Grade == gradeID))]);
    }

    public bool IsSelected(EquipInfo equip) => selectedList?.Contains(equip) == true;

    public void SelectEquip(EquipInfo info)
    {
        // A taken piece is refused and the dialog stays open for another choice.
        if (IsSelected(info))
        {
            TextTip.Show("不可重复选择");
            return;
        }
        onSelected?.Invoke(info);
        UI.Dialog.CloseUI();
    }

    public void BtnShowEquip(int id)
    {
        if (id == equipID) return;
        equipID = id;
        // A new kind starts with all grades, so the toggles are switched off to agree with the
        // filter.
        gradeID = All;
        toggleGroup.AllOff();
        UpdataInfo(equipID, gradeID);
    }

    public void ToggleShowGrade()
    {
        // Toggles count from 0 and grades from 1: the third toggle has index 2 and stands for
        // grade 3. With none on, FindIndex gives -1 and all grades are shown.
        var on = Array.FindIndex(toggles, toggle => toggle.IsOn);
        if (on >= 0) gradeID = on + 1;
        UpdataInfo(equipID, on >= 0 ? gradeID : All);
    }
}

/// <summary>
/// An entry for one piece. It leaves the decision about a click to the dialog, except for the level
/// limit below.
/// </summary>
public class SelectEquipListItem : BaseLoopListItem<EquipInfo>
{
    public Text txtName, txtLevel, txtScore;
    public Text? txtType;
    public SceneObject equipped;
    public CommonHeroIconBase Hero;
    public ShowEqupInfo equipInfo;
    public Image imgSelectButton;

    protected override void Draw(EquipInfo piece)
    {
        Host.Name = piece.ReadID;
        equipped.Active = piece.IsBind;
        Hero.SetData(piece.Hero);
        txtName.Value = piece.Title();
        txtType.SetText(piece.Kind());
        txtLevel.Value = piece.Level();
        txtScore.Value = piece.Score(UIData.StrColorDarkRed);
        equipInfo.SetData(piece);
        // Grey marks a piece that is already taken. The button can still be reached, so
        // SelectEquip checks again.
        UIGrey.SetGreyMaterailAll(imgSelectButton, SelectEquipDialog.instance?.IsSelected(piece) == true);
    }

    public void BtnSelect()
    {
        if (info is null) return;
        // The limit applies only while the IntensifyPage exists; for other uses, such as one that
        // needs no further strengthening, a piece at the highest level can be chosen.
        if (IntensifyPage.Instance.Exists() && info.IntensifyLevel >= Client.Equip.MaxIntensifyLevel) TextTip.Show("装备已强化至满级，无法继续强化");
        else SelectEquipDialog.instance?.SelectEquip(info);
    }
}
