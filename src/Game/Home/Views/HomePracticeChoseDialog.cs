/*
 * Lets the player pick one hero from a list that the caller supplies. Show hands over the heroes
 * and a callback, SetData clears the last choice and lists all careers, and a tab narrows the list
 * to one. A tapped cell sends an icon flying to the choice slot, and the hero counts as chosen
 * only when Finish reports the arrival. btnOk then closes the dialog and passes him on.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Who is to train.</summary>
public class HomePracticeChoseDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_HomePracticeHero, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Home/HomePracticeChoseDialog"]);

    public LoopListContent scrollContent;
    public CommonHeroIconBase goHeroIcon;
    public CommonHeroFlyItem flyIcons;
    public HomeCareerTab[] careerTabs;
    private List<HeroInfo> heroList = [];
    private Action<HeroInfo>? OnClickOK;
    private HeroInfo? choseInfo;
    private int? currentType;

    private bool isMove => flyIcons.Host.Active;

    public static void Show(List<HeroInfo> heroes, Action<HeroInfo> ok) =>
        UI.Dialog.ShowWith<HomePracticeChoseDialog>(ThisInfo, dialog =>
        {
            dialog.heroList = heroes;
            dialog.OnClickOK = ok;
        });

    public override void SetData()
    {
        choseInfo = null;
        // Null matches no id, so the TagChoesCurre(0) below isn't skipped as a repeat if tab 0 was
        // the last one shown.
        currentType = null;
        goHeroIcon.Host.Active = false;
        flyIcons.Host.Active = false;
        TagChoesCurre(0);
    }

    /// <param name="id">0 for all careers.</param>
    public void TagChoesCurre(int id)
    {
        if (id == currentType) return;
        currentType = id;
        foreach (var tab in careerTabs) tab.goSelected.Active = tab.career == id;
        // With id 3 only heroes of career 3 stay; one without a career shows under 0 alone.
        scrollContent.setData([.. heroList.Where(hero => id == 0 || hero.Data.Data.Career?.ID == id)], isIenum: false, () =>
        {
            foreach (var cell in scrollContent.GetItemList().OfType<HeroSimplyItem>()) cell.OnClick = OnClickHero;
        });
    }

    public void btnOk()
    {
        // During a flight choseInfo is still null or the previous hero, so OK has to wait for the
        // arrival.
        if (isMove) return;
        if (choseInfo is not { } hero)
        {
            TextTip.Show("请选择英雄");
            return;
        }
        // Closed first, because the callback may open a dialog of its own, and then this one would
        // no longer be on top.
        CloseIfOnTop();
        OnClickOK?.Invoke(hero);
    }

    private void OnClickHero(HeroSimplyItem cell)
    {
        if (isMove || cell.info is not { } hero) return;
        flyIcons.Fly(hero, cell.Host, goHeroIcon.Host, () =>
        {
            choseInfo = hero;
            goHeroIcon.Host.Active = true;
            goHeroIcon.SetData(hero);
        });
    }
}

public class HomeCareerTab : Component
{
    public int career;
    public SceneObject goSelected;

    public void Choose() => this.GetAbove<HomePracticeChoseDialog>()?.TagChoesCurre(career);
}

/// <summary>A hero's icon on its way from one element to another; hidden at other times.</summary>
public class CommonHeroFlyItem : Component
{
    public CommonHeroIconBase heroIcon;
    [Own] public TweenPosition tweenPosition;
    private Action? onDone;

    public void Fly(HeroInfo hero, SceneObject from, SceneObject to, Action onArrival)
    {
        Host.Active = true;
        onDone = onArrival;
        heroIcon.SetData(hero);
        tweenPosition.from = from.Position;
        tweenPosition.to = to.Position;
        tweenPosition.ResetToBeginning();
        tweenPosition.PlayForward();
    }

    public void Finish()
    {
        // Hidden before the callback, so that isMove is already false when it runs.
        Host.Active = false;
        onDone?.Invoke();
    }
}
