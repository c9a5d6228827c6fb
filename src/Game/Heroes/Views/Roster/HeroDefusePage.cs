namespace GameUI;

using Engine;
using GameClient;

/// <summary>Holds the page on which heroes are given up by the grade.</summary>
public class HeroDefuseDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HeroDefuse, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/HeroDefuseDialog"]);

    public static void Show()
    {
        if (Client.Hero.GetDefuseFunc().CheckUnlocked()) UI.Dialog.ShowUI<HeroDefuseDialog>(ThisInfo);
    }
}

/// <summary>Gives up several heroes at once, and shows beforehand what will come back. The picks are the page's; its cells only show them.</summary>
[UiElement]
public class HeroDefusePage : Component
{
    /// <summary>From this rank on nobody is given up without a question.</summary>
    private const int HighRank = 3;

    public static HeroDefusePage? instance => Newest.Of<HeroDefusePage>();

    public LoopListContent looplistDefuse;
    public HeroDefuseGradeItem[] gradeItemList;

    /// <summary>What the picked ones turn into, and what stands there while there are none.</summary>
    public LoopListContent returns;
    public Text txtCount;

    private readonly List<HeroInfo> defuseHeroList = [];

    public bool HasHighRankHero => HasHighRank(defuseHeroList);

    protected override void OnEnabled()
    {
        this.ListenWhileShown(OnDefuse, EventEnum.Hero_Defuse);
        if (Client.Arena.DefenceTeam is null) Client.Arena.RefreshDefenceTeam();
        SetDefuseListData();
    }

    /// <summary>Nobody is picked afterwards.</summary>
    public void SetDefuseListData()
    {
        defuseHeroList.Clear();
        foreach (var grade in gradeItemList) grade.SetSelected(false);
        looplistDefuse.setData([.. Client.Me.GetMyHeros()]);
        ShowReturns();
    }

    public void OnDefuse(EventEnum e, object?[] arg) => SetDefuseListData();
    public bool Contains(HeroInfo info) => defuseHeroList.Contains(info);

    public void Toggle(HeroInfo info)
    {
        if (defuseHeroList.Remove(info)) ShowPicks();
        else if (ChosenHeroItem.Refusal(info) is { } refusal) TextTip.Show(refusal);
        else
        {
            defuseHeroList.Add(info);
            ShowPicks();
        }
    }

    /// <summary>Picks all heroes of a grade who can be spared, or puts them back.</summary>
    public void SelectHeroGrade(bool isSelected, int grade)
    {
        var heroes = Client.Me.GetMyHeros().FindAll(hero => hero.Data.Data.InitRank == grade);
        if (isSelected) defuseHeroList.AddRange(heroes.FindAll(hero => !Contains(hero) && ChosenHeroItem.Refusal(hero) is null));
        else defuseHeroList.RemoveAll(heroes.Contains);
        ShowPicks();
    }

    private void ShowPicks()
    {
        looplistDefuse.RefreshItemData();
        ShowReturns();
    }

    private void ShowReturns()
    {
        txtCount.Value = $"已选{defuseHeroList.Count}名";
        returns.setData([.. Returns(defuseHeroList)], false);
    }

    private static List<RewardItemInfo> Returns(List<HeroInfo> heroes) =>
        [.. Client.Hero.CalcDefuseConvert(heroes)!.Where(line => line is { Data: not null, Amount: > 0 })
            .GroupBy(line => line.Data!.ID, (id, lines) => new RewardItemInfo(id, lines.Sum(line => line.Amount)))];

    public void BtnDefuse()
    {
        if (defuseHeroList.Count == 0) TextTip.Show("未选择英雄");
        else GiveUp([.. defuseHeroList], needsRoom: true, (rewards, equips) => GetItemDialog.Show("分解返还", rewards, equips));
    }

    /// <summary>Asks first if there is somebody of a high rank among them.</summary>
    /// <param name="needsRoom">True refuses when their worth doesn't fit into the bag; false lets the rest come by mail.</param>
    internal static void GiveUp(List<HeroInfo> heroes, bool needsRoom, Action<List<RewardItemInfo>, List<EquipInfo>> onDone)
    {
        if (HasHighRank(heroes)) NoticeTip.Warn(new("将分解选中的英雄，<color=\"#AC302DFF\">包含高品质英雄</color>，是否继续？", Send));
        else Send();

        void Send()
        {
            if (!needsRoom || UI.Interface.CheckRoom(Returns(heroes))) Client.Hero.Defuse(heroes, (success, rewards, equips) =>
            {
                if (!success) return;
                LeaveFaces(heroes);
                onDone(rewards, equips);
            });
        }
    }

    private static bool HasHighRank(List<HeroInfo> heroes) => heroes.Exists(hero => hero.Rank >= HighRank);

    /// <summary>The faces of those of whom nobody is left can't be worn any more.</summary>
    private static void LeaveFaces(List<HeroInfo> gone)
    {
        foreach (var head in Client.Player.GetHeadIconList()) head.CheckNotify();
        var heroes = Client.Me.GetMyHeros();
        if (gone.Exists(IsWorn) && !heroes.Exists(IsWorn) && heroes is [var first, ..]) Client.Me.ChangeAvatar(first.Data.Data.Icon.Content.ID, null);

        static bool IsWorn(HeroInfo hero) => hero.Data.Data.Icon.Content.SpriteName == Client.Me.Avatar.Content.SpriteName;
    }
}

/// <summary>A hero whom a tap picks to be given up.</summary>
public class HeroDefuseItem : BaseLoopListItem<HeroInfo>, IPointerClick
{
    public CommonHeroIconBase heroIcon;
    public SceneObject goSelected, goMultiSelect;

    protected override void Draw(HeroInfo hero)
    {
        Host.Name = $"{hero.Data.ID}";
        heroIcon.SetData(hero);
        heroIcon.goWorking.SetShown(hero.IsWorking || hero.IsInHook);
        goMultiSelect.Active = ChosenHeroItem.Refusal(hero) is null;
        goSelected.Active = HeroDefusePage.instance?.Contains(hero) == true;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (heroIcon.info is { } info) HeroDefusePage.instance?.Toggle(info);
    }
}

/// <summary>Picks a whole grade of heroes.</summary>
[UiElement]
public class HeroDefuseGradeItem : Component, IPointerClick
{
    public int Grade;
    public Image imgBk, imgName;
    public SceneObject goSelected;

    protected override void OnCreated() => HeroGradeItem.ShowGrade(Grade, imgBk, imgName);

    public void SetSelected(bool isSelect) => goSelected.Active = isSelect;

    public void OnPointerClick(PointerEvent e)
    {
        SetSelected(!goSelected.Active);
        HeroDefusePage.instance?.SelectHeroGrade(goSelected.Active, Grade);
    }
}
