namespace GameUI;

using Engine;

/// <summary>Shows the scenery behind the main menu; other menus have a ground of their own or a scene behind them.</summary>
public class MenuBackGroundCamera : Component
{
    public static MenuBackGroundCamera? instance => Newest.Of<MenuBackGroundCamera>();

    public float InitialPosX = 109;
    public bool isBlur;

    /// <summary>What is seen only while the main menu is up.</summary>
    public SceneObject? goView;

    protected override void OnStarted() => Host.Position = Host.Position with { X = InitialPosX };

    protected override void OnLateFrame() => goView.SetShown(UI.Dialog.CurrentMenu == UIType.Dialog_MainMenu_Main);

    /// <summary>Puts the fight's bars and numbers away while something covers them.</summary>
    public void ShowBlur()
    {
        if (!isBlur) UI.HUD.CloseUI();
    }

    public void HideBlur()
    {
        if (isBlur) UI.HUD.ShowUI();
    }
}
