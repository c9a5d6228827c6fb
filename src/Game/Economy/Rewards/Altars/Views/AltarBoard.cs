/*
 * Opens the altar menu if its function is unlocked and fills one panel per altar, again when the
 * day turns and when the board is resumed. The city building leads to the same board.
 */
namespace GameUI;

using GameClient;

/// <summary>Where heroes are summoned: a panel for each altar.</summary>
public class AltarBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_AltarBoard, "UI/Dialog/Altar/AltarBoard");

    public AltarItem[] altars;

    public static void Show()
    {
        if (Client.Altar.GetFunc().CheckUnlocked()) UI.Dialog.ShowUI<AltarBoard>(ThisInfo);
    }

    protected override void OnEnabled() => this.ListenWhileShown(SetData, EventEnum.System_OverDay);

    public override void SetData()
    {
        // Zip pairs by position and stops at the shorter side, so the panels must stand in the
        // order of GetAllAltars.
        foreach (var (panel, altar) in altars.Zip(Client.Altar.GetAllAltars())) panel.SetData(altar);
    }

    public override void ResumeUI()
    {
        SetData();
        base.ResumeUI();
    }

    public void ShowRule() => CommonRuleDialog.Show(Client.Altar.GetFunc()!);
}

/// <summary>The altars' building in the city.</summary>
public class AltarName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Altar.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.Altar.NotifyMark;

    public void Show() => AltarBoard.Show();
}
