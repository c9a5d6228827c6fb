/*
 * Shows the sources of an item and, for levels that drop it, a dialog listing those levels.
 * GetWayContent picks one of three views by the number of sources and hands each source to an
 * ItemGetWayListItem, which draws it and passes a tap on to the source's own BtnClick. A source
 * made of levels opens GetWayCampaignListDialog from there, whose entries lead to the level or its
 * chapter. Refreshing redraws the state of entries already set, without building the list of
 * sources anew.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Where an item comes from: up to four sources side by side, more in a list.</summary>
[UiElement]
public class GetWayContent : Component
{
    public SceneObject goEmpty, goSimpleList, goLoopList;
    public ItemGetWayListItem[] GetWayList;
    public LoopListContent loopGetWayList;

    /// <summary>
    /// A null list leaves the view as it was; an empty one shows goEmpty instead.
    /// </summary>
    public void SetData(List<IItemGetWay>? list)
    {
        if (list is null) return;
        // The number of slots in GetWayList sets the limit. With four slots, no sources show
        // goEmpty, three fill the simple list, and five go to the loop list.
        bool isSimple = list.Count <= GetWayList.Length;
        goEmpty.Active = list.Count == 0;
        goSimpleList.Active = isSimple && list.Count > 0;
        goLoopList.Active = !isSimple;
        if (!isSimple) loopGetWayList.setData([.. list], false);
        else
            for (int i = 0; i < GetWayList.Length; i++)
            {
                // Slots beyond the sources are hidden, or they would still show those of an item
                // set earlier.
                GetWayList[i].Host.Active = i < list.Count;
                if (i < list.Count) GetWayList[i].SetData(list[i]);
            }
    }

    /// <summary>What the player did meanwhile may have changed where the item can be had.</summary>
    public void RefreshData()
    {
        // Both lists are refreshed, whichever is on view. A slot that was never filled copes with
        // it, as its info is null.
        foreach (var entry in GetWayList) entry.RefreshData();
        loopGetWayList.RefreshItemData();
    }
}

/// <summary>One source. A tap leads there.</summary>
public class ItemGetWayListItem : BaseLoopListItem, IPointerClick
{
    public Image imgIcon;
    public Text txtName;
    public SceneObject imgGreenPoint;
    [State] private IItemGetWay? info;

    /// <summary>
    /// The loop list hands its data over as plain objects, so each must be an IItemGetWay or the
    /// cast throws. Slots of the simple list skip this and get SetData directly.
    /// </summary>
    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        SetData((IItemGetWay)data);
    }

    public void SetData(IItemGetWay entry)
    {
        info = entry;
        imgIcon.Show(info.GetIcon);
        txtName.Value = info.GetName;
        RefreshData();
    }

    /// <summary>
    /// Asks the source again each time, and hides the point while no source is set.
    /// </summary>
    public override void RefreshData() => imgGreenPoint.Active = info is { ShowGreenPoint: true };

    public void OnPointerClick(PointerEvent e) => info?.BtnClick();
}

/// <summary>The levels that drop an item.</summary>
public class GetWayCampaignListDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Common/GetWayCampaignListDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_CampaignList, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { IsNotCloseClear = true };

    public LoopListContent loopListCampaign;

    public static void Show(List<CampaignData> levels) => Open([.. levels]);
    public static void Show(List<TrialData> levels) => Open([.. levels]);

    /// <summary>
    /// Campaign and trial levels share one dialog as plain objects; GetWayCampaignListItem tells
    /// them apart by their type.
    /// </summary>
    private static void Open(List<object> levels) => UI.Dialog.ShowUI<GetWayCampaignListDialog>(ThisInfo, dialog => dialog.loopListCampaign.setData(levels));

    /// <summary>
    /// Levels may have been unlocked while another view was on top, so the entries are redrawn on
    /// return.
    /// </summary>
    public override void ResumeUI()
    {
        base.ResumeUI();
        loopListCampaign.RefreshItemData();
    }
}

/// <summary>One of them; grey until it can be played.</summary>
public class GetWayCampaignListItem : BaseLoopListItem, IPointerClick
{
    public Image imgIcon;
    public Text txtDesc;
    [State] private object? data;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        this.data = data;
        RefreshData();
    }

    /// <summary>
    /// A level without MyInfo counts as locked, as does data of any other type.
    /// </summary>
    private bool IsUnlocked => data switch
    {
        CampaignData level => level.MyInfo is { Unlocked: true },
        TrialData level => level.MyInfo is { Unlocked: true },
        _ => false,
    };

    public override void RefreshData()
    {
        var (icon, name) = data switch
        {
            CampaignData level => (level.Icon, level.MapName),
            TrialData level => (level.Icon, level.MapName),
            _ => (null, ""),
        };
        // Without an icon nothing is drawn, neither the name nor the grey state.
        if (icon is null) return;
        imgIcon.Show(icon);
        txtDesc.Value = name;
        UIGrey.SetGreyMaterailAll(imgIcon, !IsUnlocked);
    }

    public void OnPointerClick(PointerEvent e)
    {
        // The lock is checked at the tap, not taken from the last drawing. A campaign level opens
        // itself, while a trial opens the board of its chapter.
        if (!IsUnlocked) TextTip.Show("关卡未解锁");
        else if (data is CampaignData campaign) AdventureWorldBoard.Show(campaign, false);
        else if (data is TrialData trial) TrialsLevelBoard.Show(trial.Chapter);
    }
}
