/*
 * Raises a hero's rank by fusing: the player picks a hero from a list filtered by career, adds
 * materials, sees the costs and confirms. Show stores the hero and SetData draws him; rows of the
 * list come back through ChooseHero and career tabs through Select. The two material lists are
 * shared with ChooseHeroFuseDialog, so the costs are counted anew in ResumeUI. BtnRank checks the
 * costs and asks for the new rank, and on success OnRisen refreshes the board and leaves the old
 * and new rank in CharacterBoard for RankUpDialog to read.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>Lifts a hero to his next rank with copies of himself, fuse stones and gold.</summary>
public class HeroFuseDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Character/Character/HeroFuseDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HeroFuse, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]) { IsNotCloseClear = true };

    /// <summary>The hero as he will be, as he is, and as the copy that he takes.</summary>
    public CommonHeroIconBase iconShowHero, iconBaseHero, iconHeroMat;
    public CommonItemIcon itemFuseStone, itemGold;
    public SceneObject goEmpty, goRedPoint;
    public LoopListContent loopListMat;
    public Text txtHeroCount, txtItemCount, txtGoldCount;

    /// <summary>The marks of the tabs: all careers, then each.</summary>
    public SceneObject[] goSelecteds;

    public HeroInfo? chooseHero { get; private set; }
    public List<HeroInfo> heroMats { get; private set; } = [];
    public List<ItemAmount> itemMats { get; private set; } = [];

    /// <summary>
    /// Both kinds of material count toward NeedHeroCount.
    /// </summary>
    private int Picked => heroMats.Count + itemMats.Count;

    public static void Show(HeroInfo info) => UI.Dialog.ShowUI<HeroFuseDialog>(ThisInfo, dialog => dialog.chooseHero = info);

    public override void SetData()
    {
        base.SetData();
        // Opened without a hero, it takes the one looked at on the board; with neither, nothing is
        // drawn.
        if ((chooseHero ?? CharacterBoard.ShowHeroInfo) is { } hero) SetData(hero, true);
    }

    public void SetData(HeroInfo info, bool isRefreshList)
    {
        chooseHero = info;
        // New lists drop what was picked for the previous hero, and a list handed out earlier no
        // longer counts here.
        heroMats = [];
        itemMats = [];
        foreach (var icon in (CommonHeroIconBase[])[iconShowHero, iconBaseHero, iconHeroMat]) icon.SetData(info);
        // Must follow the loop, which gives this icon the hero as he is. A hero of rank 4 is
        // previewed with 5 stars; one who can't fuse keeps his own.
        if (info.CanFuse) iconShowHero.SetStars(info.Rank + 1);
        // Looks only at the number of candidates; a lack of stones or gold doesn't put the dot
        // out.
        goRedPoint.Active = info.CanFuse && Client.Hero.GetCanFuseList(info).Count >= info.Rank.Data.NeedHeroCount;
        itemFuseStone.SetItemIconData(info.Data.Data.GetHeroFuseItem);
        itemGold.SetItemIconData(Client.Item.FindItemByType(ItemType.RewardGold));
        ShowCosts();
        // Choosing a row passes false, so the tab and the list stay as the player left them.
        if (isRefreshList) Select(0);
    }

    /// <summary>Red while there isn't enough.</summary>
    private static string Share(long owned, int needed)
    {
        var text = $"{CommonUtil.GetAbbreviatedNumber(owned)}/{CommonUtil.GetAbbreviatedNumber(needed)}";
        // Compares the full numbers, not the abbreviated ones, so two sides that read the same can
        // still be red. 3 of 5 is red, 5 of 5 is plain.
        return owned < needed ? $"{UIData.StrColorDarkRed}{text}{UIData.StrColorEnd}" : text;
    }

    private void ShowCosts()
    {
        if (chooseHero is not { Rank.Data: var need } hero) return;
        txtHeroCount.Value = Share(Picked, need.NeedHeroCount);
        // A hero without a fuse item counts as owning 0 of it.
        txtItemCount.Value = Share(hero.Data.Data.GetHeroFuseItem?.NowAmount ?? 0, need.FuseItemAmount);
        txtGoldCount.Value = Share(Client.Me.Gold.NowValue, need.UpgradeGold);
    }

    public void ChooseHero(HeroInfo info)
    {
        SetData(info, false);
        // The rows mark the chosen hero as they are drawn, so they must be redrawn after
        // chooseHero has changed.
        loopListMat.RefreshItemData();
    }

    /// <param name="career">0 for all.</param>
    public void Select(int career)
    {
        // Careers are numbered by powers of two while tabs count up by one: career 1 lights tab 1,
        // 2 lights tab 2, 4 lights tab 3. Zero has no logarithm and is handled apart.
        var tab = career == 0 ? 0 : BitOperations.Log2((uint)career) + 1;
        for (int i = 0; i < goSelecteds.Length; i++) goSelecteds[i].Active = i == tab;
        SetHeroList(career);
    }

    public void SetHeroList(int index)
    {
        // The index is a career as in Select, not a place among the tabs. A hero without a career
        // is found only under 0.
        var heroes = Client.Hero.GetFuseList().FindAll(hero => index == 0 || hero.Data.Data.Career?.ID == index);
        goEmpty.Active = heroes.Count == 0;
        loopListMat.setData([.. heroes]);
    }

    public void BtnChooseHeroMat()
    {
        if (chooseHero is null) return;
        goRedPoint.Active = false;
        // Hands over the lists themselves, not copies, so what is added to them is seen by Picked.
        ChooseHeroFuseDialog.Show(heroMats, itemMats, chooseHero);
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        ShowCosts();
    }

    public void BtnShowFuseRuleDialog()
    {
        if (Client.Hero.GetUpRankFunc() is { } func) CommonRuleDialog.Show(func);
    }

    public void BtnRank()
    {
        // The hero is held in a local, so the answers below still speak of him if another was
        // chosen meanwhile.
        if (chooseHero is not { CanFuse: true } hero) return;
        var need = hero.Rank.Data;
        var stone = hero.Data.Data.GetHeroFuseItem;
        // The checks form one chain, so the player reads only the first thing that is in the way,
        // and the request goes out when none is.
        if (Picked < need.NeedHeroCount) TextTip.Show("材料英雄数量不足");
        else if (heroMats.Exists(mat => mat.IsWorking || mat.IsInHook)) TextTip.Show("材料英雄正在战斗或挂机中...");
        else if ((stone?.NowAmount ?? 0) < need.FuseItemAmount) Shortages.Tell(stone, $"<color=\"#E84138\">{stone?.Name}</color> 数量不足");
        else if (Client.Me.Gold.NowValue < need.UpgradeGold) UI.Interface.ShowNoGoldTip("金币不足，是否使用万宝窟？");
        else hero.Rank.UpRank(heroMats, (success, before, after) =>
        {
            if (success) OnRisen(hero, before!, after!);
        }, (success, rewards, equips) =>
        {
            // The lists are read only on success, and no dialog opens when both are empty.
            if (success && rewards!.Count + equips!.Count > 0) GetItemDialog.Show("升星返还获得", rewards, equips);
        });
    }

    private static void OnRisen(HeroInfo hero, HeroRankState before, HeroRankState after)
    {
        // The player may have closed it already.
        UI.Dialog.CloseIfOnTop(ThisInfo.Type);
        // Must come before DataUpdate, which draws whoever is stored here.
        CharacterBoard.ShowHeroInfo = hero;
        if (CharacterBoard.instance is { } board && board.Exists())
        {
            board.DataUpdate();
            board.SetHeroList();
        }
        if (CharacterPage.instance is { Host.ActiveInTree: true } page) page.SetData(hero);
        // Both ranks must be stored before RankUpDialog opens; it draws nothing if either is
        // missing.
        CharacterBoard.ShowHeroOldRank = before;
        CharacterBoard.ShowHeroNewRank = after;
        RankUpDialog.Show(hero);
    }
}

/// <summary>A tab for the heroes of a career; 0 for all.</summary>
public class SelectCareer : Component
{
    public int CareerType;

    public void Choose() => this.GetAbove<HeroFuseDialog>()?.Select(CareerType);
}

/// <summary>A hero and how much of what his next rank takes is there.</summary>
public class HeroFuseItem : BaseLoopListItem<HeroInfo>, IPointerClick
{
    public CommonHeroIconBase heroIcon;
    public Text txtProress;
    public SceneObject goSelected;
    public Slider slider;

    protected override void Draw(HeroInfo hero)
    {
        heroIcon.SetData(hero);
        Host.Name = hero.Data.ID.ToString();
        slider.Value = hero.GetFuseProgress;
        // Reads the slider back, so that bar and text agree: 0.456 becomes 46%.
        txtProress.Value = $"{slider.Value * 100:0}%";
        goSelected.Active = this.GetAbove<HeroFuseDialog>()?.chooseHero == hero;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (info is not null) this.GetAbove<HeroFuseDialog>()?.ChooseHero(info);
    }
}
