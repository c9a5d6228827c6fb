namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;

/// <summary>
/// The main screen over the city. It is the lowest entry of the way back, and the only screen on which the back key asks
/// whether to leave the game.
/// </summary>
public class MainUI : DialogUI, IPointerClick
{
    public const string ITEM_NAME = "UI/Dialog/MainUI/MainBoard";

    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_MainMenu_Main, [ITEM_NAME, UIItemName.DIALOG_MAIN_TOP, UIItemName.DIALOG_MAIN_BOTTOM], 0,
            changeStack: true) { IsInBottomStack = true };

    public static MainUI? instance => Newest.Of<MainUI>();

    public FunctionName? ActivityShopName, AnchorName;

    /// <summary>Holds the button on which a remote control begins.</summary>
    public SceneObject goFirstFocus;
    [State] private bool isShow;

    /// <summary>Which of the <see cref="Choices"/> led away. The board is made anew when the player comes back.</summary>
    private static int left = -1;

    /// <summary>The board's elements, then the city's buildings.</summary>
    private List<FocusItem> Choices =>
        [.. this.AllBelow<FocusItem>(hiddenToo: true), .. BackGroundMovement.instance?.AllBelow<Focus3DItem>(hiddenToo: true) ?? []];

    public static void Show()
    {
        UI.Dialog.ShowUI<MainUI>(ThisInfo);
        PlayMusic();
    }

    /// <summary>The fight behind the screen goes on unheard.</summary>
    private static void PlayMusic()
    {
        AudioController.Instance?.CloseGameSfx();
        AudioController.Instance?.PlayBGM(AudioName.Music_Menu, true);
    }

    protected override void OnEnabled() => UI.Input.OnBack += ShowQuit;

    protected override void OnDisabled()
    {
        UI.Input.OnBack -= ShowQuit;
        left = FocusManager.Ins.CurrentFocusItem is { } item ? Choices.IndexOf(item) : -1;
    }

    public override void SetData()
    {
        base.SetData();
        SystemBroadcastTip.Show();
        TopBoardTip.Show();
        if (FocusManager.Ins.Enable)
        {
            var back = Choices.ElementAtOrDefault(left);
            // The entries above 更多 are still unfolding.
            bool isThere = back is Focus3DItem or { IsActive: true } || back is { Host.ActiveInTree: true } && back.Get<TopRightItemEffect>() is not null;
            FocusManager.Ins.FocusDelayed(isThere ? back : goFirstFocus.GetBelow<FocusItem>());
        }
        ShowAround();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        PlayMusic();
        ShowAround();
        if (!TaskDialog.IsEnterFromAdv) return;
        TaskDialog.IsEnterFromAdv = false;
        AdventurePlayBoard.Show();
    }

    private void ShowAround()
    {
        ChatButtonTip.Show();
        ChatButtonBoard.instance?.Show();
        Client.Login.ShowFloatView(true);
        ActivityShopName.SetShown(ActivityShopName?.GetSystemFunc() is { Unlocked: true });
        AnchorName.SetShown(Client.Anchor.IsAnchorEnable);
    }

    /// <summary>On the screen's own ground. Clicks that its elements have no use for arrive here, too.</summary>
    public void OnPointerClick(PointerEvent e)
    {
        if (e.Hit == Host) ShowQuit();
    }

    /// <summary>Asks whether to leave the game, unless anything else is up.</summary>
    public void ShowQuit()
    {
        if (UI.Dialog is not { CurrentDialog: UIType.None, CurrentMenu: UIType.Dialog_MainMenu_Main } || UI.Load.CurrentLoad != UIType.None) return;
        // While input is locked the question couldn't be answered.
        if (!UiInput.IsEnabled) return;
        Client.Login.Quit(hasOwnDialog =>
        {
            if (hasOwnDialog || isShow) return;
            isShow = true;
            NoticeTip.Show(new("是否确认退出游戏？", World.Quit, () => isShow = false) { OkText = "退出" });
        });
    }
}
