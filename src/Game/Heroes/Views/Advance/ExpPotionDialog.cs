/*
 * Gives dialogs a row of potion buttons, one chosen kind, and the feeding of a hero with it.
 * SetPotions must run first, since it fills the buttons from which a kind is chosen. Feed then
 * works out how many potions the present level takes, uses them up and, after success, refreshes
 * the buttons, moves on from an empty kind and calls the deriving dialog back. The buttons show
 * the amounts and report taps to the dialog above them.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A dialog in which heroes drink potions of one chosen kind.</summary>
public abstract class ExpPotionDialog : DialogUI
{
    private const string AboveHero = "侠士等级超过英雄等级时方可再次升级";

    /// <summary>One for each kind, the weakest first.</summary>
    public ExpPotionButton[] useExpPotion;

    /// <summary>Null until the player has had one.</summary>
    public ItemData? SelectedExpPotion { get; private set; }

    /// <summary>How many potions fill the hero's present level, as far as there are enough.</summary>
    internal static int CalcNeedExpPotionCount(HeroInfo hero, ItemData? potion)
    {
        // Keeps the division below from meeting a zero.
        if (potion is not { ItemParam: > 0 }) return 0;
        var level = hero.Level;
        // A full level needs just one more potion to pass into the next; at the highest level
        // there is none to pass into.
        if (level.NowLevelExp == level.NowLevelMaxExp) return level.IsMaxLevel ? 0 : 1;
        // One potion that reaches the end of the last level is enough: 990 of 1000 in all and a
        // potion of 50 give 1. The sum is made as long so that it can't overflow.
        if ((long)level.Exp + potion.ItemParam >= level.GetExpByLevel(level.MaxLevel)) return 1;
        // Rounded up, then capped by the stock: 30 of 100 with potions of 25 leaves 70, which
        // takes 3, but only 2 if just 2 are left.
        return Math.Min((int)Math.Ceiling((level.NowLevelMaxExp - level.NowLevelExp) / (double)potion.ItemParam), potion.NowAmount);
    }

    internal static string ExpText(HeroLevel level) => level.IsMaxExp ? "经验值已满" : $"{level.NowLevelExp}/{level.NowLevelMaxExp}";

    internal static void ShowExp(CommonExpBar bar, HeroLevel level)
    {
        var share = level.NowLevelMaxExp > 0 ? (float)level.NowLevelExp / level.NowLevelMaxExp : 0;
        // The target holds the level and the filled part together: level 5 with 30 of 120 gives
        // 5.25, and the part alone 0.25.
        bar.SetTarget(level.Level + share, share);
    }

    protected void SetPotions()
    {
        var kinds = Client.Item.GetItems(ItemType.ExpPotion);
        for (int i = 0; i < useExpPotion.Length; i++)
        {
            // Buttons beyond the number of kinds are hidden; kinds beyond the number of buttons
            // aren't shown.
            useExpPotion[i].Host.Active = i < kinds.Count;
            if (i < kinds.Count) useExpPotion[i].SetData(kinds[i]);
        }
        AutoSelectExpPotion();
    }

    public void SelectExpPotion(ItemData data)
    {
        SelectedExpPotion = data;
        foreach (var button in useExpPotion) button.SelectExpPotion(data);
    }

    public void RefreshExpPotion()
    {
        foreach (var button in useExpPotion) button.SetAmount();
    }

    /// <summary>Goes on to the next kind when one has run out.</summary>
    public void AutoSelectExpPotion()
    {
        // A choice stays while any of it is left. If all kinds are empty it stays too, and Feed
        // then names that potion as used up.
        if (SelectedExpPotion is { NowAmount: > 0 }) return;
        if (Array.Find(useExpPotion, button => button.data is { NowAmount: > 0 }) is { } other) SelectExpPotion(other.data!);
    }

    /// <summary>Raises a hero by a level, or as far as the potions go.</summary>
    internal void Feed(HeroInfo hero, Action onFed)
    {
        if (SelectedExpPotion is not { } potion) Shortages.Tell(useExpPotion[0].data, "经验道具不足");
        else if (potion.MyInfo is not { Amount: > 0 } stack) Shortages.Tell(potion, $"{potion.Name}已用完");
        else if (CalcNeedExpPotionCount(hero, potion) is not (> 0 and var count)) TextTip.Show(AboveHero);
        else stack.Use(count, [hero], success =>
        {
            if (!success) return;
            AudioController.Instance?.PlayUISfx(AudioName.Audio_Exp_Up);
            Client.Hero.CheckUpgrade();
            // The dialog may have been closed before the reply came. The sound and the roster
            // check don't depend on it, but all that follows does.
            if (!this.Exists()) return;
            RefreshExpPotion();
            // After the refresh, which takes the mark from an emptied kind, so that the mark can
            // pass to the next one.
            AutoSelectExpPotion();
            onFed();
        });
    }

    public override void HideUI()
    {
        Client.DataPack.AddAllWait();
        base.HideUI();
    }
}

/// <summary>A kind of potion. A tap chooses it, or tells where to get one.</summary>
public class ExpPotionButton : Component, IPointerClick
{
    public Image sprIcon, sprFrame;
    public Text labAmount, labAddExp;
    public SceneObject goSelected;
    [State] public ItemData? data { get; private set; }

    public void SetData(ItemData data)
    {
        this.data = data;
        sprIcon.ShowInFrame(data.Icon.Content);
        labAddExp.Value = $"<color=#31637AFF>经验</color>+{data.ItemParam}";
        SetAmount();
    }

    public void SetAmount()
    {
        if (data is null) return;
        var amount = data.NowAmount;
        UIGrey.SetGreyMaterail(sprIcon, amount <= 0);
        UIGrey.SetGreyMaterail(sprFrame, amount <= 0);
        sprFrame.ShowGrade(amount > 0 ? data.Grade : 0);
        labAmount.Host.Active = amount > 0;
        labAmount.Value = amount.ToString();
        if (amount <= 0) goSelected.Active = false;
    }

    public void SelectExpPotion(ItemData chosen) => goSelected.Active = chosen == data;

    public void OnPointerClick(PointerEvent e)
    {
        if (data is not { NowAmount: > 0 }) ItemInfoTipDialog.Show(data);
        else this.GetAbove<ExpPotionDialog>()?.SelectExpPotion(data);
    }
}
