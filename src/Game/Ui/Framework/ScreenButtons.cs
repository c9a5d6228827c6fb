namespace GameUI;

using Engine;

/// <summary>A click goes one step back.</summary>
public class DialogCloseButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => UI.Dialog.CloseUI();
}

/// <summary>A click opens the main screen.</summary>
public class ShowMainBoardButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => ShowMenuButton.Open(UIType.Dialog_MainMenu_Main, false);
}

/// <summary>A click opens a dialog that needs no arguments.</summary>
public class ShowDialogButton : Component, IPointerClick
{
    public UIType type;

    public void OnPointerClick(PointerEvent e) => ShowMenuButton.Open(type, false);
}

/// <summary>A click opens a menu that needs no arguments.</summary>
public class ShowMenuButton : Component, IPointerClick
{
    public UIType type;

    /// <summary>The menu takes the place of the current one on the way back.</summary>
    public bool isChangeStack;

    public void OnPointerClick(PointerEvent e) => Open(type, isChangeStack);

    internal static void Open(UIType type, bool isChangeStack)
    {
        if (BaseUIInfo.Get(type) is { } info) UI.Dialog.ShowUI<BaseUI>(isChangeStack ? info with { IsChangeStack = true } : info);
    }
}

/// <summary>Ends the program at a click.</summary>
public class QuitButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => World.Quit();
}
