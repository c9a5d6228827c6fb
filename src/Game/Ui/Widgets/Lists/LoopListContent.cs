using System.Numerics;
using Engine;
using GameUI;

/// <summary>
/// The list of the whole interface: rows of any length shown with as many entries as the viewport needs. It stands on the
/// content of a scroll view. Screens build a list of rows and call <see cref="setData(List{object}, Action)"/>; when rows
/// change in place they call <see cref="RefreshItemData"/>.
/// </summary>
[UiElement]
public partial class LoopListContent : Component
{
    public ListDirection listDirection = ListDirection.Vertical;
    public float cellHeight = 100, cellWidth = 100;

    /// <summary>Entries side by side across the direction of the list.</summary>
    public int rowCount = 1;
    public SplitLine[] splitLines = [];

    /// <summary>Spare rows beyond each end of the viewport.</summary>
    public int dumpItemN = 1;
    public ListItemName item;

    /// <summary>Shown in place of no rows.</summary>
    public Text? emptyNote;

    /// <summary>Entries appear one by one with their animation; else all at once inside <c>setData</c>.</summary>
    public bool IsIEnumerator = true;

    /// <summary>Each time it is shown, its first fill leads the remote control's focus into it.</summary>
    public bool takesFocus;

    /// <summary>The row on which that focus begins; without one it is the first in view.</summary>
    [State] public int FocusRow { get; set; } = -1;

    /// <summary>Room before the first row.</summary>
    public float offset;
    public bool isFixedRect;
    public float panelLength;

    /// <summary>Seconds between two entries of an animated fill.</summary>
    public float eachTime = 0.02f;
    public float maxSpeedCount = 4;

    // The entries of the first and of the last row stay where they are; only those between are recycled.
    private readonly List<BaseLoopListItem> fItem = [], itemList = [], lItem = [];
    private readonly List<SceneObject> splitLineList = [];
    private readonly Dictionary<ListItemName, List<BaseLoopListItem>> disableList = [];

    [State] private ScrollView? scrollView;
    [State] private UiRect? panel;
    [State] private UiRect content = null!;
    [State] private List<object>? dataList;
    [State] private UIEffectDialog? effectDialog;
    [State] private Action? OnDone;
    [State] private Vector3 initPos;
    [State] private Vector2 anchors = new(0.5f, 1);
    [State] private int itemN, contentItemN, itemIdx, lastRow;
    [State] private bool hasTakenFocus;

    /// <summary>It has found its scroll view and its dialog.</summary>
    [State] private bool isFirst;

    /// <summary>The fill is complete: entries may be recycled.</summary>
    [State] private bool isBone;

    /// <summary>The dialog around it has opened.</summary>
    [State] private bool isShow;

    /// <summary>A fill was asked for and hasn't ended; being hidden only interrupts it.</summary>
    [State] private bool isFilling;

    /// <summary>Grows whenever a fill starts or is given up, so that whoever is under way notices.</summary>
    [State] private int fills;

    /// <summary>What the entries are that stand in the list now.</summary>
    [State] private ListItemName kind;

    private bool IsVertical => listDirection == ListDirection.Vertical;
    private float Pitch => IsVertical ? cellHeight : cellWidth;

    /// <summary>A recycling pass has run since the last fill.</summary>
    public bool IsReady { get; private set; }

    /// <summary>The length of the viewport along the list.</summary>
    public float PanelLength
    {
        get => isFixedRect || panel is null ? panelLength : IsVertical ? panel.Height : panel.Width;
        set => panelLength = value;
    }

    protected override void OnStarted() => Init();

    protected override void OnEnabled()
    {
        if (dataList is not { Count: > 0 }) return;
        if (isFilling) StartFill();
        ListenToDialog();
    }

    protected override void OnDisabled()
    {
        hasTakenFocus = false;
        HideMask();
    }

    protected override void OnDestroyed()
    {
        isShow = false;
        if (!isFirst) return;
        ItemClear();
        if (!effectDialog.Exists()) return;
        effectDialog.onDone -= DialogOpened;
        effectDialog.beforClose -= ClearData;
    }

    private void Init()
    {
        if (isFirst) return;
        isFirst = true;
        scrollView = Host.Parent?.Get<ScrollView>();
        if (scrollView is null) Log.Error("UIScrollView CONTENT IS WRONG LOCATION!!!!");
        panel = scrollView?.Host.Rect;
        if (panel is null) Log.Error("UIPANEL IS NULL!!!!");
        content = Host.AddRect();
        Host.LocalPosition = Vector3.Zero;
        effectDialog = this.GetAbove<UIEffectDialog>();
        ListenToDialog();
    }

    private void ListenToDialog()
    {
        if (!effectDialog.Exists()) return;
        effectDialog.onDone -= DialogOpened;
        effectDialog.onDone += DialogOpened;
        effectDialog.beforClose -= ClearData;
        effectDialog.beforClose += ClearData;
    }

    private void DialogOpened() => isShow = true;

    public void setData(List<object> list, bool isIenum, Action? onDone = null)
    {
        IsIEnumerator = isIenum;
        setData(list, onDone);
    }

    /// <summary>Shows the rows. The list is kept, not copied; an empty one only clears, and then nobody is called back.</summary>
    public void setData(List<object> list, Action? onDone = null)
    {
        Init();
        ItemClear();
        emptyNote.SetShown(list is not { Count: > 0 });
        if (list is not { Count: > 0 }) return;
        dataList = list;
        kind = item;
        InitRect();
        if (item == ListItemName.None)
        {
            Log.Error("item is Null");
            return;
        }
        // A place that follows its rows hasn't grown yet.
        float length = IsVertical && this.GetAbove<FitHeight>() is { } fit ? fit.most : PanelLength;
        contentItemN = (int)MathF.Abs(MathF.Ceiling(length / Pitch));
        int gap = (rowCount - list.Count % rowCount) % rowCount;
        itemN = Math.Min(rowCount * (contentItemN + 2 * dumpItemN + 2) - gap, list.Count);
        itemIdx = 0;
        isBone = IsReady = false;
        isFilling = true;
        OnDone = onDone;
        if (Host.ActiveInTree) StartFill();
    }

    /// <summary>Puts all entries away. Rows and scroll position stay.</summary>
    public void ClearData()
    {
        Init();
        ItemClear();
    }

    private void ItemClear()
    {
        fills++;
        isFilling = false;
        OnDone = null;
        HideMask();
        var pool = disableList.Opt(kind);
        foreach (var group in (ReadOnlySpan<List<BaseLoopListItem>>)[fItem, itemList, lItem])
        {
            foreach (var entry in group)
            {
                if (!entry.Exists()) continue;
                entry.Host.Active = false;
                pool.Add(entry);
            }
            group.Clear();
        }
        RemoveSplitLines();
    }

    public void RefreshItemData() => Tell(static entry => entry.RefreshData());

    /// <summary>Calls all entries until one of them answers by filling or clearing the list.</summary>
    private void Tell(Action<BaseLoopListItem> call)
    {
        int number = fills;
        foreach (var entry in (BaseLoopListItem[])[.. itemList, .. fItem, .. lItem])
        {
            call(entry);
            if (number != fills) return;
        }
    }

    /// <summary>All live entries: first row, recycled ones, last row.</summary>
    public BaseLoopListItem[] GetItemList() => [.. fItem, .. itemList, .. lItem];

    public int GetDataLength() => dataList?.Count ?? 0;

    /// <summary>The entry that shows a row now, or null when the row is out of sight.</summary>
    public BaseLoopListItem? GetItem(int index) => Array.Find(GetItemList(), entry => entry.itemIndex == index);
}
