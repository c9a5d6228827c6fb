namespace GameUI;

using Engine;

/// <summary>Says that the time has run out, and turns into the board of a defeat.</summary>
public class TimeUpDialog : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Adventure/TimeUpDialog";
    private const float Seconds = 3;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_TimeUp, [UIItemName.DIALOG_BACKGROUND_NOCLICK, ITEM_NAME]);

    public static void Show() => UI.Dialog.ShowUI<TimeUpDialog>(ThisInfo);

    public override void SetData() => this.Delay(ShowDefeat, Seconds);

    public void ShowDefeat()
    {
        CloseIfOnTop();
        DefeatBoard.Show();
    }
}
