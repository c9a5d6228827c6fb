namespace GameUI;

using GameClient;

/// <summary>Where heroes are summoned: a panel for each altar.</summary>
public class AltarBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_AltarBoard,
        [UIItemName.MENU_BACKGROUND_NOCLICK, UIItemName.DIALOG_MAIN_TOP, UIItemName.DIALOG_MAIN_BOTTOM, "UI/Dialog/Altar/AltarBoard"], 0);

    public AltarItem[] altars;

    public static void Show()
    {
        if (Client.Altar.GetFunc().CheckUnlocked()) UI.Dialog.ShowUI<AltarBoard>(ThisInfo);
    }

    protected override void OnEnabled() => this.ListenWhileShown(SetData, EventEnum.System_OverDay);

    public override void SetData()
    {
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
