/*
 * Lists the activities handed to Show and gives each cell ActivityBoard.Show as its action.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The activities that give an item.</summary>
public class GetWayActivityListDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_GetWayActivityList, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Common/GetWayActivityListDialog"]) { IsNotCloseClear = true };

    public SceneObject loopListActivity;
    public ActivityItem cell;

    [State] private List<ActivityInfoBase> activities = [];

    public static void Show(List<ActivityInfoBase> activityList)
    {
        // While the activity function is locked the dialog doesn't open.
        if (Client.Activity.GetFunc(ActivityType.Normal).CheckUnlocked())
            UI.Dialog.ShowWith<GetWayActivityListDialog>(ThisInfo, dialog => dialog.activities = activityList);
    }

    /// <summary>
    /// IsShow is tested at each drawing, so an activity that has since been withdrawn drops out
    /// while the stored list stays as it was.
    /// </summary>
    public override void SetData() =>
        loopListActivity.ShowCopies(cell, activities.Where(activity => activity.IsShow), (part, activity) => part.Show(activity, false, ActivityBoard.Show));
}
