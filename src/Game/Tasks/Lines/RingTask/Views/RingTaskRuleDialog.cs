/*
 * Shows the ring task's rules above a list of its rewards. Show opens the dialog, SetData reads
 * the text and the reward rows from Client.RingTask, and each row fills its own heading and
 * rewards.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The rules, and what each grade pays from which ring on.</summary>
public class RingTaskRuleDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/RingTask/RingTaskRuleDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_RingTaskRule, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Text Rule;
    public SceneObject rows;
    public RingTaskRewardItem DefaultRewardItem;

    public static void Show() => UI.Dialog.ShowUI<RingTaskRuleDialog>(ThisInfo);

    public override void SetData()
    {
        Rule.Value = Client.RingTask.GetFunc()?.Rule ?? "";
        // Entries of ring 0 get no row: rings 0, 10 and 20 give two.
        rows.ShowCopies(DefaultRewardItem, Client.RingTask.GetAllRewardsList().FindAll(row => row.Ring != 0), (item, row) => item.SetData(row));
    }
}

public class RingTaskRewardItem : Component
{
    public Text txtRing;
    public RewardRow rewards;

    public void SetData(RingTaskRewardData row)
    {
        txtRing.Value = $"第{row.Ring}环（品阶{row.Grade}）:";
        rewards.Show(row.RewardList);
    }
}
