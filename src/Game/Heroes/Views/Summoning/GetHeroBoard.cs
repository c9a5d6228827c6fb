namespace GameUI;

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

    private const float StarSize = 84;

    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_GetHero, ["UI/Dialog/Common/GetHeroBoard"], 0) { Turn = NewsTurn.Hero };

    private static Queue<OnUIGetData>? showOnUiGetDatas;

    public static GetHeroBoard? instance => Newest.Of<GetHeroBoard>();

    public BK_AltarShow AltarShow;
    public Text txtName, txtTip;
    public Image imgCareer;
    public SceneObject goTip, goOK, goStarPos, goSkip;
    public TweenCanvasGroupAlpha tweShow;
    public TweenScale tweScales;

    /// <summary>Seconds until his stars appear, and until the sound.</summary>
    public float starDelayTime = 3, audioDalayTIme;

    /// <summary>Shown first in, first out; one leaves when the player has seen him.</summary>
    private static Queue<OnUIGetData> Waiting => showOnUiGetDatas ??= new();

    public static void Show(BaseHeroData hero, ItemAmount? item)
    {
        AddGetHero(hero, item);
        if (!instance.Exists() || !instance.Host.ActiveInTree) UI.Dialog.ShowUI<GetHeroBoard>(ThisInfo);
    }

    public static void AddGetHero(BaseHeroData hero, ItemAmount? item) => Waiting.Enqueue(new(hero, item));

    /// <summary>The next player mustn't meet the heroes of the last.</summary>
    public static void ForgetWaiting() => showOnUiGetDatas = null;

    public override void ShowUI()
    {
        base.ShowUI();
        TVMaskTip.Show();
        AudioController.Instance?.PauseBGM();
    }

    public override void HideUI()
    {
        base.HideUI();
        TVMaskTip.Close();
        AudioController.Instance?.ResumeBGM();
        AudioController.Instance?.StopCharacterAudio();
    }

    public override void SetData()
    {
        base.SetData();
        PlayGetHero();
        LeaveIfDone();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        LeaveIfDone();
    }

    /// <summary>A step back may lead here after all have been revealed. Without a hero the board has no button.</summary>
    private void LeaveIfDone()
    {
        if (Waiting.Count == 0) UI.Dialog.AfterChange(CloseIfOnTop);
    }

    public void PlayGetHero()
    {
        goOK.Active = goTip.Active = tweShow.Host.Active = tweScales.Host.Active = false;
        if (!Waiting.TryPeek(out var next)) return;
        var hero = next.heroData;
        txtName.Value = hero.Name;
        imgCareer.Show(hero.Career?.Icon);
        if (next.itemInfo is { } stones) txtTip.Value = $"已拥有此品类英雄，英雄将转化为{stones.Amount}个精魄\n（精魄可用于经脉升级和天赋洗炼）";
        goSkip.Active = true;
        this.CancelDelay(nameof(PlaySound));
        this.Delay(PlaySound, audioDalayTIme);
        this.CancelDelay(nameof(ShowStars));
        this.Delay(ShowStars, starDelayTime);
        AltarShow.ShowHero(hero, Present);
    }

    private static void PlaySound() => AudioController.Instance?.PlayUISfx(AudioName.Audio_AltarHero);

    public void Skip() => AltarShow.ShowEndEffect();

    private void Present()
    {
        goSkip.Active = false;
        if (AltarShow.characterRotate.iCharacterUIShow is { } model && model.Exists())
        {
            if (UI.Help.CurrentHelp == UIType.None) model.PlayIdleAnimWithAudio();
            else model.PlayIdleAnim();
        }
        tweShow.Host.Active = true;
        tweShow.ResetToBeginning();
        tweShow.PlayForward();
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
        Waiting.TryDequeue(out _);
        if (Waiting.Count > 0) PlayGetHero();
        else UI.Dialog.CloseUI();
    }
}
