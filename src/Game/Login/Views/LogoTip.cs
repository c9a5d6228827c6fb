namespace GameUI;

using Engine;
using GameClient;

/// <summary>The maker's sign. When it goes, the update begins.</summary>
public class LogoTip : TipUI
{
    public const string ITEM_NAME = "UI/Tip/ShowLogo";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_Logo, [UIItemName.TIP_NOCLICKBG, ITEM_NAME]);

    public static void Show() => UI.Tip.ShowUI<LogoTip>(ThisInfo);

    protected override void OnDisabled()
    {
        // The end of the program hides it, too.
        if (World.IsQuitting || !UI.Ins.Exists() || State == StateEnum.None) return;
        UI.Tip.CloseUI<LogoTip>(ThisInfo);
        Client.Update.DoUpdate(null);
    }
}
