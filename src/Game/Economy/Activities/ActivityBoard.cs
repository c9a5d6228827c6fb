/*
 * Forwards requests to show activities, by menu or by a given activity, to ShowNotOpen of a system
 * function.
 */
namespace GameUI;

using Engine;
using GameClient;

public class ActivityBoard : Component
{
    public static ActivityBoard? instance;

    [State] public ActivityShowType ShowType { get; private set; }

    public static void Show(ActivityShowType type) => Client.Activity.GetFunc(ActivityType.Normal).ShowNotOpen();
    public static void Show(ActivityInfo activity) => Client.Activity.GetFunc(activity.Type).ShowNotOpen();
}
