namespace GameUI;

using GameClient;

/// <summary>What the first payment brings.</summary>
public static class FirstRechargeDialog
{
    public static void Show() => Client.Activity.GetFunc(ActivityType.FirstPay).ShowNotOpen();
}
