/*
 * Lists the player's heroes so that experience potions can be given to them from one place. Show
 * remembers the potion and opens the dialog, SetData fills the list, and a HeroLvUpItem draws one
 * hero. Its upgrade button goes up to the dialog's Feed, inherited from ExpPotionDialog, and hands
 * over its own RefreshData to redraw the row.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Lets any hero drink potions.</summary>
public class HeroLvUpDialog : ExpPotionDialog
{
    public const string ITEM_NAME = "UI/Dialog/Package/HeroLvUpDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_HeroLvUp, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    /// <summary>The potions by which the dialog was opened.</summary>
    public static BagItemInfo? ShowItemInfo;

    public LoopListContent loopListHero;

    public static void Show(BagItemInfo? itemInfo)
    {
        // Without a given item, the bag's entry for the ExpPotion type is taken; that may be null
        // as well.
        ShowItemInfo = itemInfo ?? Client.Item.FindItemByType(ItemType.ExpPotion)?.MyInfo;
        UI.Dialog.ShowUI<HeroLvUpDialog>(ThisInfo);
    }

    public override void SetData()
    {
        base.SetData();
        loopListHero.setData([.. Client.Me.GetMyHeros()]);
        SetPotions();
    }
}

/// <summary>A hero and what he lacks for the next level.</summary>
public class HeroLvUpItem : BaseLoopListItem<HeroInfo>
{
    public CommonHeroIconBase heroIcon;
    public Text labLevel, txtPower, txtExp;
    public CommonExpBar ExpBar;
    public Image imgLvUpButton;
    public CommonRedPoint redPoint;

    /// <summary>He fights on the idle level.</summary>
    public SceneObject goWorking;

    protected override void Draw(HeroInfo hero)
    {
        var level = hero.Level;
        heroIcon.SetData(hero);
        // Comes after SetData on the icon, so that the coloured name with the rating suffix is
        // what stays.
        heroIcon.labName.SetText(hero.Data.NameColored + hero.Rating.Suffix);
        labLevel.Value = $"Lv.{level.Level}";
        txtExp.Value = ExpPotionDialog.ExpText(level);
        Host.Name = hero.Data.ID.ToString();
        ExpPotionDialog.ShowExp(ExpBar, level);
        // Changes only the look of the button; BtnUpgrade still passes the hero on to Feed.
        UIGrey.SetGreyMaterail(imgLvUpButton, level.IsMaxLevel);
        txtPower.Value = hero.BattlePoint.ToString();
        redPoint.SetData(hero.NotifyMark);
        goWorking.Active = hero.IsInHook;
    }

    public void BtnUpgrade()
    {
        if (info is not null) this.GetAbove<ExpPotionDialog>()?.Feed(info, RefreshData);
    }

    public void ShowHeroInfo()
    {
        // Page 0 with the filter off: the board lists all the player's heroes, not only those with
        // something to do.
        if (info is not null) CharacterBoard.Show(info, 0, false);
    }
}
