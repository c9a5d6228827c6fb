/*
 * Shows the gifts for time spent online on a bar, and beside them the boxes that fill as the
 * campaign goes on. While enabled, OnlineReward redraws on a timer from Client.Campaign and lets
 * ShowCopies give each gift a marker, which Init brings up to date. A click on a marker explains
 * the gift or collects it, by its state. OnlineAddtiveReward has no timer: it compares the box
 * count in each frame and rewrites its texts only when that has changed.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>The gifts of the online cycle, each at its time along a bar.</summary>
[UiElement]
public class OnlineReward : Component
{
    public Slider sliProgress;
    public SceneObject rectParent;
    public OnlineRewardItem RewardItem;

    protected override void OnEnabled()
    {
        UpdateInfo();
        // OnDisabled must hand the same interval and method back, or the timer would go on calling
        // a hidden bar.
        Client.Timer.AddUpdateTimer(1, UpdateInfo);
    }

    protected override void OnDisabled() => Client.Timer.RemoveUpdateTimer(1, UpdateInfo);

    public void UpdateInfo()
    {
        if (!this.Exists()) return;
        var gifts = Client.Campaign.GetRewardInfoList();
        sliProgress.Value = ShareOf(Client.Campaign.AlreadyOnlineTime, gifts);
        rectParent.ShowCopies(RewardItem, gifts, (marker, gift) =>
        {
            // Markers use the same scale as the slider, so the bar reaches a marker just when its
            // gift is due.
            marker.Host.Rect!.AnchoredPosition = new Vector2(ShareOf(gift.Data.Time, gifts) * rectParent.Rect!.Width, 0);
            marker.Init(gift);
        });
    }

    /// <summary>Gifts come ever more slowly, but stand evenly apart, so that each has room for its time.</summary>
    private static float ShareOf(long seconds, List<OnlineRewardInfo> gifts)
    {
        // Needs the gifts in ascending order of time. With gifts at 60 and 300 seconds, 180
        // seconds finds index 1 and starts from 60, which gives (1 + 120/240) / 2 = 0.75. Past the
        // last gift the bar is full; without gifts it is empty. Math.Max keeps a gift at time 0
        // from dividing by zero.
        var next = gifts.FindIndex(gift => gift.Data.Time >= seconds);
        if (next < 0) return gifts.Count > 0 ? 1 : 0;
        var from = next > 0 ? gifts[next - 1].Data.Time : 0;
        return (next + (float)(seconds - from) / Math.Max(1, gifts[next].Data.Time - from)) / gifts.Count;
    }
}

[UiElement]
public class OnlineRewardItem : Component
{
    public SceneObject goEffect, TipForRechargeCard;
    public CommonItemIcon itemIcon;
    public Text txtTime;
    [State] private OnlineRewardInfo? info;

    public void Init(OnlineRewardInfo gift)
    {
        // Init runs again at each tick, so the icon is set only for another gift, while state and
        // time are always renewed.
        if (gift != info) itemIcon.SetItemIconData(gift.Reward.Data, gift.Reward.Amount);
        info = gift;
        UIGrey.SetGreyMaterailAll(itemIcon.Host, gift.State == RewardState.Rewarded);
        goEffect.Active = gift.CanGetReward;
        TipForRechargeCard.Active = gift is { Reward.Data.ItemType: ItemType.RechargeCard, State: not RewardState.Rewarded };
        txtTime.Value = gift.State switch { RewardState.Doing => gift.GetLeftTimeString(), RewardState.Completed => "待领取", _ => "已领取" };
    }

    public void OnClick()
    {
        if (info is not { } gift) return;
        if (gift.State == RewardState.Rewarded) TextTip.Show("已领取该奖励");
        else if (gift.State == RewardState.Doing)
        {
            TextTip.Show("等时间到了再来领取奖励吧！");
            ItemInfoTipDialog.Show(gift.Reward.Data);
        }
        else gift.GetReward((success, rewards) =>
        {
            if (!success) return;
            GetItemDialog.Show("奖励物品", rewards);
            // The marker may be gone by the time the reply comes; the dialog above doesn't depend
            // on it.
            if (this.Exists()) Init(gift);
        });
    }
}

/// <summary>The box of spoils, over the bar that fills the next one.</summary>
[UiElement]
public class OnlineAddtiveReward : Component
{
    public SceneObject EffectPos;
    public Text txtAmount;
    public Slider slider;
    public Tween hop;
    /// <summary>
    /// Starts at -1, not 0, so that the first frame fills in the view even when there are no boxes.
    /// </summary>
    [State] private int amount = -1;

    protected override void OnFrame()
    {
        slider.Value = Client.Campaign.ProgressPercentage;
        if (amount == Client.Campaign.BoxCount) return;
        amount = Client.Campaign.BoxCount;
        txtAmount.Value = amount < 1 ? "?" : $"{amount}";
        EffectPos.Active = hop.IsEnabled = amount > 0;
        // The tween is already off here, so the reset puts the icon back at its starting pose
        // instead of leaving it in mid-hop.
        if (amount < 1) hop.ResetToBeginning();
        this.GetAbove<AdventurePlayBoard>()?.SetButtonEffect();
    }

    public void OnClick() => GetReward(null);

    /// <param name="onSeen">When the boxes were opened and the player has closed the list of what they held.</param>
    public void GetReward(Action? onSeen)
    {
        // Without a box the rules are shown instead. In that case, and when the request fails,
        // onSeen isn't called.
        if (Client.Campaign.BoxCount < 1) CommonRuleDialog.Show(Client.Campaign.GetOnlineRewardFunc()!);
        else Client.Campaign.UseOnlineProgressBox((success, rewards, equips) =>
        {
            if (success) GetItemDialog.Show(rewards.Count == 0 ? "提示" : "奖励物品", rewards, equips, onSeen);
        });
    }
}
