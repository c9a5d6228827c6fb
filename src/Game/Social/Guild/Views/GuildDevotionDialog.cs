/*
 * Lets the player give items to his guild, one group per slot, for construction value and
 * devotion. The slots' data fields are the only record of the choice: Chosen reads them, ShowList
 * takes them off what the bag holds, and SetData adds up what they bring. TapSlot fills or empties
 * a slot, and BtnDevotion passes the chosen groups to the guild's Devote. The guild's level and
 * the groups given today decide how many slots are open, counted from the first.
 */
namespace GameUI;

using Engine;
using GameClient;
using static GameClient.GuildCallBackMsg;

/// <summary>Gives goods to the guild: a group of one item in each slot.</summary>
public class GuildDevotionDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Guild/GuildDevotionDialog";
    private const string NoTimesLeft = "捐献帮贡次数不足";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GuildDevotion, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Text txtExp, txtDevotion, txtDevotionCount;
    public GuildDevotionItem[] DevotionItemList;

    /// <summary>
    /// Zero without a guild, which makes SubmitNum zero and closes every slot.
    /// </summary>
    private static int DevoteCount => Client.Me.Guild?.LevelData.DevoteCount ?? 0;

    /// <summary>How many groups he may still give today. He may have given more in a higher guild than this one takes.</summary>
    private static int SubmitNum => Math.Max(0, DevoteCount - (Client.Me.Guild?.TodayDevoteTimes ?? 0));

    /// <summary>
    /// OfType drops the empty slots. An item that lies in two slots comes twice, and is counted and
    /// given twice.
    /// </summary>
    private IEnumerable<ItemData> Chosen => DevotionItemList.Select(slot => slot.data).OfType<ItemData>();

    /// <summary>What the bag holds beyond the slots, where that makes a group.</summary>
    private List<ItemAmount> ShowList =>
    [
        .. Client.Guild.DevotionItemDic.Values.Select(row => row.Data).OfType<ItemData>()
            .Select(item => new ItemAmount(item, item.NowAmount - Chosen.Count(item.Equals) * Client.Guild.DevotionGroupCount))
            .Where(left => left.Amount >= Client.Guild.DevotionGroupCount),
    ];

    public static void Show() => UI.Dialog.ShowUI<GuildDevotionDialog>(ThisInfo);

    /// <summary>
    /// A new day can change how many groups are left, and with it which slots are open.
    /// </summary>
    protected override void OnEnabled() => this.ListenWhileShown(SetData, EventEnum.System_OverDay);

    public override void SetData()
    {
        // Slots are filled from the rows of DevotionItemDic, and the lookup relies on that table
        // being keyed by the item's ID.
        var rows = Chosen.Select(item => Client.Guild.GetDevotionItem(item.ID)!).ToList();
        txtDevotionCount.Value = $"提交次数: {SubmitNum}/{DevoteCount}";
        txtExp.Value = $"建设值: {UIData.StrColorDarkGreen}{rows.Sum(row => row.GuildExp)}{UIData.StrColorEnd}";
        txtDevotion.Value = $"帮贡奖励: {UIData.StrColorDarkGreen}{rows.Sum(row => row.GuildDevotion)}{UIData.StrColorEnd}";
        foreach (var (index, slot) in DevotionItemList.Index()) slot.SetData(isOpen: index < SubmitNum);
    }

    /// <summary>Empties a filled slot, and offers the goods for an empty one.</summary>
    public void TapSlot(int index)
    {
        // With 3 groups left, slots 0 to 2 respond. For an empty one ShowList counts what the
        // other slots hold: with groups of 10 and 25 in the bag, one filled slot leaves 15 and the
        // item is offered again, while two leave 5 and it is not.
        if (index >= SubmitNum) TextTip.Show(NoTimesLeft);
        else if (DevotionItemList[index].data is null) CustomAmountSelectItemDialog.Show(ShowList, Put);
        else Put(null);

        // Serves both ways: the item picked in the dialog, or null to empty the slot. The totals
        // depend on the slots, so they are redrawn each time.
        void Put(ItemData? item)
        {
            DevotionItemList[index].data = item;
            SetData();
        }
    }

    public void BtnDevotion()
    {
        if (RequireGuild() is not { } guild) return;
        if (!Chosen.Any()) TextTip.Show("请先选择要捐献的物品");
        else if (SubmitNum == 0) TextTip.Show(NoTimesLeft);
        else
            guild.Devote([.. Chosen.Select(item => new ItemAmount(item, Client.Guild.DevotionGroupCount))], success =>
            {
                // After a failure the slots keep their goods, so the player can try again without
                // choosing anew.
                if (!success || !this.Exists()) return;
                // The goods are given, so leaving them in the slots would make ShowList take them
                // off the bag a second time.
                foreach (var slot in DevotionItemList) slot.data = null;
                SetData();
            });
    }
}

public class GuildDevotionItem : Component
{
    public Text txtNum;
    public CommonItemIcon Icon;
    public SceneObject goAdd;
    /// <summary>
    /// Null marks an empty slot. The dialog writes this field and then calls SetData, which draws
    /// the icon and the count from it.
    /// </summary>
    [State] public ItemData? data;

    public void SetData(bool isOpen)
    {
        goAdd.Active = data is null;
        Icon.Host.Active = data is not null;
        if (data is not null) Icon.SetItemIconData(data);
        txtNum.Value = data is null ? "" : $"x{Client.Guild.DevotionGroupCount}";
        UIGrey.SetGreyMaterailAll(Host, !isOpen);
    }
}
