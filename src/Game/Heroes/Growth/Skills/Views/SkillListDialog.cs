namespace GameUI;

using System.Globalization;
using Engine;
using GameClient;

/// <summary>A hero's skills, and how many fragments there are to lift their ratings.</summary>
public class SkillListDialog : DialogUI
{
    private const int CommonFragment = 8020000;

    public const string ITEM_NAME = "UI/Dialog/Character/SkillListDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_SkillList, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public LoopListContent LpContent;

    public CommonItemIcon[] imgSkillFragmentIcons = [];
    private HeroInfo? heroInfo;

    public static void Show(HeroInfo heroInfo)
    {
        // Whoever comes back here finds him again.
        CharacterBoard.ShowHeroInfo = heroInfo;
        UI.Dialog.ShowUI<SkillListDialog>(ThisInfo);
    }

    public override void SetData()
    {
        if (CharacterBoard.ShowHeroInfo is { } hero) SetData(hero);
    }

    public void SetData(HeroInfo heroInfo)
    {
        this.heroInfo = heroInfo;
        LpContent.setData([.. heroInfo.Skills.Where(skill => skill.Data is not null)]);
        SkillFragmentInit();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        RefreshInfo();
    }

    public void RefreshInfo()
    {
        LpContent.RefreshItemData();
        SkillFragmentInit();
    }

    /// <summary>The fragments of the hero's skills, one after the other, and behind them the common one.</summary>
    public void SkillFragmentInit()
    {
        if (heroInfo is null) return;
        var place = 0;
        foreach (var skill in heroInfo.Data.Data.Skills)
            if (skill is not null && ShowFragment(place, FragmentOf(skill))) place++;
        if (ShowFragment(place, Client.Item.Item(CommonFragment))) place++;
        for (; place < imgSkillFragmentIcons.Length; place++) imgSkillFragmentIcons[place].Host.Active = false;
    }

    /// <summary>A fragment is numbered after its skill.</summary>
    private static ItemData? FragmentOf(SkillData skill)
    {
        var digits = skill.ID.ToString(CultureInfo.InvariantCulture);
        return digits.Length > 2 && int.TryParse("80180" + digits[2..], CultureInfo.InvariantCulture, out var id) ? Client.Item.Item(id) : null;
    }

    private bool ShowFragment(int place, ItemData? item)
    {
        if (item is null || place >= imgSkillFragmentIcons.Length) return false;
        imgSkillFragmentIcons[place].Host.Active = true;
        // The icon hides the number of what the player lacks; here 0 is shown.
        imgSkillFragmentIcons[place].SetItemIconData(item, 1);
        if (imgSkillFragmentIcons[place].labAmount is { } amount) amount.Value = $"x{item.NowAmount}";
        return true;
    }
}
