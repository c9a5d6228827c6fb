/*
 * Shows the holes of one piece beside the gems that the player owns. SetData gives each StoneItem
 * its hole, and a tap on a gem goes through BtnInlay to the first open one. RefreshData redraws
 * the texts, holes and gems around the same piece after a change, as GemStoneComposeDialog does
 * when a gem was made.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Opens the holes of a piece and sets gems into them.</summary>
public class GemStonePage : EquipListPage
{
    public static GemStonePage? Instance => Newest.Of<GemStonePage>();

    public StoneItem[] stones;
    public Text txtDesc1, txtDesc2, txtDesc3;

    /// <summary>The player's gems.</summary>
    public LoopListContent stoneContent;
    public SceneObject goNoStones;

    /// <summary>
    /// Text that is no number stands for level 1 here.
    /// </summary>
    protected override bool KeepsLevel => false;
    protected override EquipInfo? FirstPiece => infoList.FirstOrDefault();

    protected override void OnCreated() => base.OnCreated();

    protected override void OnEnabled()
    {
        SetListData();
        RefreshList();
    }

    protected override void OnDisabled()
    {
        // Empties the holes and the icon, so no piece is held while the page is closed.
        SetData(null);
        stoneContent.ClearData();
    }

    public override void SetData(EquipInfo? info)
    {
        // Comes first, since ShowTexts reads it; the setter also redraws the marks in the list.
        this.info = info;
        equipIcon.Host.Active = info is not null;
        ShowTexts();
        if (info is null)
        {
            foreach (var stone in stones) stone.ResetData();
            return;
        }
        equipIcon.SetItemIconData(info);
        var holes = info.GetStoneInfos;
        // Holes and StoneItems are matched by position, so the piece must have at least as many
        // holes as there are StoneItems.
        for (int i = 0; i < stones.Length; i++) stones[i].SetData(holes[i]);
    }

    private void ShowTexts()
    {
        // A piece must bring at least three texts; without a piece all three are empty.
        var texts = info?.GemStoneDesc;
        txtDesc1.Value = texts?[0] ?? "";
        txtDesc2.Value = texts?[1] ?? "";
        txtDesc3.Value = texts?[2] ?? "";
    }

    /// <summary>A hole has changed, and with it what the player owns.</summary>
    public void RefreshData()
    {
        ShowTexts();
        if (info is not null) equipIcon.SetItemIconData(info);
        foreach (var stone in stones) stone.Refresh();
        RefreshList();
    }

    public void RefreshList()
    {
        // Kinds of which none is left are not shown.
        var gems = Client.Item.GetItems(ItemType.EquipGemItem).FindAll(gem => gem.NowAmount > 0);
        stoneContent.setData([.. gems]);
        goNoStones.Active = gems.Count == 0;
        Content.RefreshItemData();
    }

    /// <summary>Sets a gem into the first hole that is free.</summary>
    public void BtnInlay(ItemData? gem)
    {
        // A missing gem ends in the second branch, as null equals no type. If the first hole is
        // filled and the next two are open, the gem goes into the second.
        if (info is null) TextTip.Show("请先选择装备！");
        else if (gem?.ItemType != ItemType.EquipGemItem) Log.Error("ItemData is error");
        else if (Array.Find(stones, stone => stone.StoneInfo?.State == StoneState.Open) is { } free) free.FastInlay(gem);
        else TextTip.Show("没有合适的孔位镶嵌宝石");
    }

    /// <summary>
    /// The dialog's choice takes the same way through SetData as a tap in the list.
    /// </summary>
    public void BtnSelectEquip() => SelectEquipDialog.Show(SetData, null);
    public void BtnCompound() => GemStoneComposeDialog.Show();
}

/// <summary>
/// Gives its piece to the page, which then marks this row through its info setter.
/// </summary>
public class EquipGemStoneItem : EquipListPageItem
{
    public override void OnPointerClick(PointerEvent e) => GemStonePage.Instance?.SetData(info);
}

/// <summary>A gem that the player owns. A tap sets it in.</summary>
public class GemStoneItem : BaseLoopListItem<ItemData>, IPointerClick
{
    public CommonItemIcon Icon;
    public Text txtName;

    protected override void Draw(ItemData gem)
    {
        Icon.SetItemIconData(gem, gem.NowAmount);
        // A gem without data of its own shows just its name.
        txtName.Value = $"{gem.Name}\n{Client.Equip.GetGemData(gem.ID)?.Desc}";
    }

    public void OnPointerClick(PointerEvent e) => GemStonePage.Instance?.BtnInlay(info);
}
