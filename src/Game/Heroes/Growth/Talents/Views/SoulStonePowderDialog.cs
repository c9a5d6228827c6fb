/*
 * Lets the player choose soul stones and turn them into soul dust. SetData drops the picks and
 * fills the scroll list from the bag. A cell sends a tap, a hold or a cut through the static
 * instance to Pick, then redraws and asks PickedOf for its count, so the dialog's list stays the
 * one record of what is chosen. GetSoulStonePowder hands that list to the hero on show, and the
 * reply leads back to SetData.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Grinds soul stones to dust. The picks are the dialog's; its cells only show them.</summary>
public class SoulStonePowderDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Character/SoulStonePowderDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_SoulStonePowder, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public static SoulStonePowderDialog? instance => Newest.Of<SoulStonePowderDialog>();

    public LoopListContent scrollContent;
    public Slider sliCurrent;
    public Text txtProgress;
    public SceneObject goEmpty;

    /// <summary>A stone joins at the end with its first pick, and leaves with its last.</summary>
    private readonly List<ItemAmount> useSoulStoneList = [];

    private static BagItemInfo Dust => Client.Me.CommonSoulStuff;

    public static void Show() => UI.Dialog.ShowUI<SoulStonePowderDialog>(ThisInfo);

    /// <summary>What one stone is worth.</summary>
    public static int DustOf(ItemData stone) => ItemData.GetRatioByRank((stone as SoulStone)?.Hero?.InitRank ?? 0);

    public override void SetData()
    {
        // Cleared before the cells are filled, because Draw asks PickedOf and would show the old
        // counts.
        useSoulStoneList.Clear();
        List<object> stones = [.. Client.Bag.GetItems(ItemType.CommonStone), .. Client.Bag.GetItems(ItemType.SoulStone)];
        goEmpty.Active = stones.Count == 0;
        scrollContent.setData(stones);
        UpdateData();
    }

    public void UpdateData()
    {
        // Shows the dust as it would stand after grinding, not as it is: 990 owned and picks worth
        // 8 give 998 out of a maximum of 1000.
        var (after, max) = (Dust.Amount + CanGetPowderAmount(), Dust.Data!.MaxAmount);
        txtProgress.Value = $"{after}/{max}";
        sliCurrent.Value = (float)after / max;
    }

    /// <summary>
    /// DustOf counts an item that is no SoulStone, or has no hero, as rank 0.
    /// </summary>
    public int CanGetPowderAmount() => useSoulStoneList.Sum(pick => pick.Amount * DustOf(pick.Data!));
    public int PickedOf(ItemData stone) => useSoulStoneList.Find(pick => pick.Data == stone)?.Amount ?? 0;

    /// <summary>
    /// Counts the present picks too. With 990 owned, 8 picked and a maximum of 1000, a stone worth
    /// 5 would make 1003 and is refused with a tip; one worth 2 just fits.
    /// </summary>
    public bool CanAddThisPowder(int powderAmount)
    {
        if (Dust.Amount + CanGetPowderAmount() + powderAmount <= Dust.Data!.MaxAmount) return true;
        TextTip.Show("可容纳魂晶数已满！");
        return false;
    }

    /// <summary>Picks one more, or one less, where that is possible.</summary>
    public void Pick(ItemData stone, int step)
    {
        var pick = useSoulStoneList.Find(pick => pick.Data == stone);
        var count = (pick?.Amount ?? 0) + step;
        // Only adding is held to the stack's size and the dust limit, so taking back works even
        // when the dust is full. The stack is checked first; picking beyond it is refused without
        // a tip.
        if (count < 0 || (step > 0 && (count > stone.NowAmount || !CanAddThisPowder(DustOf(stone))))) return;
        // With steps of one, a stone without a pick gets here only with a count of 1, since taking
        // from nothing gave -1 above.
        if (pick is null) useSoulStoneList.Add(new(stone, count));
        else if (count == 0) useSoulStoneList.Remove(pick);
        else pick.Amount = count;
        UpdateData();
    }

    /// <summary>Any hero can ask: the stones are the player's.</summary>
    public void GetSoulStonePowder()
    {
        if (useSoulStoneList.Count == 0) TextTip.Show("请添加精魄");
        else CharacterBoard.ShowHeroInfo?.GetSophia(useSoulStoneList, success =>
        {
            if (success) TextTip.Show("化魂成功");
            // The reply can come after the dialog has closed. After a failure, too, the picks are
            // dropped and the bag is read again.
            if (this.Exists()) SetData();
        });
    }
}

/// <summary>A stack of soul stones. A tap picks one, holding picks ever more.</summary>
public class SoulStonePowderListItem : BaseLoopListItem<BagItemInfo>
{
    public PickedItem picked;
    public Text txtName;
    [Own] public SpeedingHold hold;

    protected override void OnCreated()
    {
        hold.OnStep = AddButton;
        picked.cutButton.cutAction = () => Pick(-1);
    }

    protected override void Draw(BagItemInfo stack)
    {
        var stone = stack.Data!;
        Host.Name = $"{stone.ID}";
        txtName.Value = stone.Name;
        // Without an open dialog the count is 0.
        picked.Show(stone, SoulStonePowderDialog.instance?.PickedOf(stone) ?? 0);
    }

    public void AddButton() => Pick(1);

    private void Pick(int step)
    {
        if (info?.Data is { } stone) SoulStonePowderDialog.instance?.Pick(stone, step);
        // Pick does not tell whether it changed anything, so the cell redraws either way.
        RefreshData();
    }
}
