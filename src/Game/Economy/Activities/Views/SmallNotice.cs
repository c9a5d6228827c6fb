/*
 * Fills the advert carousel with activities whose picture is loaded. RefreshList runs when the
 * component appears and when one of three activity events comes; it shows what is there and
 * requests the rest. Fill rebuilds myItemList, whose indexes Draw and Open then use, so list and
 * carousel must change together.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The adverts of the activities on the main screen. One whose picture can't be had is passed over.</summary>
public class SmallNotice : Component
{
    public SceneObject goThis;
    public Carousel carousel;
    public RawImage rawPicture;
    public Text txtName;

    [State] private List<ActivityInfoBase> myItemList = [];

    private static List<ActivityInfoBase> Notices => Client.Activity.GetAllShowActivity(ActivityShowType.All);

    public void RefreshList()
    {
        Fill();
        // Fill runs again for each picture that comes, so the carousel grows bit by bit.
        foreach (var notice in Notices.Where(notice => notice.AdvPic is { Pic: null, URL.Length: > 0 })) notice.AdvPic.LoadAsync(Fill);
    }

    public void Next() => carousel.Turn(1);

    protected override void OnEnabled()
    {
        this.ListenWhileShown(RefreshList, EventEnum.System_ActivityInited, EventEnum.System_CarnivalInited, EventEnum.System_LimitHeroInited);
        RefreshList();
    }

    private void Fill()
    {
        // A download may end after the component is gone or hidden.
        if (!this.Exists() || !Host.ActiveInTree) return;
        myItemList = Notices.FindAll(notice => notice.AdvPic.Pic is not null);
        goThis.Active = myItemList.Count > 0;
        carousel.SetData(myItemList.Count, Draw, Open);
    }

    private void Draw(int index)
    {
        rawPicture.Show(myItemList[index].AdvPic.Pic);
        txtName.Value = myItemList[index].Title;
    }

    private void Open(int index)
    {
        var activity = myItemList[index];
        // Without a function there is nothing to unlock, and the activity goes on to the board.
        if (Client.Activity.GetFunc(activity.ShowType) is { Unlocked: false } func) TextTip.Show(func.Description);
        else if (activity.Type != ActivityType.TVScan) ActivityBoard.Show(activity);
    }
}
