/*
 * Fills the order page from the client's current state. UpdateListData is the way in: the state of
 * the first-pay task picks one of two layouts, then the order list of that layout and the VIP buff
 * icons are refreshed. Nothing here listens for changes, so the page stays as it is until these
 * methods run again.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The page of the orders: beside the rewards of a first purchase, or alone once those are taken.</summary>
public class DiamondInfoShow : Component
{
    public SceneObject firstRechargeContent, fullContent, goBuffs, goNoBuffTip;
    public LoopListContent firstRewardList, diamondList, fullDiamondList;

    /// <summary>
    /// Grows only; icons beyond the current buffs are hidden and kept for reuse.
    /// </summary>
    [State] private readonly List<BuffIcon> buffItems = [];

    public void UpdateListData()
    {
        var first = Client.Activity.GetActivityByType(ActivityType.FirstPay)?.TaskList.Values.FirstOrDefault();
        // No activity, or one without tasks, also gives the full page.
        var isFull = first is null or { State: TaskState.Locked or TaskState.Rewarded };
        fullContent.Active = isFull;
        firstRechargeContent.Active = !isFull;
        if (!isFull) firstRewardList.setData([.. first!.Data.RewardList.Select(reward => new RewardItemInfo(reward))]);
        UpdateDiamondList(isFull ? fullDiamondList : diamondList);
        UpdateBuffInfo();
    }

    public void UpdateDiamondList(LoopListContent loopList) => loopList.setData([.. Client.IAP.GetOrderList()]);

    /// <summary>The buffs of the player's VIP level.</summary>
    public void UpdateBuffInfo()
    {
        var buffs = Client.Me.VIPLevel.Data.Buffs;
        goBuffs.Active = Client.Buff.GetVipBuffFunc() is { Unlocked: true } && buffs.Count > 0;
        goNoBuffTip.Active = !goBuffs.Active;
        for (int i = 0; i < buffs.Count; i++)
        {
            if (i == buffItems.Count)
            {
                // Skips no hiding below: icons run out only when there are fewer than buffs.
                if (BuffIcon.Instantiate(goBuffs) is not { } made) return;
                buffItems.Add(made);
            }
            buffItems[i].Host.Active = true;
            buffItems[i].SetData(buffs[i]);
        }
        for (int i = buffs.Count; i < buffItems.Count; i++) buffItems[i].Host.Active = false;
    }
}
