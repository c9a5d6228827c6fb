/*
 * Shows the activities of one menu. Show(type) queries the server and opens the board on the first
 * activity of the sorted list. Choosing a tab, moving by button, resuming and a finished query all
 * lead to SetData(), which matches the current choice against the list and then has UpdateList
 * draw the strip and RefreshShowPage the page. Four kinds of draw have boards of their own, loaded
 * on first use and kept in AbNormalDic; other activities share NormalActivity.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The activities of one menu: a strip to choose from, and below it the page of the chosen one.</summary>
public class ActivityBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Activity/ActivityBoard";
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Activity, ITEM_NAME, isNotCloseClear: true);

    private const int StripLength = 5;

    public static ActivityBoard? instance => Newest.Of<ActivityBoard>();

    public Text txtTitle;
    public ActivityNormalPage NormalActivity;
    public SceneObject activityContent, goEmpty, posAbnormalParent;
    public ActivityItem tab;

    /// <summary>
    /// Keyed by template path, so a board is copied once and afterwards only switched on and off.
    /// </summary>
    [State] private readonly Dictionary<string, SceneObject> AbNormalDic = [];
    [State] private List<ActivityInfoBase> activityInfos = [];
    [State] private int firstInStrip;

    [State] public ActivityShowType ShowType { get; private set; }
    [State] public ActivityInfoBase? CurrentInfo { get; private set; }

    public static void Show() => Show(ActivityShowType.Normal);

    public static void Show(ActivityShowType type)
    {
        if (!Client.Activity.GetFunc(type).CheckUnlocked()) return;
        Client.Activity.QueryActivity(Completion.OnSuccess(() =>
        {
            if (Client.Activity.GetAllShowActivity(type) is [var first, ..]) Show(first);
            else TextTip.Show("未查询到活动");
        }));
    }

    public static void Show(ActivityInfoBase? activity)
    {
        if (activity is not null) UI.Dialog.ShowUI<ActivityBoard>(ThisInfo, board => board.SetData(activity));
    }

    /// <summary>Goes by the number: a query may have replaced the record. One that is finished stays on the page until he turns to another.</summary>
    public override void SetData()
    {
        txtTitle.Value = Client.Activity.GetFunc(ShowType)?.DisplayName ?? "";
        var finished = CurrentInfo is ActivityInfo { IsGetAllRewards: true } ? CurrentInfo : null;
        // While the finished activity is still in the held list, that list is kept as it is. A
        // fresh one might lack it, and its tab would vanish under the player.
        if (finished is null || !activityInfos.Contains(finished)) activityInfos = Client.Activity.GetAllShowActivity(ShowType);
        // Compares type as well as number, because the list mixes activities with draws from other
        // modules. Without a match the finished one stays, then the first is taken; an empty list
        // gives null.
        CurrentInfo = activityInfos.Find(activity => activity.ID == CurrentInfo?.ID && activity.Type == CurrentInfo.Type)
            ?? finished ?? activityInfos.FirstOrDefault();
        UpdateList();
        RefreshShowPage();
    }

    public void SetData(ActivityInfoBase activity)
    {
        CurrentInfo = activity;
        // Must be set before SetData(), which picks the list and the title by it.
        ShowType = activity.ShowType;
        SetData();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        SetData();
    }

    public void BtnMove(int step)
    {
        int at = activityInfos.IndexOf(CurrentInfo!), count = activityInfos.Count;
        // Wraps at both ends: with four activities, -1 from index 0 gives 3, and +1 from index 3
        // gives 0. A current one that is not in the list leads to the first.
        if (count > 1) SetData(activityInfos[at < 0 ? 0 : (at + step + count) % count]);
    }

    /// <summary>The day's query may end or replace what is on the page.</summary>
    protected override void OnEnabled() => this.ListenWhileShown(SetData, EventEnum.System_ActivityInited);

    private void UpdateList()
    {
        int chosen = Math.Max(0, activityInfos.IndexOf(CurrentInfo!));
        // The inner clamp moves the strip just far enough to include the chosen tab, the outer one
        // keeps it within the list. With 8 activities, a start of 0 and index 6 chosen, the inner
        // range is 2 to 6 and gives 2; the outer range of 0 to 3 leaves it.
        firstInStrip = Math.Clamp(Math.Clamp(firstInStrip, chosen - StripLength + 1, chosen), 0, Math.Max(0, activityInfos.Count - StripLength));
        goEmpty.Active = CurrentInfo is null;
        activityContent.ShowCopies(tab, activityInfos.Skip(firstInStrip).Take(StripLength), (cell, one) => cell.Show(one, one == CurrentInfo, SetData));
    }

    private void RefreshShowPage()
    {
        string? draw = CurrentInfo?.Type switch
        {
            ActivityType.LuckyCat => "UI/Dialog/Activity/LuckyCatBoard",
            ActivityType.Devotion => "UI/Dialog/Activity/DevotionValueBoard",
            ActivityType.LuckyOne => "UI/Dialog/Activity/LuckyOneBoard",
            ActivityType.Turntable => "UI/Dialog/Activity/TurnTableBoard",
            _ => null,
        };
        // With no draw chosen, draw is null and equals no path, so all of these boards go off.
        foreach (var (path, board) in AbNormalDic) board.Active = path == draw;
        NormalActivity.Host.Active = draw is null && CurrentInfo is ActivityInfo;
        if (draw is null) NormalActivity.SetData(CurrentInfo as ActivityInfo);
        else if (!AbNormalDic.ContainsKey(draw)) AbNormalDic[draw] = Templates.CopyInto(UResources.Load<SceneObject>(draw)!, posAbnormalParent);
    }
}

/// <summary>The picture and name of an activity to choose.</summary>
[UiElement]
public class ActivityItem : Component
{
    public RawImage imgIcon;
    public SceneObject imgSelect;
    public Text txtName;
    public CommonRedPoint redPoint;

    [State] private ActivityInfoBase? info;
    [State] private Action<ActivityInfoBase>? onChosen;

    public void Show(ActivityInfoBase activity, bool isChosen, Action<ActivityInfoBase> chosen)
    {
        info = activity;
        onChosen = chosen;
        txtName.Value = activity.Title;
        imgSelect.Active = isChosen;
        redPoint.SetData(activity.NotifyMark);
        // The function reads the field when it is called, so a cell that has since been given
        // another activity shows that one's picture.
        imgIcon.ShowWhenLoaded(() => info.IconPic);
    }

    public void Choose() => onChosen?.Invoke(info!);
}
