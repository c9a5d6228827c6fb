/*
 * Turns through the notices of the activity list in a carousel and opens the view that the shown
 * one leads to. Show checks the unlock and the count before it opens the dialog; SetData then
 * fetches the list afresh and gives the carousel Draw, which fills texts, picture and button for
 * an index. The jump reads its target from goToBtn, so it depends on Draw having run for the
 * notice in sight. ResumeUI fetches the list again after a pause.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The pictures of the notices, which take turns. Each leads to what it tells of.</summary>
public class NoticeDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Activity/NoticeDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_Notice, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Carousel carousel;
    public RawImage rawPicture;
    public SceneObject goLoading;
    public Text txtShortDesc, txtDetail;
    public TaskGoToButton goToBtn;

    [State] private List<ActivityInfo> notices = [];

    private static SystemFunc? Func => Client.Activity.GetFunc(ActivityType.Notice);

    public static void Show() => Show(true);

    public static void Show(bool isShowTip)
    {
        if (!Func.CheckUnlocked()) return;
        if (Client.Activity.GetActivityList(ActivityType.Notice).Count > 0) UI.Dialog.ShowUI<NoticeDialog>(ThisInfo, null);
        else if (isShowTip) TextTip.Show("未查询到" + Func?.DisplayName);
    }

    public override void SetData()
    {
        notices = Client.Activity.GetActivityList(ActivityType.Notice);
        carousel.SetData(notices.Count, Draw, _ => TaskGoToButton.GoTo(goToBtn.strGotoViewName, goToBtn.strGotoViewArgs));
        // The list can have emptied since Show looked, or during a pause, and then the dialog
        // closes again.
        if (notices.Count > 0) return;
        TextTip.Show("未查询到" + Func?.DisplayName);
        UI.Dialog.AfterChange(CloseIfOnTop);
    }

    public override void PauseUI()
    {
        base.PauseUI();
        carousel.StopShowPics();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        SetData();
    }

    public void Turn(int steps) => carousel.Turn(steps);

    private void Draw(int index)
    {
        var notice = notices[index];
        notice.Read();
        txtShortDesc.Value = notice.ShortDesc;
        txtDetail.Value = notice.Detail;
        // Asked again when the download ends, by the carousel's index at that time, so a late
        // picture can't cover another notice. Past the end of a shortened list, the drawn notice
        // serves.
        rawPicture.ShowWhenLoaded(() => (notices.ElementAtOrDefault(carousel.ShowIndex) ?? notice).NoticePic, goLoading);
        goToBtn.SetData(notice.GotoViewName, notice.GetGotoViewArgs(), notice.GotoBtnText);
        goToBtn.SetShown(notice.GotoViewName.Length > 0);
    }
}
