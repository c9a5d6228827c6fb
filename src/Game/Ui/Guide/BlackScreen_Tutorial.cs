namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>A poem on black, line by line, then the button that begins the story.</summary>
public class BlackScreen_Tutorial : PoemDialog
{
    private const float BlackAfter = 2, FadeSeconds = 4, MusicSeconds = 2;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_BlackScreen_Tutorial, ["UI/Dialog/Tutorial/BlackScreen_Tutorial"]);

    public SceneObject GoBtn;
    [State] private bool isClick;

    public static void Show() => UI.Dialog.ShowUI<BlackScreen_Tutorial>(ThisInfo);
    public static void Close() => UI.Dialog.CloseUI();

    public void ShowButton() => GoBtn.Active = true;

    public void OnClick()
    {
        if (isClick) return;
        isClick = true;
        AudioController.Instance?.PlayGuideAudio("tutorial_FirstStartGame_Water");
        BrsScreenClickWave.Ins?.OnClick();
        ScreenFade.Ins.FadeOut(Color.Black, FadeSeconds);
        AudioController.Instance?.FadeOutBGM(MusicSeconds);
        if (UIEffect_Touch.Ins is { } burst) burst.IsShow = false;
        this.StartRoutine(Begin());
    }

    private static IEnumerator Begin()
    {
        yield return Wait.Seconds(BlackAfter);
        UI.Dialog.CloseUI();
        ScreenFade.Ins.FadeIn(Color.Black, FadeSeconds);
        ChooseHeroBoard.Show(isGuide: true);
        if (UIEffect_Touch.Ins is { } burst) burst.IsShow = true;
    }
}

/// <summary>Black that comes or goes over some time. For scripts.</summary>
public class BlackScreenFade_Tutorial : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Tip_BlackScreenFade_Tutorial, ["UI/Dialog/Tutorial/BlackScreenFade_Tutorial"]);

    public static BlackScreenFade_Tutorial? Ins => Newest.Of<BlackScreenFade_Tutorial>();

    [Own] public Image image;
    [State] private Fade fade;

    public static void Show() => UI.Dialog.ShowUI<BlackScreenFade_Tutorial>(ThisInfo);
    public static void Close() => UI.Dialog.CloseUI();

    protected override void OnCreated() => IsEnabled = false;

    /// <summary>From black to clear.</summary>
    public void FadeIn(float time) => Begin(time, toBlack: false);

    /// <summary>From clear to black.</summary>
    public void FadeOut(float time) => Begin(time, toBlack: true);

    private void Begin(float time, bool toBlack)
    {
        fade = new(time, toBlack);
        IsEnabled = true;
    }

    protected override void OnFrame()
    {
        image.Color = Color.Black.WithAlpha(fade.Step());
        if (fade.IsOver) IsEnabled = false;
    }
}
