namespace GameUI;

using Engine;
using GameClient;

public class ActivityBoard : Component
{
    public static ActivityBoard? instance;

    [State] public ActivityShowType ShowType { get; private set; }
}
