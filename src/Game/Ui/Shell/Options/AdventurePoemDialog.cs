namespace GameUI;

using Engine;
using GameClient;

/// <summary>A poem over the first fight, line by line.</summary>
public class AdventurePoemDialog : PoemDialog, IPointerClick
{
    public const string ITEM_NAME = "UI/Dialog/Adventure/AdventurePoemDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_AdventurePoem, [ITEM_NAME]);

    public TweenPosition? tweenPosition;

    public static void Show()
    {
        UI.Dialog.ShowUI<AdventurePoemDialog>(ThisInfo);
        AudioController.Instance?.PlayBGM(AudioName.Music_TutorialFight, true);
        AudioController.Instance?.PlayGuideAudio("tutorial_FirstStartGame_Poem");
    }

    public static void Close() => UI.Dialog.CloseUI();

    protected override void OnStarted()
    {
        if (tweenPosition.Exists()) tweenPosition.IsEnabled = !Client.Config.IsTVMode;
        twePoem.AddOnFinished(LeaveWhenGone);
    }

    /// <summary>Nobody else closes it, and nothing of it can be seen any more.</summary>
    private void LeaveWhenGone()
    {
        if (twePoem.value == 0 && UI.Dialog.CurrentDialog == UIType.Dialog_AdventurePoem) Close();
    }

    public void OnPointerClick(PointerEvent e) { }
}
