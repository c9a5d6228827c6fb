/*
 * Lists the player's heroes, sorted and filtered by grade, and lets him pick some to give up.
 * Opening, resuming, sorting, filtering and changing the layout all end in UpdateListData, which
 * sorts, and SetHeroListData, which filters and fills the scroll list. The board owns the picks
 * and the heroes spared by hand; its entries reach them through instance. BtnDefuse hands the
 * picks to HeroDefusePage.GiveUp and lists the heroes again once that succeeds. The sort order is
 * kept in the player's preferences, while grades and picks live only in the board.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;
using NorPlugin.Security;

/// <summary>Saved as its number.</summary>
public enum HeroListSortType { Default, BalltePoint, Level, Career, Sexy }

/// <summary>The heroes that the player has, as pictures or as rows, in an order of his choice. Here he can also give them up.</summary>
public class HeroListBoard : DialogUI
{
    private const string SortKey = "HeroListBoard.SortType";

    public const string ITEM_NAME = "UI/Dialog/Character/HeroListBoard";
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_HeroList, ITEM_NAME, hasBorder: false, isNotCloseClear: true);

    private static List<HeroData>? showHeroDataList;

    /// <summary>Its entries reach it through this.</summary>
    public static HeroListBoard? instance => Newest.Of<HeroListBoard>();

    /// <summary>The heroes last listed, whatever their grade; before that everybody there is.</summary>
    public static List<HeroData> ShowHeroDataList
    {
        get => showHeroDataList ??= Client.Me.GetAllHeros(0);
        set => showHeroDataList = value;
    }

    public static List<HeroData> GetOwnHeroList => Client.Me.GetMyHeros().ConvertAll(hero => hero.Data);
    /// <summary>
    /// Except compares the entries by equality and also drops repeated ones.
    /// </summary>
    public static List<HeroData> GetNotownHeroList => [.. Client.Me.GetAllHeros(0).Except(GetOwnHeroList)];

    public SceneObject goDropList, goBtnDefuse, goShowDefuse, goCancleDefuse, goList, goGrid;
    public Text txtTitle, txtSort;
    public LoopListContent scrollContent;
    public CommonRedPoint redPointField;

    /// <summary>The first stands for grade 1.</summary>
    public HeroGradeItem[] gradeItems;

    private readonly List<int> chooseGrades = [];
    private readonly List<HeroInfo> defuseHeros = [];

    /// <summary>Who was taken out of the choice by hand. Scrolling back to him mustn't choose him again.</summary>
    private readonly HashSet<HeroInfo> spared = [];
    private ListItemName listItem = ListItemName.HeroListItem;
    private HeroListSortType sortType;
    /// <summary>
    /// awaitsFocus is set when the board opens and used up by the first list that is filled
    /// afterwards.
    /// </summary>
    private bool isDefuse, awaitsFocus;

    public bool IsDefuse => isDefuse;
    public IReadOnlyList<int> ChooseGrades => chooseGrades;

    public static void Show()
    {
        // Does nothing while the board is already the current menu; the overload with an index
        // calls ShowUI regardless.
        if (UI.Dialog.CurrentMenu != UIType.Menu_HeroList) Show(0);
    }

    /// <param name="index">Ways into the game name one; the board looks the same for all.</param>
    public static void Show(int index) => UI.Dialog.ShowUI<HeroListBoard>(ThisInfo);

    public static string GetSortTypeName(HeroListSortType type) => type switch
    {
        HeroListSortType.BalltePoint => "战力",
        HeroListSortType.Level => "等级",
        HeroListSortType.Career => "职业",
        HeroListSortType.Sexy => "性别",
        _ => "排序",
    };

    protected override void OnCreated()
    {
        // The saved number is cast without a check. One outside the enum is treated like Default,
        // both in the caption and in the sorting.
        sortType = (HeroListSortType)PlayerPrefsAES.GetInt(SortKey);
        txtSort.Value = GetSortTypeName(sortType);
        for (int i = 0; i < gradeItems.Length; i++)
        {
            gradeItems[i].SetData(i + 1);
            // Set after SetData, so that the toggle being switched off there isn't reported to the
            // board.
            gradeItems[i].OnValueChange = OnGradeValueChangea;
            gradeItems[i].Host.Active = true;
        }
    }

    public override void SetData()
    {
        base.SetData();
        txtTitle.Value = Client.Hero.GetFunc()?.DisplayName ?? "";
        awaitsFocus = FocusManager.Ins.Enable;
        // Comes before the list is filled, so that entries drawn now find the choosing ended and
        // no picks left.
        LeaveDefuse();
        RefreshInfo();
    }

    public void RefreshInfo()
    {
        UpdateListData();
        redPointField.SetData(Client.Hero.HeroFieldNotifyMark);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        LeaveDefuse();
        RefreshInfo();
    }

    private void LeaveDefuse()
    {
        isDefuse = false;
        ForgetChoice();
        ShowDefuseButtons();
    }

    private void ForgetChoice()
    {
        defuseHeros.Clear();
        spared.Clear();
    }

    private void ShowDefuseButtons()
    {
        goBtnDefuse.Active = goCancleDefuse.Active = isDefuse;
        // A missing function counts as unlocked here, and BtnShowDefuse judges it the same way.
        goShowDefuse.Active = !isDefuse && Client.Hero.GetDefuseFunc() is null or { Unlocked: true };
    }

    public void UpdateListData()
    {
        var heroes = Client.Me.GetMyHeros();
        // OrderByDescending is stable, so heroes who tie keep their order from GetMyHeros. Those
        // without a career come last when sorted by career.
        IEnumerable<HeroInfo> sorted = sortType switch
        {
            HeroListSortType.BalltePoint => heroes.OrderByDescending(hero => hero.BattlePoint),
            HeroListSortType.Level => heroes.OrderByDescending(hero => (int)hero.Level),
            HeroListSortType.Career => heroes.OrderByDescending(hero => hero.Data.Data.Career?.ID),
            HeroListSortType.Sexy => heroes.OrderByDescending(hero => hero.Data.IsGirl),
            _ => heroes,
        };
        SetHeroListData([.. sorted.Select(hero => hero.Data)]);
    }

    public void SetHeroListData(List<HeroData> list)
    {
        // The whole sorted list is stored before the grades are applied. With grades 3 and 5
        // chosen, only heroes whose InitRank is 3 or 5 are shown; with none chosen, all of them
        // are.
        ShowHeroDataList = list;
        var shown = chooseGrades.Count == 0 ? list : list.FindAll(hero => chooseGrades.Contains(hero.Data.InitRank));
        scrollContent.ClearData();
        // Entry kind and measures are set before setData fills the list. rowCount is how many
        // stand side by side: 4 pictures of 248 take 992, about as much as one row of 1000.
        scrollContent.item = listItem;
        (scrollContent.rowCount, scrollContent.cellHeight, scrollContent.cellWidth) = listItem == ListItemName.HeroListItem
            ? (Client.Config.IsTVMode ? 7 : 4, 372, 248)
            : Client.Config.IsTVMode ? (2, 262, 864) : (1, 290, 1000);
        scrollContent.Host.Active = shown.Count > 0;
        scrollContent.setData([.. shown], FocusFirstHero);
    }

    private void FocusFirstHero()
    {
        // Focus moves only if this dialog is on top and a first entry exists. The flag is cleared
        // either way, so later sorting or filtering doesn't pull the focus back.
        if (awaitsFocus && UI.Dialog.IsOnTop(ThisInfo.Type) && scrollContent.GetItem(0)?.Get<FocusItem>() is { } first) FocusManager.Ins.FocusDelayed(first);
        awaitsFocus = false;
    }

    public void OnGradeValueChangea(bool isOn, int grade)
    {
        // Drops reports that change nothing, so a grade is never in chooseGrades twice.
        if (isOn == chooseGrades.Contains(grade)) return;
        if (isOn) chooseGrades.Add(grade);
        else chooseGrades.Remove(grade);
        // Otherwise a hero whom the new filter hides could stay among those to be given up.
        ForgetChoice();
        UpdateListData();
    }

    public void BtnShowDrop() => goDropList.Active = !goDropList.Active;

    public void BtnSortByType(HeroSortType type)
    {
        goDropList.Active = false;
        // Choosing the present order again only closes the drop-down. A new order keeps the picks,
        // since they are held by hero and not by position.
        if (type.sortType == sortType) return;
        sortType = type.sortType;
        PlayerPrefsAES.SetInt(SortKey, (int)sortType);
        txtSort.Value = type.txtName.Value;
        UpdateListData();
    }

    /// <summary>Between pictures and rows.</summary>
    public void ChangeList()
    {
        listItem = listItem == ListItemName.HeroListItem ? ListItemName.HeroInfoItem : ListItemName.HeroListItem;
        goList.Active = listItem == ListItemName.HeroInfoItem;
        goGrid.Active = listItem == ListItemName.HeroListItem;
        // The choice ends before the list is filled with the other kind of entry, so no picks
        // carry over between layouts.
        if (isDefuse) LeaveDefuse();
        UpdateListData();
    }

    /// <summary>Begins to choose heroes who are given up, or ends it.</summary>
    public void BtnShowDefuse()
    {
        if (Client.Hero.GetDefuseFunc() is { Unlocked: false }) return;
        isDefuse = !isDefuse;
        ForgetChoice();
        RefreshData();
        // The button that was pressed is gone.
        scrollContent.FocusFirst();
    }

    public void RefreshData()
    {
        scrollContent.RefreshItemData();
        ShowDefuseButtons();
    }

    public void BtnDefuse()
    {
        if (!Client.Hero.GetDefuseFunc().CheckUnlocked() || !isDefuse) return;
        if (defuseHeros.Count == 0)
        {
            TextTip.Show("请先选择要分解的英雄！");
            return;
        }
        // A copy is passed on, because defuseHeros may be emptied while the question is open or
        // the answer is still to come.
        HeroDefusePage.GiveUp([.. defuseHeros], needsRoom: false, (rewards, equips) =>
        {
            // The board may be gone by the time the answer comes. The rewards are shown all the
            // same.
            if (this.Exists())
            {
                LeaveDefuse();
                UpdateListData();
            }
            GetItemDialog.Show("分解获得", rewards, equips);
        });
    }

    /// <summary>
    /// Together with RemoveDefuseHero this keeps a hero from being both picked and spared. Adding
    /// him twice leaves a single entry.
    /// </summary>
    public void AddDefuseHero(HeroInfo hero)
    {
        spared.Remove(hero);
        if (!defuseHeros.Contains(hero)) defuseHeros.Add(hero);
    }

    /// <summary>
    /// Marks him as spared even if he wasn't picked.
    /// </summary>
    public void RemoveDefuseHero(HeroInfo hero)
    {
        spared.Add(hero);
        defuseHeros.Remove(hero);
    }

    public bool ContainsHero(HeroInfo hero) => defuseHeros.Contains(hero);
    public bool IsSpared(HeroInfo hero) => spared.Contains(hero);

    public void BtnShowRule()
    {
        if (Client.Hero.GetFunc() is { } func) CommonRuleDialog.Show(func);
    }

    public void BtnShowDefusePage() => HeroDefuseDialog.Show();
    public void BtnShowField() => HeroFieldGuideBoard.Show();
}

/// <summary>An order to choose.</summary>
public class HeroSortType : Component
{
    public HeroListSortType sortType;
    public Text txtName;

    /// <summary>
    /// Finds the board further up in the tree; without one a tap does nothing.
    /// </summary>
    public void Choose() => this.GetAbove<HeroListBoard>()?.BtnSortByType(this);
}

/// <summary>The main screen's entry to the heroes.</summary>
public class HeroListName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Hero.GetFunc();
    public override NotifyMark? GetNotifyMark() => Client.Hero.NotifyMark;
    public void Show() => HeroListBoard.Show();
}
