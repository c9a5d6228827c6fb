namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>A finger that points at something, with its words.</summary>
public class HelpFingerTip : HelpUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Help_FingerTip, ["UI/Help/HelpFingerTip"]);

    public SceneObject traContent;
    private HelpParams? param;

    public static void Show(HelpParams param) => UI.Help.ShowUI<HelpFingerTip>(ThisInfo, tip => tip.UpdateParam(param));

    public void UpdateParam(HelpParams param) => this.param = param;

    public override void SetData()
    {
        base.SetData();
        if (param is null) return;
        traContent.Rect!.Pivot = param.ShowAnchor;
        traContent.LocalPosition = param.ShowPosition;
    }
}

/// <summary>Keeps every touch away while something must not be disturbed.</summary>
public class HelpShield : HelpUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Help_Sheild, ["UI/Help/HelpShield"]);

    public static void Show() => UI.Help.ShowUI<HelpShield>(ThisInfo);
    public static void Close() => UI.Help.CloseUI();
}
