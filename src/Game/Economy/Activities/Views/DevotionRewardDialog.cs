namespace GameUI;

using Engine;
using GameClient;

/// <summary>What a chest of the devotion holds. It is only a preview, so a hero in it isn't celebrated.</summary>
public class DevotionRewardDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_DevotionReward, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Activity/DevotionRewardDialog"]);

    public Text labTitle, labTip;
    public RewardRow scrollContent;

    public static void Show(string title, List<RewardItemInfo> rewards, string contentTip) => UI.Dialog.ShowWith<DevotionRewardDialog>(ThisInfo, dialog =>
    {
        dialog.labTitle.Value = title;
        dialog.labTip.Value = contentTip;
        dialog.scrollContent.Show(rewards);
    });
}
