/*
 * Shows the reward for the player's present place above a row for each range of places. The base
 * class reads the shown field and fills both; the rule dialog adds the rule text, and the reward
 * dialog adds a label for a player without a reward. SetData passes the present reward through the
 * virtual SetListData, which is where a subclass can react to its absence.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>What each range of places is paid before the floors add to it, and which of them the player has reached.</summary>
public abstract class WorldBossTiersDialog : DialogUI
{
    public RewardRow nowRewards;
    public SceneObject goNowReward, tipReward;
    public WorldBossRewardTier tier;

    public override void SetData()
    {
        var field = WorldBossBoard.ShowWorldBossInfo;
        // The reward is null both when there is no field and when the field has none for the
        // player.
        SetListData(field?.GetNowReward());
        var tiers = field?.Data.RewardList ?? [];
        // A tier stores only its last place, so its first is one after the previous tier's last.
        // Tiers ending at 1, 3 and 10 become 1, 2-3 and 4-10, which needs the list to be in rising
        // order.
        tipReward.ShowCopies(tier, tiers.Index(), (row, entry) => row.Show(entry.Index == 0 ? 1 : tiers[entry.Index - 1].Ranking + 1, entry.Item));
    }

    public virtual void SetListData(BossReward? reward)
    {
        goNowReward.Active = reward is not null;
        if (reward is not null) nowRewards.Show(reward.Rewards);
    }
}

public class WorldBossRuleDialog : WorldBossTiersDialog
{
    public const string ITEM_NAME = "UI/Dialog/WorldBoss/WorldBossRuleDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_WorldBossRule, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public Text labRule;

    public static void Show() => UI.Dialog.ShowUI<WorldBossRuleDialog>(ThisInfo);

    public override void SetData()
    {
        base.SetData();
        labRule.Value = Client.WorldBoss.GetFunc()?.Rule ?? "";
    }
}

public class WorldBossRewardTipDialog : WorldBossTiersDialog
{
    public const string ITEM_NAME = "UI/Dialog/WorldBoss/WorldBossRewardTipDialog";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_WorldBossRewardTip, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    /// <summary>Says that he has no place yet.</summary>
    public Text labNowReward;

    public static void Show() => UI.Dialog.ShowUI<WorldBossRewardTipDialog>(ThisInfo);

    public override void SetListData(BossReward? reward)
    {
        base.SetListData(reward);
        labNowReward.Host.Active = reward is null;
    }
}

[UiElement]
public class WorldBossRewardTier : Component
{
    public Text txtPlaces;
    public RewardRow rewards;
    [Own] public FocusScrollViewItem scroller;

    public void Show(int firstPlace, BossReward reward)
    {
        txtPlaces.Value = firstPlace == reward.Ranking ? $"第{firstPlace}名" : $"第{firstPlace}-{reward.Ranking}名";
        rewards.Show(reward.Rewards);
        // Hidden tiles are wired as well, so one that is shown later also moves the scroller.
        // Assigning replaces the earlier handler, so showing a tier again doesn't pile up calls.
        foreach (var tile in rewards.Host.AllBelow<FocusItem>(hiddenToo: true)) tile.OnGetFocus = scroller.UpdatePos;
    }
}
