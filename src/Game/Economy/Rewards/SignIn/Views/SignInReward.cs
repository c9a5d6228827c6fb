/*
 * Draws the month's chests on a ChestBar and answers a click by the chest's state: a preview of
 * its contents, a notice, or a claim from the server.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The month's chests on their bar.</summary>
[UiElement]
public class SignInReward : Component
{
    [Own] public ChestBar bar;

    public void UpdateInfo()
    {
        if (Client.SignIn is not { ContinuedRewardList: { Count: > 0 } list, SignInList: { } days }) return;
        List<SignInRewardData> chests = [.. list.Values];
        bar.Show(Client.SignIn.SignInCount, [.. chests.Select(chest => (chest.NeedDay, chest.State == RewardState.Rewarded))], index => Open(chests[index]));
        // Steps and chests pair by position, so both must follow the order of list.Values; Zip
        // drops whatever has no partner.
        foreach (var (step, chest) in bar.track.AllBelow<ChestStep>().Zip(chests))
        {
            step.chest.Sprite = ChestData.Picture(chest.SpriteID, chest.State == RewardState.Rewarded);
            // A chest that needs at least as many days as the month lists, say 30 of 30, is
            // labelled as full attendance.
            if (chest.NeedDay >= days.Count) step.goal.Value = "满勤奖";
        }
    }

    private static void Open(SignInRewardData chest)
    {
        if (chest.State == RewardState.Doing) TaskRewardListDialog.Show("奖励", chest.GetLines());
        else if (chest.State == RewardState.Rewarded) TextTip.Show("已领取该奖励");
        else
            chest.GetSignInReward((success, lines) =>
            {
                if (success) GetItemDialog.Show("奖励物品", lines);
            });
    }
}
