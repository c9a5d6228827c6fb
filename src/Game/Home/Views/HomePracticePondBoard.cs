/*
 * Shows the places of a mansion's practice pond and lets the owner unlock them, put heroes in and
 * take them out. The board fills the list in SetData and refreshes its cells on each Draw. A
 * cell's buttons act on its own place; putting in chains two dialogs, hero and then way, before
 * the request goes out. Unlocking and putting in end in Then, which refreshes the whole screen,
 * while finishing refreshes the cell.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The pond of a mansion, with its places.</summary>
public class HomePracticePondBoard : HomeBuildingScreen
{
    public static readonly BaseUIInfo ThisInfo = Describe(UIType.Menu_HomePracticePond, "HomePracticePondBoard");

    public LoopListContent scrollContent;

    protected override SystemFunc? Func => Client.Home.GetPracticeFunc();

    public static void Show(PracticePondInfo info) => Open<HomePracticePondBoard>(ThisInfo, info.Home);

    public override void SetData()
    {
        // Filled before the base call, which can lead to Draw, where the cells are refreshed.
        // Without a mansion the list is empty.
        scrollContent.setData([.. homeInfo?.PracticePond.PracticeGridInfo ?? []]);
        base.SetData();
    }

    protected override BaseBuildingInfo BuildingOf(HomeInfo home) => home.PracticePond;

    protected override void Draw(HomeInfo home)
    {
        base.Draw(home);
        scrollContent.RefreshItemData();
    }
}

public class PracticePondItem : BaseLoopListItem<PracticeGridInfo>
{
    public SceneObject imgUnlock, imgEmpty, goUnlockBtn, goAddBtn, goFinishBtn, imgUnlockRedPoint, imgFinishRedPoint;
    public Text txtPlace, txtTime;
    public CommonHeroIconBase HeroIcon;
    public ItemAmountTipItem UnlockTip;

    protected override void Draw(PracticeGridInfo place)
    {
        // A countdown or a reply can come when the cell is already gone.
        if (!this.Exists()) return;
        imgUnlock.Active = !place.IsUnlock;
        imgEmpty.Active = place.IsCanPut;
        HeroIcon.Host.Active = txtTime.Host.Active = place.IsHaveHero;
        // The three buttons need IsMy, so a visitor sees a friend's places without them.
        UnlockTip.Host.Active = goUnlockBtn.Active = place.IsMy && !place.IsUnlock;
        goAddBtn.Active = place.IsMy && place.IsCanPut;
        goFinishBtn.Active = place.IsMy && place.IsHaveHero;
        imgUnlockRedPoint.Active = place.IsCanUnlock;
        imgFinishRedPoint.Active = place.IsFinish;
        UIGrey.SetGreyMaterail(goFinishBtn.Get<Image>(), !place.IsFinish);
        txtPlace.Value = place.HeroInfo?.Data.Data.Name ?? (place.IsUnlock ? "空位" : "未解锁");
        UnlockTip.SetData(place.GridData.OpenCost, "解锁");
        if (place.IsHaveHero) HeroIcon.SetData(place.HeroInfo);
        txtTime.CountDown(() => place.LeftPracticTime, left => left > 0 ? CommonUtil.GetFullFormatTime(left) : "解锁完成", RefreshData);
    }

    public void BtnPutIn()
    {
        // The place is kept in a local, so the request goes to the tapped one even if the cell is
        // given another while the dialogs are open.
        var (place, idle) = (info, Client.Me.GetMyHeros().FindAll(hero => hero.IsIdle));
        HomePracticeChoseDialog.Show(idle, hero => HomePracticeItemDialog.Show(way => place.PutInHero(hero.Data.ID, way, Then("开始修炼"))));
    }

    public void BtnFinish()
    {
        if (info is not { IsFinish: true, HeroInfo: { } hero })
        {
            TextTip.Show("修炼未完成");
            return;
        }
        // Copied as numbers, since hero.Level is read again after the reply and is compared with
        // the state before it.
        var before = new HeroLevel(hero.Level.Level, hero.Level.Exp);
        info.PutOutHero(success =>
        {
            RefreshData();
            if (success) HomeFinishPracticDialog.Show(hero, before, hero.Level);
        });
    }

    public void BtnUnlock()
    {
        var (place, cost) = (info, info.GridData.OpenCost);
        if (place.IsCanUnlock)
        {
            NoticeTip.Show(new($"是否愿意花费{cost.Amount}个{cost.Data?.Name}解锁修炼池?", () => place.Unlock(Then("解锁成功"))) { OkText = "确认" });
            return;
        }
        TextTip.Show($"{cost.Data?.Name}数量不足");
        ItemInfoTipDialog.Show(cost.Data);
    }

    /// <summary>
    /// Only success shows the toast, but the refresh follows either way, as long as the cell
    /// exists.
    /// </summary>
    private Action<bool> Then(string toast) => success =>
    {
        if (success) TextTip.Show(toast);
        // What was paid may now be short for another place.
        if (this.Exists()) this.GetAbove<HomeScreen>()?.RefreshInfo();
    };
}
