/*
 * Holds the dialogs that take a hero through training: choosing him, choosing the way, and
 * comparing his level afterwards. Each has a static Show that stores its arguments in the dialog
 * or draws them there, and the two choices come back through callbacks. In the first, a tapped
 * cell starts a flight, and only Finish turns the hero into the choice that btnOk passes on. In
 * the second, a list cell finds its dialog with GetAbove, and Choose accepts the way only when it
 * is unlocked and its cost is held.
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
    private List<HeroInfo> heroList = [];
    private Action<HeroInfo>? OnClickOK;
    private HeroInfo? choseInfo;

    /// <summary>
    /// The flying icon's visibility doubles as the busy flag: Fly shows it, Finish hides it, and in
    /// between taps and OK are ignored.
    /// </summary>
    private bool isMove => flyIcons.Host.Active;

    public static void Show(List<HeroInfo> heroes, Action<HeroInfo> ok) =>
        UI.Dialog.ShowWith<HomePracticeChoseDialog>(ThisInfo, dialog => (dialog.heroList, dialog.OnClickOK) = (heroes, ok));

    public override void SetData()
    {
        (choseInfo, goHeroIcon.Host.Active, flyIcons.Host.Active) = (null, false, false);
        TagChoesCurre(0);
    }

    /// <param name="id">0 for all careers.</param>
    public void TagChoesCurre(int id) => scrollContent.setData([.. heroList.Where(hero => id == 0 || hero.Data.Data.Career?.ID == id)], () =>
    {
        foreach (var cell in scrollContent.GetItemList().OfType<HeroSimplyItem>()) cell.OnClick = OnClickHero;
    });

    public void btnOk()
    {
        if (isMove) return;
        if (choseInfo is not { } hero)
        {
            TextTip.Show("请选择英雄");
            return;
        }
        // Must come before the callback: if that opens the next dialog, this one is no longer on
        // top and would stay.
        CloseIfOnTop();
        OnClickOK?.Invoke(hero);
    }

    private void OnClickHero(HeroSimplyItem cell)
    {
        if (isMove || cell.info is not { } hero) return;
        flyIcons.Fly(hero, cell.Host, goHeroIcon.Host, () =>
        {
            (choseInfo, goHeroIcon.Host.Active) = (hero, true);
            goHeroIcon.SetData(hero);
        });
    }
}

/// <summary>A hero's icon on its way from one element to another; hidden at other times.</summary>
public class CommonHeroFlyItem : Component
{
    public CommonHeroIconBase heroIcon;
    [Own] public TweenPosition tweenPosition;
    private Action? onDone;

    public void Fly(HeroInfo hero, SceneObject from, SceneObject to, Action onArrival)
    {
        (Host.Active, onDone) = (true, onArrival);
        heroIcon.SetData(hero);
        (tweenPosition.from, tweenPosition.to) = (from.Position, to.Position);
        // The ends are set before this, so the icon starts at the new cell and not on the last
        // flight's path.
        tweenPosition.ResetToBeginning();
        tweenPosition.PlayForward();
    }

    public void Finish()
    {
        Host.Active = false;
        onDone?.Invoke();
    }
}

/// <summary>How he is to train.</summary>
public class HomePracticeItemDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_HomePracticeItems, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Home/HomePracticeItemDialog"]);

    public LoopListContent lplItems;
    private Action<PracticeItem>? OnClick;

    public static void Show(Action<PracticeItem> onChosen) => UI.Dialog.ShowWith<HomePracticeItemDialog>(ThisInfo, dialog => dialog.OnClick = onChosen);

    public override void SetData() => lplItems.setData([.. Client.Home.PracticeItem.Values]);

    /// <summary>
    /// The lock is tested first, so a locked way whose cost is also lacking reports only the level.
    /// A refusal leaves the dialog open for another try.
    /// </summary>
    public void Choose(PracticeItem way)
    {
        if (!way.IsUnlock) TextTip.Show($"需要修炼池等级到达{way.UnlockLv}");
        else if (!way.CostItem.IsHeld()) TextTip.Show($"物品{way.CostItem.Data?.Name}不足");
        else
        {
            OnClick?.Invoke(way);
            CloseIfOnTop();
        }
    }
}

public class HomePracticePropItem : BaseLoopListItem
{
    public Image imgIcon, imgCost, imgSelect;
    public Text txtName, txtTime, txtCost;
    [State] private PracticeItem data;

    /// <summary>
    /// The row is kept in data because BtnChoose needs it later; obj must be a PracticeItem, or the
    /// cast throws.
    /// </summary>
    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        data = (PracticeItem)obj;
        imgIcon.Show(data.Icon);
        imgCost.Show(data.CostItem.Data?.Icon.Content);
        (txtName.Value, txtTime.Value) = (data.Name, DateTimeExt.toDayHourMinSceStr(data.Time));
        // If the cost has no catalogue item, the held amount counts as 0.
        txtCost.ShowCost(data.CostItem.Amount, data.CostItem.Data?.NowAmount ?? 0, $"X{data.CostItem.Amount}");
        UIGrey.SetGreyMaterail(imgSelect, !data.IsUnlock);
    }

    public void BtnChoose() => this.GetAbove<HomePracticeItemDialog>()?.Choose(data);
}

/// <summary>A hero before and after his training.</summary>
public class HomeFinishPracticDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_HomeFinishPractic, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Home/HomeFinishPracticDialog"]);

    public CommonHeroIconBase heroIcon;
    public Text txtBfLvl, txtNwLvl, txtBfExp, txtNwExp;

    /// <summary>
    /// Both levels are read here at once, so before has to be a copy taken ahead of the change; one
    /// shared object would show the same numbers twice.
    /// </summary>
    public static void Show(HeroInfo hero, LevelModel before, LevelModel now) => UI.Dialog.ShowWith<HomeFinishPracticDialog>(ThisInfo, dialog =>
    {
        dialog.heroIcon.SetData(hero);
        (dialog.txtBfLvl.Value, dialog.txtNwLvl.Value) = ($"等级：{before.Level}", $"等级：{now.Level}");
        (dialog.txtBfExp.Value, dialog.txtNwExp.Value) = ($"经验：{before.NowLevelExp}", $"经验：{now.NowLevelExp}");
    });
}
