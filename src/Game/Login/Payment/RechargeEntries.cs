namespace GameUI;

using Engine;
using GameClient;

/// <summary>The entry of the recharge dialog in the main menu.</summary>
public class RechargeName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.IAP.GetRechargeFunc();
    public override NotifyMark? GetNotifyMark() => null;

    public void Show()
    {
        if (GetSystemFunc() is { Unlocked: false } func) TextTip.Show(func.Description);
        else DiamondDialog.Show();
    }
}

/// <summary>Beside the player's gems.</summary>
public class AddDiamondButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => DiamondDialog.Show();
}

/// <summary>Opens the privileges of the player's own VIP level.</summary>
public class ShowVIPButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => DiamondDialog.Show(true, 0);
}
