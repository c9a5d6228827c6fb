/*
 * Runs the display over a trial's fight and settles its result. The page takes its TrialInfo from
 * the current map when enabled, and reads wave, time and outcome from GameModeTrial.Ins, which may
 * not exist yet. Events of the fight lead to ShowWave, which redraws progress and chests, or to
 * Report, which sends the result once and opens the finish dialog. A tap on a chest goes back
 * through the page to TrialInfo.GetReward.
 */
namespace GameUI;

using Engine;
using Game;
using GameClient;

/// <summary>The menu over a trial's fight. Its <see cref="TrialsPlayPage"/> does the work.</summary>
public class TrialsPlayBoard : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_TrialsPlay, ["UI/Dialog/Trial/TrialsPlayBoard"], 0);

    public static void Show() => UI.Dialog.ShowUI<TrialsPlayBoard>(ThisInfo);
}

/// <summary>Clock, wave and chests of a trial. It is there before the fight's scene, and reports the end to the server.</summary>
public class TrialsPlayPage : Component, ICampaignUI
{
    private const float SecondsOfProgress = 1;

    public SceneObject dropItemPos;
    public Text txtLevelName, txtTimer, txtWave;
    public BuffList buffList;
    public SkillButton skiArtifact;
    public CommonSlideBar SldProgross;
    public LotusTimeBoxItem boxTemplate;

    [State] private TrialInfo? trialInfo;

    public static TrialsPlayPage? instance => Newest.Of<TrialsPlayPage>();

    protected override void OnEnabled()
    {
        GameModeBase.gameUIInterface = this;
        // Opening a chest replaces the TrialBoxInfo records before its event is sent, so redrawing
        // then gives the chests the new ones.
        this.ListenWhileShown(ShowWave, EventEnum.Game_Trial_Start, EventEnum.Game_Trial_Finish_Wave, EventEnum.Game_Trial_GetReward);
        this.ListenWhileShown(Report, EventEnum.Game_Trial_Win, EventEnum.Game_Trial_Fail);
        trialInfo = Client.Game.MapInfo as TrialInfo;
        if (trialInfo is not { } trial) return;
        AudioController.Instance?.PlayBGM(trial.Data.BgMusic, true);
        txtLevelName.Value = trial.Data.MapName;
        // Until the fight exists the level's whole time stands in; the value is held at 1 or more.
        txtTimer.CountDown(() => Math.Max(1, GameModeTrial.Ins?.SecondsLeft ?? trial.Data.Time));
        buffList.Show(trial.Team);
        ShowWave();
        // The fight may have ended while another menu lay over it.
        this.Delay(Report, 0);
    }

    protected override void OnDisabled()
    {
        // Another page may have registered itself meanwhile, and its entry must stay.
        if (GameModeBase.gameUIInterface == this) GameModeBase.gameUIInterface = null;
    }

    private void ShowWave()
    {
        if (trialInfo is null) return;
        var wave = Math.Max(1, GameModeTrial.Ins?.CurrentWave ?? 0);
        // The current wave counts as cleared only after a win: in wave 4 three are cleared, and
        // four once it is won. With a MaxWave of 10 the bar then goes from 0.3 to 0.4.
        var cleared = GameModeTrial.Ins is { IsWon: true } ? wave : wave - 1;
        txtWave.Value = $"第{wave}波";
        SldProgross.SetTarget((float)cleared / Math.Max(1, trialInfo.MaxWave), SecondsOfProgress);
        dropItemPos.ShowCopies(boxTemplate, trialInfo.Rewards, (chest, box) => chest.SetData(box, cleared, GetReward));
    }

    public void GetReward(TrialBoxInfo box)
    {
        if (GameModeTrial.Ins is not { isFight: true }) return;
        trialInfo?.GetReward(box.Index, (success, lines) =>
        {
            if (success) GetItemDialog.Show("试炼奖励", lines);
        });
    }

    public void BtnFinishNow() => NoticeTip.Warn(new("确认退出试炼吗", () =>
    {
        if (GameModeTrial.Ins is { } fight) fight.Quit();
        else UI.Interface.BackToMainToGuide(null);
        // Does nothing unless quitting has settled the outcome. If an event has already led to
        // Report, IsReported stops this second call.
        Report();
    }));

    private void Report()
    {
        // IsWon is null while the fight is undecided, so calling this too early is harmless.
        if (trialInfo is not { } trial || GameModeTrial.Ins is not { IsWon: { } isWon, IsReported: false } fight) return;
        // Set before the request goes out, because the events, the delayed call and the quit
        // button can all arrive here while the answer is pending.
        fight.IsReported = true;
        Clock.TimeScale = 1;
        CloseBossHP();
        ShowWave();
        trial.EndGame(fight.CurrentWave, (success, lines) =>
        {
            // The answer comes later; if the player is on another map by then, neither the dialog
            // nor the loss of the result concerns that map.
            if (Client.Game.MapInfo != trial) return;
            if (success) TrialFinishDialog.Show(lines!, isWon);
            else trial.OnResultLost();
        });
    }

    public void ShowBossHP(EnemyDef bossInfo, CharacterHealth characterHealth) => txtLevelName.Value = bossInfo.HeroData?.Data.Name ?? "";
    public void CloseBossHP() => txtLevelName.Value = trialInfo?.Data.MapName ?? "";
    public void ShowPlayUi(bool show) => Host.Active = show;
    public void GetPackage() => PackageIcon.ins?.Collect();

    public void InitArtifactSkill(CharacterSkillSlot? skillInfo, ArtifactInfo? artifactInfo) => skiArtifact.ShowArtifact(skillInfo, artifactInfo);
}

/// <summary>A chest that fills with colour as the waves fall, while the ghost light around it fades.</summary>
public class LotusTimeBoxItem : Component
{
    public Image imgMain;
    public Text txtWave;
    public Particles GostParticle;
    public SceneObject FinishEffect, goOpened;

    /// <summary>Particles a second of the ghost light over an empty chest.</summary>
    public float gostRate = 12;

    [State] private TrialBoxInfo info;
    /// <summary>
    /// Null until SetData has run, and a tap does nothing before that.
    /// </summary>
    private Action<TrialBoxInfo>? GetReward;

    /// <summary>From 0 to 1.</summary>
    [State] public float Progroess { get; private set; }

    public void SetData(TrialBoxInfo box, int clearedWaves, Action<TrialBoxInfo> onTap)
    {
        info = box;
        GetReward = onTap;
        txtWave.Value = $"{box.WaveCount}波";
        // A chest of wave 5 with 2 waves cleared is filled to 0.4, and its light falls to 0.6 × 12
        // = 7.2 particles a second. Later waves keep it at 1.
        imgMain.FillAmount = Progroess = Math.Clamp((float)clearedWaves / box.WaveCount, 0, 1);
        GostParticle.rate = (1 - Progroess) * gostRate;
        // The effect marks a chest that is full and still unopened, so it ends once the chest is
        // opened.
        FinishEffect.Active = Progroess >= 1 && !box.Opened;
        goOpened.Active = box.Opened;
        imgMain.Host.Parent!.Active = !box.Opened;
    }

    public void Tap() => GetReward?.Invoke(info);
}
