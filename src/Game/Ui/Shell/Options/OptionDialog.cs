/*
 * Shows the settings and leads to the user center, customer service and logout. SetData runs the
 * base first and then decides which entries are visible, by the functions that Client.System
 * reports. FeedbackDialog is a plain window with its own registration.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>Settings, the account and the way to customer service.</summary>
public class OptionDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Player/OptionDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_Option, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public SceneObject goUserCenter, goFeedBack;

    /// <summary>Where customer service is reached; shipped with the build.</summary>
    public static string FeedBack_Url => UResources.Load<TextAsset>("FeedBackUrl")?.Text.Trim() ?? "";

    public static void Show() => UI.Dialog.ShowUI<OptionDialog>(ThisInfo);

    public override void SetData()
    {
        base.SetData();
        // The feedback entry follows the gift code function: it is hidden while that function is
        // null or locked.
        goFeedBack.Active = Client.System.GetRewardCodeFunc() is { Unlocked: true };
        goUserCenter.Active = Client.System.GetUserCenterFunc() is { Unlocked: true };
    }

    public void ShowUserCenter() => Client.Login.OpenUserCenter();

    /// <summary>
    /// The address is loaded at each click and is an empty string when the asset is missing.
    /// </summary>
    public void ShowFeedBack() => QRCodeDialog.OpenPage(FeedBack_Url);
    /// <summary>
    /// Logout is passed on as a delegate, so it is up to the notice when it runs.
    /// </summary>
    public void Logout() => NoticeTip.Show(new("是否确定注销登录？", Client.Login.Logout));
}

public class FeedbackDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Misc/FeedbackDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_Feedback, [UIItemName.DIALOG_BACKGROUND, ITEM_NAME]);

    public static void Show() => UI.Dialog.ShowUI<FeedbackDialog>(ThisInfo);
}
