/*
 * Lets the player try on a picture, a frame or a title, and holds the choice locally until OK.
 * SetData copies the worn IDs into the selected ones and fills the picture list; the other two
 * lists are filled by SetHeadFrameData and SetHeadTitleData. Each entry compares its icon's ID
 * with the dialog's selected ID while it is drawn, and a click writes a new ID through
 * HeadIconDialog.instance and redraws the list, so the mark moves. BtnOK compares the open tab's
 * selected ID with the worn one and asks Client.Me for the change. The entries therefore need an
 * open dialog to work with.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Where the player chooses his head's picture, its frame or his title. OK sends what the open tab has changed.</summary>
public class HeadIconDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Player/HeadIconDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HeadIcon, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    /// <summary>The open one; its entries reach it through this.</summary>
    public static HeadIconDialog? instance => Newest.Of<HeadIconDialog>();

    public LoopListContent looplistIcon, looplistFrame, looplistTitle;
    public Text txtAttr, txtGetWay;
    public Toggle togIcon, togFrame, togTitle;

    /// <summary>Marks the choice of no title.</summary>
    public SceneObject cancelSelected;
    public CommonRedPoint headIconRedPoint, frameRedPoint, titleRedPoint;

    /// <summary>
    /// The three IDs start as the worn ones, and BtnOK finds a change by comparing the two. For
    /// titles, 0 goes with having chosen none.
    /// </summary>
    [State] public int selectedIconID { get; private set; }
    [State] public int selectedFrameID { get; private set; }
    [State] public int selectedTitleID { get; private set; }
    /// <summary>
    /// The entry behind selectedTitleID. It is null while no title is chosen and until the titles
    /// have first been loaded. BtnOK needs it because the ID alone doesn't tell whether the title
    /// may be worn.
    /// </summary>
    [State] private PlayerHeadTitleInfo? titleInfo;

    public static void Show() => UI.Dialog.ShowUI<HeadIconDialog>(ThisInfo);

    public override void SetData()
    {
        base.SetData();
        // The IDs have to be in place before a list is filled, since the entries read them while
        // being drawn.
        selectedIconID = Client.Me.AvatarID;
        selectedFrameID = Client.Me.FrameID;
        selectedTitleID = Client.Me.TitleID;
        togIcon.IsOn = true;
        SetHeadIconData(true);
        headIconRedPoint.SetData(Client.Player.NewIconNotify);
        frameRedPoint.SetData(Client.Player.NewFrameNotify);
        titleRedPoint.SetData(Client.Player.NewTitleNotify);
    }

    public void SetHeadIconData(bool isActive)
    {
        if (isActive) looplistIcon.setData([.. Client.Player.GetHeadIconList()]);
    }

    /// <summary>
    /// False does nothing, so this can be called for a tab that closes as well as for one that
    /// opens.
    /// </summary>
    public void SetHeadFrameData(bool isActive)
    {
        if (isActive) looplistFrame.setData([.. Client.Player.GetHeadFrameList()]);
    }

    /// <summary>
    /// Besides filling the list, this brings back the texts about the title: the selected ID is
    /// looked up among the titles and chosen again, so a choice survives a visit to another tab. An
    /// ID that isn't in the list falls back to no title.
    /// </summary>
    public void SetHeadTitleData(bool isActive)
    {
        if (!isActive) return;
        var titles = Client.Player.GetHeadTitleList();
        looplistTitle.setData([.. titles]);
        if (titles.Find(title => title.Icon.ID == selectedTitleID) is { } worn) ChooseTitle(worn);
        else CancelTitle();
    }

    public void ChooseAvatar(int iconID)
    {
        selectedIconID = iconID;
        looplistIcon.RefreshItemData();
    }

    public void ChooseFrame(int iconID)
    {
        selectedFrameID = iconID;
        looplistFrame.RefreshItemData();
    }

    public void ChooseTitle(PlayerHeadTitleInfo info) => SetTitle(info, info.Icon.ID, info.GetAttrText, info.UnlockTip);
    public void CancelTitle() => SetTitle(null, 0, "无属性加成", "无获得途径");

    /// <summary>
    /// The one place that changes the title choice, so that entry, ID, texts and mark agree. The
    /// refresh comes last because the entries read selectedTitleID while being drawn.
    /// </summary>
    private void SetTitle(PlayerHeadTitleInfo? info, int id, string attr, string way)
    {
        titleInfo = info;
        selectedTitleID = id;
        txtAttr.Value = attr;
        txtGetWay.Value = way;
        cancelSelected.Active = info is null;
        looplistTitle.RefreshItemData();
    }

    /// <summary>
    /// Only the open tab counts. With picture 3 worn and 5 selected, OK on the picture tab sends 5;
    /// the same choice is not sent if the frame tab is open. When the open tab has no change, the
    /// dialog simply closes.
    /// </summary>
    public void BtnOK()
    {
        var me = Client.Me;
        bool isForeign = togTitle.IsOn && titleInfo is { CanUse: false };
        if (isForeign) TextTip.Show("称号未获得");
        if (togIcon.IsOn && selectedIconID != me.AvatarID)
            me.ChangeAvatar(selectedIconID, success =>
            {
                CloseAfter(success);
                if (success) Client.EventMgr.SendEvent(EventEnum.RingTask_RefreshInfo);
            });
        else if (togFrame.IsOn && selectedFrameID != me.FrameID) me.ChangeFrame(selectedFrameID, CloseAfter);
        else if (togTitle.IsOn && selectedTitleID != me.TitleID)
        {
            // The check stands inside the branch on purpose: as part of the condition above, it
            // would let an unowned title fall through to the last else and close the dialog under
            // the tip.
            if (!isForeign) me.ChangeTitle(selectedTitleID, CloseAfter);
        }
        else UI.Dialog.CloseUI();
    }

    /// <summary>
    /// The answer may come when the player has already moved on, so the dialog is closed by its
    /// type and only if it is on top. After a failure it stays open with the choice kept.
    /// </summary>
    private static void CloseAfter(bool success)
    {
        if (success) UI.Dialog.CloseIfOnTop(ThisInfo.Type);
    }
}

/// <summary>A decoration to choose. It is grey while the player doesn't own it.</summary>
public abstract class HeadDecorationItem<T> : BaseLoopListItem<T>, IPointerClick where T : Decoration
{
    public Image sprIcon;
    public SceneObject goSelectedTag;
    public CommonRedPoint redPoint;

    protected static HeadIconDialog Dialog => HeadIconDialog.instance!;
    protected abstract bool CanUse { get; }
    protected abstract int SelectedID { get; }

    /// <summary>
    /// Runs again whenever the choice changes, so the grey and the mark are set both ways and not
    /// just switched on.
    /// </summary>
    protected override void Draw(T decoration)
    {
        redPoint.SetData(decoration.Notify);
        sprIcon.Sprite = AtlasManager.GetSprite(decoration.Icon);
        NorPlugin.UI.UIGrey.SetGreyMaterail(sprIcon, !CanUse);
        goSelectedTag.Active = decoration.Icon.ID == SelectedID;
    }

    public abstract void OnPointerClick(PointerEvent e);
}

public class HeadIconItem : HeadDecorationItem<PlayerHeadIconInfo>
{
    protected override bool CanUse => info.CanUse();
    protected override int SelectedID => Dialog.selectedIconID;

    public override void OnPointerClick(PointerEvent e)
    {
        if (CanUse) Dialog.ChooseAvatar(info.Icon.ID);
        else TextTip.Show(info.UnlockTip());
        // A locked picture counts as read too once it has been clicked; a locked frame returns
        // before that step.
        info.Readed = true;
    }
}

public class HeadFrameItem : HeadDecorationItem<PlayerHeadFrameInfo>
{
    protected override bool CanUse => info.CanUse;
    protected override int SelectedID => Dialog.selectedFrameID;

    public override void OnPointerClick(PointerEvent e)
    {
        if (!CanUse)
        {
            TextTip.Show(info.UnlockTip);
            return;
        }
        Dialog.ChooseFrame(info.Icon.ID);
        info.Readed = true;
    }
}

public class HeadTitleItem : HeadDecorationItem<PlayerHeadTitleInfo>
{
    protected override bool CanUse => info.CanUse;
    protected override int SelectedID => Dialog.selectedTitleID;

    /// <summary>Also one that the player lacks: he may want to know what it does.</summary>
    public override void OnPointerClick(PointerEvent e)
    {
        Dialog.ChooseTitle(info);
        info.Readed = true;
    }
}
