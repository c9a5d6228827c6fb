namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>Keeps every touch and key away while something must not be disturbed.</summary>
public class HelpShield : HelpUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Help_Sheild, ["UI/Help/HelpShield"]);

    [Own] public FocusItem focus;
    private FocusItem? focusBefore;

    public static void Show() => UI.Help.ShowUI<HelpShield>(ThisInfo);
    public static void Close() => UI.Help.CloseUI();

    /// <summary>Stays for some seconds, and then the player goes on.</summary>
    public static void Show(int seconds, Action onEnd)
    {
        Show();
        var session = Client.Login.Info;
        Client.Timer.AddTimer(Client.System.NowTimeStamp + seconds, () =>
        {
            // A timer that was set right before a logout runs in the next session.
            if (!ReferenceEquals(session, Client.Login.Info)) return;
            Close();
            onEnd();
        });
    }

    public override void SetData()
    {
        base.SetData();
        if (!Client.Config.IsTVMode || FocusManager.Ins.CurrentFocusItem == focus) return;
        focusBefore = FocusManager.Ins.CurrentFocusItem;
        FocusManager.Ins.Focus(focus);
    }

    public override void HideUI()
    {
        base.HideUI();
        if (focusBefore.Exists()) FocusManager.Ins.Focus(focusBefore);
        focusBefore = null;
    }
}
