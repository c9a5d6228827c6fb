namespace GameUI;

using Engine;
using GameClient;

/// <summary>A poem over the first fight, line by line.</summary>
public class AdventurePoemDialog : DialogUI, IPointerClick
{
    public const string ITEM_NAME = "UI/Dialog/Adventure/AdventurePoemDialog";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_AdventurePoem, [ITEM_NAME]);

    public TweenCanvasGroupAlpha twePoem;
    public TweenPosition? tweenPosition;
    public Text[] txtSentences = [];

    /// <summary>The poem is over and gone.</summary>
    public Action? _onDone;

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
    }

    public void PoemFinish()
    {
        if (twePoem.value == 1) ShowSentence();
        else if (twePoem.value == 0) twePoem.Host.Active = false;
    }

    /// <summary>The next line; after the last one the poem fades out.</summary>
    public void ShowSentence()
    {
        if (Array.Find(txtSentences, line => !line.Host.Active) is { } next)
        {
            next.Host.Active = true;
            return;
        }
        twePoem.AddOnFinished(() => _onDone?.Invoke());
        twePoem.PlayReverse();
    }

    public void OnPointerClick(PointerEvent e) { }
}
