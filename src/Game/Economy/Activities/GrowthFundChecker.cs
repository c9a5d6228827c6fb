namespace GameClient;

using GameUI;

/// <summary>The growth fund is bought.</summary>
public class GrowthFundChecker : TaskChecker
{
    public override int TaskProgress => 0;

    public void Buy() => Client.Activity.GetFunc(ActivityType.Normal).ShowNotOpen();
}
