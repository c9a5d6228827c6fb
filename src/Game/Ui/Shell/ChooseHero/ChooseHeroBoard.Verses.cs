namespace GameUI;

using System.Collections;
using Engine;

/// <summary>The verses before the leads appear. The screen's tweens and typed texts call these steps.</summary>
public partial class ChooseHeroBoard
{
    private const float Darkness = 150 / 255f, FadeSpeed = 2, SecondVersesAfter = 3, HeroesAfter = 1;

    public TweenCanvasGroupAlpha twePoem;
    public Text[] txtSentences = [];
    public SceneObject GoBlack;
    public Image imgBg;
    [State] private bool isLerp, isSecondSentences = true;
    [State] private float colorA;

    /// <summary>The panel of verses has faded in or out.</summary>
    public void PoemFinish()
    {
        GoBlack.Active = true;
        FadeTo(Darkness);
        if (twePoem.value == 1)
        {
            ShowSentence(0);
            AudioController.Instance?.PlayGuideAudio("tutorial_FirstStartGame_2");
        }
        else if (twePoem.value == 0)
        {
            twePoem.Host.Active = false;
            OnDone();
        }
    }

    /// <summary>Shows the next hidden verse, from one on; after the last the panel fades out.</summary>
    public void ShowSentence(int index)
    {
        for (int i = index; i < txtSentences.Length; i++)
        {
            if (txtSentences[i].Host.Active) continue;
            txtSentences[i].Host.Active = true;
            return;
        }
        twePoem.PlayReverse();
    }

    /// <summary>The first verse is written; a voice reads the next.</summary>
    public void FirstDoneAudio()
    {
        AudioController.Instance?.PlayGuideAudio("tutorial_FirstStartGame_3");
        ShowSentence(0);
    }

    /// <summary>A verse is written. The first two stay for a while and give way to the others.</summary>
    public void FisrtOnDone()
    {
        if (isSecondSentences)
        {
            isSecondSentences = false;
            this.Delay(ShowSecondSentences, SecondVersesAfter);
        }
        else ShowSecondSentences();
    }

    private void ShowSecondSentences()
    {
        foreach (var line in txtSentences.Take(2)) line.Host.Active = false;
        ShowSentence(2);
    }

    /// <summary>The verses are over: light, and the leads.</summary>
    public void OnDone()
    {
        FadeTo(0);
        this.StartRoutine(BringHeroes());
    }

    private IEnumerator BringHeroes()
    {
        yield return Wait.Seconds(HeroesAfter);
        GoBlack.Active = false;
        ShowHeros(true);
        ShowNanzhu();
    }

    private void FadeTo(float alpha)
    {
        colorA = alpha;
        isLerp = true;
    }

    protected override void OnFrame()
    {
        if (!GoBlack.Active && !isLerp) return;
        float alpha = imgBg.Color.A + (colorA - imgBg.Color.A) * Math.Clamp(FadeSpeed * Clock.Delta, 0, 1);
        if (MathF.Abs(alpha - colorA) < 0.002f)
        {
            alpha = colorA;
            isLerp = false;
        }
        imgBg.Color = Color.Black.WithAlpha(alpha);
    }
}
