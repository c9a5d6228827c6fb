namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>Looking for things by grade and level, and selling or smelting several at once.</summary>
public partial class PackageBoard
{
    private const int levelSection = 5;

    public LoopListContent gradeMutilContent;
    public SceneObject goGradeSelect, goChoseLv;
    public DropDownList ddlChoseLvl1, ddlChoseLvl2;

    /// <summary>The chosen ones by their place in the grid.</summary>
    public readonly Dictionary<int, GridBagItemInfo> mutiSelectItem = [];
    public readonly Dictionary<int, EquipInfo> mutiSelectEquip = [];

    // Bit g stands for grade g; none for all of them.
    [State] private int selectGrade;
    private readonly int[] selectLvlRange = new int[2];

    /// <summary>Taps choose, and only what fits the filter is shown.</summary>
    [State] public bool isOpenFilter { get; private set; }

    public void BtnMutiSelect()
    {
        isOpenFilter = !isOpenFilter;
        selectGrade = 0;
        selectLvlRange[0] = Client.Equip.MinHeroLevel;
        selectLvlRange[1] = Client.Equip.MaxHeroLevel;
        // The grid has what room they leave.
        goGradeSelect.Active = isOpenFilter;
        goChoseLv.Active = isOpenFilter && IsEquipBag;
        barValue = 0;
        if (isOpenFilter)
        {
            // Nothing has the highest grade: it is there for frames.
            gradeMutilContent.setData([.. Client.Item.Grades.Keys.SkipLast(1)], false, () =>
            {
                foreach (var chip in gradeMutilContent.GetItemList().OfType<GradeTagItem>())
                {
                    chip.OnValueChange = GradeChose;
                    chip.ItemClass = ShowBagInfo!.Data.ItemClass;
                }
            });
            ShowLevels();
        }
        RefreshPackage();
    }

    private void ShowLevels()
    {
        SetUpLevels(ddlChoseLvl1, selectLvlRange[0], lvlChose1Change);
        SetUpLevels(ddlChoseLvl2, selectLvlRange[1], lvlChose2Change);
    }

    private void SetUpLevels(DropDownList list, int level, Action<string> onChange)
    {
        list.caption = level.ToString(CultureInfo.InvariantCulture);
        list.labCaption.SetText(list.caption);
        list.onValueChange = onChange;
        list.OnClick.Set(() => setlvlChoseData(list));
    }

    public void setlvlChoseData(DropDownList list)
    {
        if (!list.isOpen) list.SetItemData([.. LevelChoices()]);
    }

    /// <summary>1, 6, 11 and so on, up to the highest level.</summary>
    private static IEnumerable<object> LevelChoices()
    {
        for (int level = Client.Equip.MinHeroLevel; level < Client.Equip.MaxHeroLevel; level += levelSection) yield return level;
        yield return Client.Equip.MaxHeroLevel;
    }

    public void lvlChose1Change(string Value) => ChooseLevel(0, Value);
    public void lvlChose2Change(string Value) => ChooseLevel(1, Value);

    private void ChooseLevel(int bound, string value)
    {
        selectLvlRange[bound] = int.Parse(value, CultureInfo.InvariantCulture);
        Array.Sort(selectLvlRange);
        ShowLevels();
        RefreshPackage();
    }

    public void GradeChose(int Grade, bool isOn)
    {
        selectGrade = isOn ? selectGrade | 1 << Grade : selectGrade & ~(1 << Grade);
        RefreshPackage();
    }

    private bool IsWanted(int grade) => selectGrade == 0 || (selectGrade & 1 << grade) != 0;

    /// <summary>What the bag has room for and the filter lets through. Whoever picks a grade has chosen all of it.</summary>
    private List<GridBagItemInfo> Filter(List<GridBagItemInfo> grids)
    {
        var wanted = grids.Take(ShowBagInfo!.AllRoom).Where(grid => IsWanted(grid.Data.Grade)).ToList();
        if (selectGrade != 0)
            for (int i = 0; i < wanted.Count; i++) mutiSelectItem[i] = wanted[i];
        return wanted;
    }

    private List<EquipInfo> Filter(List<EquipInfo> pieces)
    {
        var wanted = pieces.Take(ShowBagInfo!.AllRoom).ToList();
        if (!isOpenFilter) return wanted;
        wanted.RemoveAll(piece => !IsWanted(piece.Grade) || piece.HeroLevel < selectLvlRange[0] || piece.HeroLevel > selectLvlRange[1]);
        if (selectGrade != 0)
            for (int i = 0; i < wanted.Count; i++)
                if (!wanted[i].IsBind) mutiSelectEquip[i] = wanted[i];
        return wanted;
    }

    private void ListenToChoices()
    {
        foreach (var cell in scrollContent.GetItemList())
        {
            if (cell is ItemPackageGrid grid) grid.SetSelectEven((_, isOn) => Choose(mutiSelectItem, grid.itemIndex, grid.info, isOn));
            if (cell is EquipPackageGrid equip) equip.SetSelectEven((_, isOn) => Choose(mutiSelectEquip, equip.itemIndex, equip.info, isOn));
        }
    }

    private static void Choose<T>(Dictionary<int, T> chosen, int place, T? thing, bool isOn)
    {
        if (isOn && thing is not null) chosen[place] = thing;
        else chosen.Remove(place);
    }

    /// <summary>False when nothing is chosen; then the player is shown how to.</summary>
    private bool HasChosen(int count)
    {
        if (count > 0) return true;
        TextTip.Show("请先选中物品");
        if (!isOpenFilter) BtnMutiSelect();
        return false;
    }

    public void BtnSell()
    {
        if (!HasChosen(mutiSelectItem.Count)) return;
        // Exactly those that the question counts, whatever is chosen by the time of the answer.
        List<GridBagItemInfo> chosen = [.. mutiSelectItem.Values];
        NoticeTip.Show(new($"是否出售{chosen.Count}件物品", 2, "确认", "取消", () => Client.Bag.SellItems(chosen, (success, gold) =>
        {
            if (!success) return;
            RefreshOpen();
            GetItemDialog.Show("出售获得", [new RewardItemInfo(Client.Item.FindItemByType(ItemType.RewardGold), gold)]);
        })));
    }

    public void BtnDefuse()
    {
        if (Client.Equip.GetDefuseFunc() is { Unlocked: false } func)
        {
            TextTip.Show(func.Description);
            return;
        }
        if (!HasChosen(mutiSelectEquip.Count)) return;
        DefusePage.Smelt([.. mutiSelectEquip.Values], true, (lines, pieces) =>
        {
            RefreshOpen();
            GetItemDialog.Show("熔炼获得", lines, pieces);
        });
    }

    /// <summary>The answer to a request may find the screen closed.</summary>
    public static void RefreshOpen()
    {
        if (instance.Exists()) instance.RefreshPackage();
    }
}
