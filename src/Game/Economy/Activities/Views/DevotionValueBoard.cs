/*
 * Draws the devotion values, the item that is given and the chests, all from Client.DevotionValue;
 * the tiers are the tasks of its activity. Show asks for the values first and opens the board only
 * on success. A board placed inside ActivityBoard doesn't come that way, so OnEnabled asks for
 * them itself. Refresh redraws everything, at first and after each of the events it listens for.
 * Claiming is left to ActivityTaskItem.Claim and giving to UseDevotionDialog.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The devotion of the player and of everybody, and a chest for each tier.</summary>
public class DevotionValueBoard : DrawBoard
{
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_DevotionValue, "UI/Dialog/Activity/DevotionValueBoard");

    public Text txtMyItemAmount, txtDevotionValue, txtShortDesc, txtDetail;
    public Image imgItem;
    public RawImage rawBackImg;
    public CommonRedPoint redPoint;

    /// <summary>The player's own value opens the chests; the bar below measures everybody's by the same goals.</summary>
    public ChestBar traBoxes;
    public Slider sliProgress;

    private static ModDevotionValue Devotion => Client.DevotionValue;

    public static void Show()
    {
        if (Devotion.DevotionActivity is null) TextTip.Show("未查询到活动");
        else Devotion.GetShowDevotionValue(Completion.OnSuccess(() => UI.Dialog.ShowUI<DevotionValueBoard>(ThisInfo, null)));
    }

    public void BtnDevotion()
    {
        if (Devotion.DevotionItem is not { } item) return;
        if (item.NowAmount < 1) Shortages.Tell(item, $"{item.Name}数量不足!");
        else UseDevotionDialog.Show();
    }

    public void ShowRankBoard() => Devotion.GetDevotionValueBoard((_, rows) =>
    {
        if (rows is not null) CommonRankingDialog.Show($"{Devotion.GetFunc()?.DisplayName}排行榜", rows, ListItemName.CommonAcrossRankingItem);
    });

    public void BtnShowRule() => CommonRuleDialog.Show(Devotion.GetFunc()!);
    public void Close() => CloseIfOnTop();

    protected override void OnEnabled()
    {
        this.ListenWhileShown(Refresh, EventEnum.Activity_Devotion, EventEnum.Activity_GetTaskReward, EventEnum.Item_AmountChange);
        // Draws what is known already; a page of ActivityBoard is drawn a second time when its
        // values arrive.
        Refresh();
        // A page of the activity board comes without its values.
        if (this.GetAbove<ActivityBoard>() is not null && Devotion.DevotionActivity is not null) Devotion.GetShowDevotionValue(_ => Refresh());
    }

    private void Refresh()
    {
        // The answer to a request can arrive after the board is gone, hence the test that it still
        // exists.
        if (Devotion.DevotionActivity is not { } activity || !this.Exists()) return;
        activity.Read();
        // The tasks and the mark are checked before they are drawn; moved further down, the chests
        // and the red point would show the state from before the check.
        activity.CheckAllTask();
        Devotion.CheckNotify();
        redPoint.SetData(Devotion.NotifyMark);
        txtShortDesc.Value = activity.ShortDesc;
        txtDetail.Value = activity.Detail;
        txtDevotionValue.Value = $"我的热爱：{Green(Devotion.PlayerDevotionValue)}  总热爱：{Green(Devotion.ShowDevotionValue)}";
        txtMyItemAmount.Value = $"x{Devotion.DevotionItem?.NowAmount}";
        imgItem.Show(Devotion.DevotionItem?.Icon.Content);
        rawBackImg.ShowWhenLoaded(() => activity.DetailPic);
        var tiers = activity.TaskList.Values.ToList();
        // Drawing and tapping use the same list, so the index of a chest is the index of its task.
        traBoxes.Show(Devotion.PlayerDevotionValue, tiers.ConvertAll(tier => (tier.Goal, tier.State == TaskState.Rewarded)), index => Open(tiers[index]));
        sliProgress.Value = ChestBar.Share(Devotion.ShowDevotionValue, [.. tiers.Select(tier => tier.Goal)]);
    }

    /// <summary>
    /// A tier that can't be claimed, whether not reached or already taken, opens the preview
    /// instead of a refusal.
    /// </summary>
    private static void Open(TaskInfo tier)
    {
        var rewards = tier.Data.RewardList.ConvertAll(reward => new RewardItemInfo(reward));
        if (tier.CanGetReward) ActivityTaskItem.Claim(tier);
        else DevotionRewardDialog.Show("爱的供养奖励", rewards, "当热爱值达到一定值的时候就可领取下面的奖励了哦");
    }

    private static string Green(int value) => UIData.StrColorDarkGreen + value + UIData.StrColorEnd;
}
