/*
 * Shows text and picture notices between login and entry screen. Show passes the agreement,
 * queries the notices and opens the board or moves on to EnterServer; SetData then gives each page
 * its own list. GameNoticeText refills the items it already has and adds missing ones, while
 * GameNoticePic loads its pictures first and then turns through them on a repeating timer.
 * HideItem releases the notices when the board goes, and Show queries again at the next opening.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>The board of notices between login and game.</summary>
public class GameNotice : LoadUI
{
    public const string ITEM_NAME = "UI/Load/GameNotice";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Load_GameNotice, [UIItemName.LOAD_HOMEPAGE, ITEM_NAME]);

    public GameNoticePic PicPage;
    public GameNoticeText TextPage;
    public SceneObject goNoNotice;

    /// <summary>From the login to the entry screen: the agreement, then the notices when there are any.</summary>
    /// <param name="force">The player asks for the board, also when it is empty.</param>
    public static void Show(bool force) => UserAgreement.Show(() => Client.Notice.QueryNotice(isSuccess =>
    {
        // A failed query leads to the entry screen even when forced. A successful one with no
        // notices opens the board only when forced, and goNoNotice is then what it shows.
        if (isSuccess && (force || Client.Notice.Count > 0)) UI.Load.ShowUI<GameNotice>(ThisInfo);
        else EnterServer.Show();
    }));

    public override void SetData()
    {
        var txtNotices = Client.Notice.GetNoticeList(NoticeType.Text);
        var picNotices = Client.Notice.GetNoticeList(NoticeType.Pic);
        TextPage.Host.Active = txtNotices.Count > 0;
        TextPage.SetInfo(txtNotices);
        PicPage.Host.Active = picNotices.Count > 0;
        PicPage.SetInfo(picNotices);
        goNoNotice.Active = txtNotices.Count + picNotices.Count == 0;
    }

    public void ShowEnterServer() => EnterServer.Show();

    public override void HideItem(Action? onDone = null)
    {
        Client.Notice.ReleaseNotices();
        base.HideItem(onDone);
    }
}

/// <summary>Titles that open to their texts.</summary>
public class GameNoticeText : Component
{
    public SceneObject tabText;
    [State] private readonly List<GameNoticeTextItem> items = [];

    public void SetInfo(List<NoticeInfo> infos)
    {
        for (int i = 0; i < infos.Count; i++)
        {
            // AddNotice appends, so items.Count grows in step with i and item i belongs to notice
            // i. With three items and five notices, 0 to 2 are refilled and 3 and 4 are added.
            if (i == items.Count)
            {
                AddNotice(infos[i], i);
                continue;
            }
            items[i].Host.Active = true;
            items[i].SetInfo(infos[i], i);
        }
        // Surplus items are hidden, not destroyed, and serve again when a longer list comes.
        foreach (var unused in items.Skip(infos.Count)) unused.Host.Active = false;
    }

    public void AddNotice(NoticeInfo info, int index)
    {
        var item = Templates.CopyInto(UI.Ins.LoadMenuAsObject(nameof(ListItemName.GameNoticeItem))!, tabText).Get<GameNoticeTextItem>()!;
        item.SetInfo(info, index);
        items.Add(item);
    }
}

public class GameNoticeTextItem : Component
{
    public SceneObject goContent;
    public Text txtTitle, txtContent;

    public void SetInfo(NoticeInfo info, int index)
    {
        // Only the first notice starts open. This also closes a reused item that the player had
        // opened before.
        goContent.Active = index == 0;
        txtTitle.Value = info.Title;
        txtContent.Value = info.Content;
    }

    public void ShowContent()
    {
        goContent.Active = !goContent.Active;
        // When the list has its new height.
        this.Delay(this.Get<FocusScrollViewItem>()!.UpdatePos, 0.1f);
    }
}

/// <summary>Pictures that take turns.</summary>
public class GameNoticePic : Component
{
    private const float Seconds = 3;

    public RawImage rawPic;
    public SceneObject goLoading, goBottom;

    /// <summary>The first point; the others are made like it.</summary>
    public SceneObject goPoint;

    /// <summary>
    /// PicNotices is the list being shown, null while pictures load; awaited is the list last given
    /// to SetInfo. Start compares the references, so a late answer for an earlier list is ignored.
    /// </summary>
    [State] private List<NoticeInfo>? PicNotices, awaited;
    [State] private readonly List<Image> imgPoints = [];
    [State] private int ShowIndex = -1;

    /// <summary>The turns begin when the last picture has come.</summary>
    public void SetInfo(List<NoticeInfo> info)
    {
        // Stops the turns of an earlier opening first; otherwise the old timer would run beside
        // the new one and the pictures would change too often.
        this.CancelDelay(nameof(ShowPics));
        PicNotices = null;
        awaited = info;
        goLoading.Active = true;
        rawPic.Host.Active = false;
        // The flag is true for the last notice only. For an empty list the body, and with it
        // info[^1], never runs, so PicNotices stays null and no turns begin.
        foreach (var notice in info) notice.LoadPic(notice == info[^1], () => Start(info));
    }

    private void Start(List<NoticeInfo> info)
    {
        // The player may have left the board while the picture was on its way, or opened it anew.
        if (!this.Exists() || info != awaited) return;
        PicNotices = info;
        InitPoint();
        // With -1 the call below lands on picture 0; for three pictures the timer then gives 1, 2,
        // 0.
        ShowIndex = -1;
        ShowPics();
        this.Repeat(ShowPics, Seconds, Seconds);
    }

    public void InitPoint()
    {
        if (PicNotices is null) return;
        // The point from the scene counts as number 0, and copies are made only for the rest.
        // Points are kept: after four pictures a list of two hides the last two.
        if (imgPoints.Count == 0) imgPoints.Add(goPoint.Get<Image>()!);
        while (imgPoints.Count < PicNotices.Count) imgPoints.Add(Templates.CopyInto(goPoint, goBottom).Get<Image>()!);
        for (int i = 0; i < imgPoints.Count; i++) imgPoints[i].Host.Active = i < PicNotices.Count;
    }

    public void ShowPics()
    {
        if (PicNotices is null) return;
        ShowIndex = (ShowIndex + 1) % PicNotices.Count;
        var picture = PicNotices[ShowIndex].Pic.Pic;
        // A picture that is missing still takes its turn, with the loading sign in its place.
        goLoading.Active = picture is null;
        rawPic.Host.Active = picture is not null;
        if (picture is not null) rawPic.Show(picture);
        for (int i = 0; i < PicNotices.Count; i++)
            imgPoints[i].Sprite = AtlasManager.GetSprite(i == ShowIndex ? "Frame_BG_Point" : "Frame_BG_Point1", true);
    }

    public void OpenURL()
    {
        // The index is -1 until the first picture is shown, and a notice without an address does
        // nothing when tapped.
        if (PicNotices is not null && ShowIndex >= 0 && PicNotices[ShowIndex].URL is { Length: > 0 } url) Links.Open(url);
    }
}
