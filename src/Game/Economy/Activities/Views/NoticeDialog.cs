namespace GameUI;

using Engine;
using GameClient;

/// <summary>The pictures of the notices, which take turns. A swipe or an arrow turns them by hand.</summary>
public class NoticeDialog : DialogUI, IPointerDown, IPointerUp
{
    public const string ITEM_NAME = "UI/Dialog/Activity/NoticeDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_Notice, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    private const float TurnTime = 3, SwipeLength = 100;

    public RawImage rawPicture;
    public Text txtShortDesc, txtDetail;
    public TaskGoToButton goToBtn;
    public SceneObject goBottom;
    public Image goPoint;

    [State] private List<ActivityInfo> notices = [];

    [State] public int ShowIndex { get; private set; }

    public static void Show() => Show(true);

    public static void Show(bool isShowTip)
    {
        var func = Client.Activity.GetFunc(ActivityType.Notice);
        if (!func.CheckUnlocked()) return;
        if (Client.Activity.GetActivityList(ActivityType.Notice).Count > 0) UI.Dialog.ShowUI<NoticeDialog>(ThisInfo, null);
        else if (isShowTip) TextTip.Show("未查询到" + func?.DisplayName);
    }

    public override void SetData()
    {
        notices = Client.Activity.GetActivityList(ActivityType.Notice);
        Turn(0);
    }

    public override void PauseUI()
    {
        base.PauseUI();
        this.CancelDelay(nameof(ShowPics));
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        SetData();
    }

    public void OnPointerDown(PointerEvent e) => this.CancelDelay(nameof(ShowPics));

    public void OnPointerUp(PointerEvent e)
    {
        float way = e.Position.X - e.PressPosition.X;
        if (MathF.Abs(way) >= SwipeLength) Turn(-MathF.Sign(way));
    }

    public void Turn(int steps)
    {
        if (notices.Count == 0) return;
        ShowIndex = (ShowIndex + steps + notices.Count) % notices.Count;
        var notice = notices[ShowIndex];
        notice.Read();
        (txtShortDesc.Value, txtDetail.Value) = (notice.ShortDesc, notice.Detail);
        rawPicture.ShowWhenLoaded(() => (notices.ElementAtOrDefault(ShowIndex) ?? notice).NoticePic);
        goToBtn.SetData(notice.GotoViewName, notice.GetGotoViewArgs(), notice.GotoBtnText);
        goToBtn.SetShown(notice.GotoViewName.Length > 0);
        goBottom.ShowCopies(goPoint, notices, (dot, other) => dot.Sprite = AtlasManager.GetSprite(other == notice ? "Frame_BG_Point" : "Frame_BG_Point1"));
        this.CancelDelay(nameof(ShowPics));
        if (!Client.Config.IsTVMode) this.Delay(ShowPics, TurnTime);
    }

    private void ShowPics() => Turn(1);
}

public class NoticeName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Activity.GetFunc(ActivityType.Notice);
    public override NotifyMark GetNotifyMark() => Client.Activity.NoticeNotifyMark;

    public void Show() => NoticeDialog.Show();
}
