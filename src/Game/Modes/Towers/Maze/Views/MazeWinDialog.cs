/*
 * Announces a won card fight and waits for the player to confirm. Show plays the reward sound and
 * stores the callback, which ButtonOK runs.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The monsters of a card are beaten.</summary>
public class MazeWinDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_MazeWin, [UIItemName.DIALOG_BACKGROUND_NOCLICK, "UI/Dialog/Adventure/MazeWinDialog"])
    {
        Turn = NewsTurn.Result,
    };

    public Text txtTip;

    private Action? OnDone;

    /// <param name="onDone">When it has closed.</param>
    public static void Show(Action? onDone)
    {
        AudioController.Instance?.PlayUISfx(AudioName.Audio_Get_Reward);
        UI.Dialog.ShowWith<MazeWinDialog>(ThisInfo, dialog => dialog.OnDone = onDone);
    }

    public override void SetData() => txtTip.Value = Client.Config.IsTVMode ? "点击确认键继续" : "点击任意位置继续";

    public void ButtonOK()
    {
        // Closing comes first, while this dialog is still on top; the callback may open another
        // one over it.
        CloseIfOnTop();
        OnDone?.Invoke();
    }
}
