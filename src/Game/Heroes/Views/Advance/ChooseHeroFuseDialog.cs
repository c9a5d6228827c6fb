/*
 * Lets the player pick the material for a hero's next rank from a list of copies and soul stone
 * packs. Show takes over the caller's two lists, and each pick or removal changes them at once, so
 * closing the dialog needs no handing back. The list items keep no choice of their own: they ask
 * the dialog's lists whether they are picked, and send taps to its add and remove methods, which
 * answer an addition through a callback.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Picks what a hero's next rank uses up: copies of him, or packs of common soul stones.</summary>
public class ChooseHeroFuseDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ChooseHeroFuse,
        [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Character/Character/ChooseHeroFuseDialog"])
    { IsNotCloseClear = true };

    public Text txtAmount;
    public LoopListContent listContent;
    public SceneObject goEmpty;
    private HeroInfo? chooseHero;

    /// <summary>The lists of whoever asked; picking changes them in place.</summary>
    public List<HeroInfo> Mats { get; private set; } = [];
    public List<ItemAmount> Items { get; private set; } = [];

    public static void Show(List<HeroInfo> mats, List<ItemAmount> items, HeroInfo info) =>
        UI.Dialog.ShowUI<ChooseHeroFuseDialog>(ThisInfo, dialog =>
        {
            dialog.Mats = mats;
            dialog.Items = items;
            dialog.chooseHero = info;
        });

    public override void SetData()
    {
        base.SetData();
        if (chooseHero is not { } hero) return;
        ShowAmount();
        // The pack list returns the same objects while amount and need are unchanged, so packs
        // picked earlier are still found in Items when the choices are built again.
        List<object> choices = [.. Client.Hero.GetCanFuseList(hero), .. Client.Hero.GetFuseSoulStoneList(hero), new HeroFuseGet(hero, true)];
        goEmpty.Active = choices.Count == 0;
        listContent.setData(choices);
    }

    private void ShowAmount() =>
        txtAmount.Value = $"已选择: <color=\"#00680F\">{Mats.Count + Items.Count}/{chooseHero?.Rank.Data.NeedHeroCount}</color>";

    public void AddMatHero(HeroInfo info, Action<bool> onDone) => Add(Mats, info, onDone);
    public void AddMatItem(ItemAmount info, Action<bool> onDone) => Add(Items, info, onDone);
    public void RemoveHero(HeroInfo info) => Remove(Mats, info);
    public void RemoveItem(ItemAmount info) => Remove(Items, info);

    /// <summary>
    /// The callback receives whether the entry was added by this call, and the item uses that as
    /// its new mark.
    /// </summary>
    private void Add<T>(List<T> picked, T info, Action<bool> onDone)
    {
        // Copies and packs share one limit: if 3 are needed, 2 copies and 1 pack fill it. Without
        // a hero the comparison with null is false, so nothing counts as full.
        var isFull = Mats.Count + Items.Count >= chooseHero?.Rank.Data.NeedHeroCount;
        if (picked.Contains(info)) onDone(false);
        else if (isFull)
        {
            TextTip.Show("材料个数已满");
            onDone(false);
        }
        else
        {
            picked.Add(info);
            onDone(true);
            ShowAmount();
        }
    }

    private void Remove<T>(List<T> picked, T info)
    {
        // An entry that wasn't picked changes nothing, so the count isn't drawn again.
        if (picked.Remove(info)) ShowAmount();
    }

    public void BtnOk() => UI.Dialog.CloseUI();
}

/// <summary>The last entry, which tells where to get more.</summary>
public readonly record struct HeroFuseGet(HeroInfo heroInfo, bool isGetWay);

/// <summary>Something that a new rank can use up.</summary>
public class HeroFuseMatItem : BaseLoopListItem, IPointerClick
{
    public CommonHeroIconBase heroIcon;
    public CommonItemIcon itemIcon;
    public SceneObject goSelected, goAdd;
    [State] private object? choice;
    [State] private bool isSeleced;

    /// <summary>
    /// Looked up above the item in the scene; while there is none, nothing shows as picked and taps
    /// are ignored.
    /// </summary>
    private ChooseHeroFuseDialog? Dialog => this.GetAbove<ChooseHeroFuseDialog>();

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        choice = obj;
        RefreshData();
    }

    public override void RefreshData()
    {
        Host.Name = itemIndex.ToString();
        // At most one of the two is set, and for the last entry neither. Each part is set on every
        // call, so nothing remains of an entry shown here before.
        var (hero, stones) = (choice as HeroInfo, choice as ItemAmount);
        heroIcon.SetData(hero);
        itemIcon.Host.Active = stones is not null;
        if (stones is not null) itemIcon.SetItemIconData(stones.Data, stones.Amount);
        goAdd.Active = choice is HeroFuseGet;
        // Read from the dialog's lists rather than from isSeleced, which may still belong to the
        // entry this item showed before.
        Mark(hero is not null && Dialog?.Mats.Contains(hero) == true || stones is not null && Dialog?.Items.Contains(stones) == true);
    }

    private void Mark(bool isPicked) => goSelected.Active = isSeleced = isPicked;

    public void OnPointerClick(PointerEvent e)
    {
        if (Dialog is not { } dialog) return;
        switch (choice)
        {
            // The hero's catalogue number also serves as the item number here.
            case HeroFuseGet more: ItemInfoTipDialog.Show(Client.Item.Item(more.heroInfo.Data.Data.ID)); break;
            // The guarded case has to stand before the plain one of the same type, or a tap on a
            // picked entry would never take it back.
            case HeroInfo hero when isSeleced: dialog.RemoveHero(hero); Mark(false); break;
            case HeroInfo hero: dialog.AddMatHero(hero, Mark); break;
            case ItemAmount stones when isSeleced: dialog.RemoveItem(stones); Mark(false); break;
            case ItemAmount stones: dialog.AddMatItem(stones, Mark); break;
        }
    }
}
