namespace GameUI;

using GameClient;

/// <summary>The activities that give an item.</summary>
public static class GetWayActivityListDialog
{
    public static void Show(List<ActivityInfoBase> activities) => Client.Activity.GetFunc(ActivityType.Normal).ShowNotOpen();
}
