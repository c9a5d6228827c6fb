namespace GameUI;

using Engine;
using GameClient;

/// <summary>
/// A draw that is a menu of its own, or a page of the activity board, whose place it then fills. No layer opens a page, so it fills itself
/// whenever it appears.
/// </summary>
public abstract class DrawBoard : DialogUI
{
    /// <summary>Name and way back of the menu, and everything else.</summary>
    public SceneObject goMenu, page;

    protected static void ShowRanking(string title, List<IPlayerLeader>? rows)
    {
        if (rows is not null) CommonRankingDialog.Show(title, rows, ListItemName.CommonRankingItem);
    }

    /// <param name="endless">What it says of an activity without an end.</param>
    protected static void CountDownToEnd(Text label, ActivityInfoBase activity, string endless) =>
        label.CountDown(() => activity.EndTime - Client.System.NowTimeStamp, left => "距活动结束还剩：" + (activity.EndTime == 0 ? endless : GetLeftTime(left)));

    protected override void OnCreated()
    {
        if (this.GetAbove<ActivityBoard>() is null) return;
        goMenu.Active = false;
        Host.Rect!.Stretch();
        page.Rect!.Stretch();
    }

    public static string GetLeftTime(long seconds) =>
        seconds > 0 ? TimeSpan.FromSeconds(seconds).ToString(@"dd'天 'hh' : 'mm' : 'ss", System.Globalization.CultureInfo.InvariantCulture) : "已结束";
}
