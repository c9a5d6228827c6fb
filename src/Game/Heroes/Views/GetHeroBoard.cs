/*
 * Plays the entrance of each hero in a static queue, whose front is the hero on the screen. Show
 * queues one and opens the board if it isn't up; PlayGetHero resets the parts and starts
 * Revealing, which brings in the model, waits for it and ends in Present. Stars and sound run on
 * timers of their own, and Skip restarts the routine without the first delay. GetHeroButtonOK
 * takes the front hero off and plays the next, or closes the board.
 */
namespace GameUI;

using System.Collections;
using Engine;
using GameClient;

/// <summary>
/// Reveals new heroes, one after the other: he comes out of the light, then the player reads who he is and goes on. A tap makes it quick.
/// </summary>
public class GetHeroBoard : DialogUI
{
    /// <summary>Somebody to reveal.</summary>
    /// <param name="itemInfo">What he was turned into, if the player had him already.</param>
    public sealed record OnUIGetData(BaseHeroData heroData, ItemAmount? itemInfo);

    private const float StarSize = 84, Pause = 0.2f, QuickPause = 1;

    /// <summary>Who can't be loaded mustn't keep the player here.</summary>
    private const float Patience = 5;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_GetHero, ["UI/Dialog/Common/GetHeroBoard"], 0);

    private static Queue<OnUIGetData>? showOnUiGetDatas;

    public static GetHeroBoard? instance => Newest.Of<GetHeroBoard>();

    public CharacterRotate characterRotate;
    public Text txtName, txtTip;
    public Image imgCareer;
    public SceneObject goTip, goOK, goStarPos, goSkip, goBeginEffect, goEndEffect;
    public TweenCanvasGroupAlpha tweShow;
    public TweenScale tweScales;

    /// <summary>Seconds until he appears, until his stars do, and until the sound.</summary>
    public float delayShowHero = 1.2f, starDelayTime = 3, audioDalayTIme;

    [State] private bool isRevealed;
    [State] private Routine? reveal;

    /// <summary>Shown first in, first out; one leaves when the player has seen him.</summary>
    private static Queue<OnUIGetData> Waiting => showOnUiGetDatas ??= new();

    public static void Show(BaseHeroData hero, ItemAmount? item)
    {
        // Queued first, since PlayGetHero needs him in the queue. If the board is already up,
        // nothing more happens here: GetHeroButtonOK comes to him in turn.
        AddGetHero(hero, item);
        if (!instance.Exists() || !instance.Host.ActiveInTree) UI.Dialog.ShowUI<GetHeroBoard>(ThisInfo);
    }

    public static void AddGetHero(BaseHeroData hero, ItemAmount? item) => Waiting.Enqueue(new(hero, item));

    public override void ShowUI()
    {
        base.ShowUI();
        AudioController.Instance?.PauseBGM();
    }

    public override void HideUI()
    {
        base.HideUI();
        AudioController.Instance?.ResumeBGM();
        AudioController.Instance?.StopCharacterAudio();
    }

    public override void SetData()
    {
        base.SetData();
        PlayGetHero();
    }

    public void PlayGetHero()
    {
        goOK.Active = goTip.Active = tweShow.Host.Active = tweScales.Host.Active = goEndEffect.Active = false;
        // Only looked at, not taken: ShowHero, Present and ShowStars read the front entry again
        // later.
        if (!Waiting.TryPeek(out var next)) return;
        var hero = next.heroData;
        txtName.Value = hero.Name;
        imgCareer.Show(hero.Career?.Icon);
        if (next.itemInfo is { } stones) txtTip.Value = $"已拥有此品类英雄，英雄将转化为{stones.Amount}个精魄\n（精魄可用于经脉升级和天赋洗炼）";
        isRevealed = false;
        goSkip.Active = goBeginEffect.Active = true;
        characterRotate.HidHero();
        // Cancelled before it is set again, so that a timer left from the former hero can't fire
        // during this one.
        this.CancelDelay(nameof(PlaySound));
        this.Delay(PlaySound, audioDalayTIme);
        this.CancelDelay(nameof(ShowStars));
        this.Delay(ShowStars, starDelayTime);
        reveal = this.StartRoutine(Revealing(delayShowHero, Pause));
    }

    private static void PlaySound() => AudioController.Instance?.PlayUISfx(AudioName.Audio_AltarHero);

    private IEnumerator Revealing(float delay, float pause)
    {
        yield return Wait.Seconds(delay);
        ShowHero();
        // Waits frame by frame for the model, but 5 seconds at most. With the default delay of 1.2
        // and the pause of 0.2, a model that doesn't load holds the player for about 6.4 seconds.
        for (var end = Clock.GameTime + Patience; !characterRotate.iCharacterUIShow.Exists() && Clock.GameTime < end;) yield return null;
        yield return Wait.Seconds(pause);
        Present();
    }

    private void ShowHero()
    {
        isRevealed = true;
        if (Waiting.TryPeek(out var next)) characterRotate.ShowSingleHero(next.heroData);
    }

    /// <summary>A tap while the light still shines.</summary>
    public void Skip()
    {
        goBeginEffect.Active = false;
        goEndEffect.Active = true;
        // Once ShowHero has run, a tap changes only the light; a restart would ask for the model a
        // second time.
        if (isRevealed) return;
        reveal?.Stop();
        reveal = this.StartRoutine(Revealing(0, QuickPause));
    }

    private void Present()
    {
        goSkip.Active = goBeginEffect.Active = false;
        // After a wait in vain there is no model, yet the texts and the button below must still
        // appear.
        if (characterRotate.iCharacterUIShow is { } model && model.Exists())
        {
            if (UI.Help.CurrentHelp == UIType.None) model.PlayIdleAnimWithAudio();
            else model.PlayIdleAnim();
        }
        tweShow.Host.Active = true;
        tweShow.ResetToBeginning();
        tweShow.PlayForward();
        // The same condition under which PlayGetHero wrote the text, so one left from an earlier
        // hero stays hidden.
        goTip.Active = Waiting.TryPeek(out var next) && next.itemInfo is not null;
        goOK.Active = true;
    }

    private void ShowStars()
    {
        if (!Waiting.TryPeek(out var next)) return;
        tweScales.Host.Active = true;
        goStarPos.GetOrAdd<RankStars>().Show(next.heroData.InitRank, StarSize);
        tweScales.ResetToBeginning();
        tweScales.PlayForward();
    }

    public void GetHeroButtonOK()
    {
        // The hero leaves the queue only here; if the board closes in another way, he is still at
        // the front next time.
        Waiting.TryDequeue(out _);
        if (Waiting.Count > 0) PlayGetHero();
        else UI.Dialog.CloseUI();
    }
}
