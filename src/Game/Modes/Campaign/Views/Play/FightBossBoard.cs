/*
 * Takes the player through a boss fight, from the call to the way back. Show requests the fight
 * unless one is under way and opens the board; the FightBoss event then sets up camera, team and
 * music. OnFrame polls the game mode, announcing the boss during Search and offering the way out
 * during Fight. A win, a defeat or a fight that is no longer under way ends in Leave, which
 * returns to AdventurePlayBoard. While enabled, the board is registered as
 * GameModeBase.gameUIInterface.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using Game;
using GameClient;

/// <summary>The board of the fight against a level's boss. Opening it calls the boss; it leaves when that fight is over, however it ends.</summary>
public class FightBossBoard : DialogUI, ICampaignUI
{
    /// <summary>Near enough for head and shoulders.</summary>
    private static readonly Vector3 PortraitFrom = new(0, 3.75f, 15);

    public const string ITEM_NAME = "UI/Dialog/Adventure/FightBossBoard";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_FightBoss, [ITEM_NAME, UIItemName.DIALOG_MAIN_BOTTOM], 0) { IsNotCloseClear = true };

    public static FightBossBoard? instance => Newest.Of<FightBossBoard>();

    public Text txtLevel, txtMapName;
    public SceneObject challengeTip, goButton;

    /// <summary>Who comes, and how he shows himself.</summary>
    public PortraitStateShow comingBoss;
    public UIEffectShowBoss showBoss;
    public FightTeam goHeros;
    public HUDProgressTeam enemyHPProgress;
    public BuffList buffList;
    public BulletScreenPlay bulletScreen;
    public SkillButton skiArtifact;

    public static void Show(CampaignInfo? info)
    {
        if (info is null) Log.Error("CampaignInfo is null.");
        // If the board is already in front, neither a second fight nor a second board is wanted.
        if (info is null || UI.Dialog.CurrentMenu == ThisInfo.Type) return;
        // A fight already under way, such as one of an automatic run, is joined and not requested
        // again.
        if (!Client.Campaign.IsBossUnderWay) info.FightBoss(OfferEnergy);
        UI.Dialog.ShowUI<FightBossBoard>(ThisInfo);
    }

    /// <summary>The server has told who lacks energy that he does; here he can buy some.</summary>
    private static void OfferEnergy(bool success)
    {
        // Other failures pass without a word here. With a NowValue of 1 and a cost of 2, the board
        // leaves first, so that the purchase dialog opens over the board it returns to.
        if (success || Client.Me.AdventureValue.NowValue >= Client.Me.AdventureValue.CostAmout) return;
        instance?.Leave();
        BuyAdvValueDialog.Show();
    }

    protected override void OnEnabled()
    {
        GameModeBase.gameUIInterface = this;
        this.ListenWhileShown(UpdateFightUI, EventEnum.Game_Campaign_FightBoss);
        this.ListenWhileShown(Leave, EventEnum.Game_Campaign_Win, EventEnum.Game_Campaign_Fail);
    }

    protected override void OnDisabled()
    {
        // Another board may have registered itself meanwhile, and its entry must survive this
        // one's closing.
        if (GameModeBase.gameUIInterface == this) GameModeBase.gameUIInterface = null;
        GameModeCampaign.Ins?.ResumeCameraAngle();
    }

    public override void SetData()
    {
        buffList.RefreshBuffList();
        // When a running fight is joined, its event may have passed before the board listened, so
        // the set-up is done here.
        if (Client.Campaign.IsFightBoss) UpdateFightUI();
    }

    private void UpdateFightUI()
    {
        // Without a campaign mode there is no camera or team to set up.
        if (GameModeCampaign.Ins is not { } fight) return;
        goHeros.Host.Active = true;
        fight.SetCameraAngle();
        fight.ShowOnBoard();
        bulletScreen.OnFightBoss(false);
        AudioController.Instance?.PlayBGM(AudioName.Audio_Show_Boss, true);
    }

    protected override void OnFrame()
    {
        var state = GameModeCampaign.Ins?.State;
        bool isComing = Client.Campaign.IsFightBoss && state == CampaignGameState.Search;
        // Acts only when the value changes, so the boss is announced once per arrival and not on
        // every frame.
        if (isComing != challengeTip.Active)
        {
            challengeTip.Active = isComing;
            if (isComing) Announce();
        }
        goButton.Active = Client.Campaign.IsFightBoss && state == CampaignGameState.Fight;
        // The server has refused the fight, or its result.
        if (!Client.Campaign.IsBossUnderWay) Leave();
    }

    private void Announce()
    {
        if (Client.Campaign.GetNowHookCampaign()?.Data.GetBossInfo() is not { } boss) return;
        // Comes before the next step, which takes the animator from the portrait shown here.
        comingBoss.ShowSingleHero(boss.Data, PortraitFrom, 0);
        showBoss.animator = comingBoss.Animator;
        showBoss.ShowBossTip();
    }

    private void Leave()
    {
        // The end of a fight can be noticed both by an event and by OnFrame; once the board is
        // gone from the front, a further call does nothing. The last entry of the stack is never
        // closed, so there is always a menu left.
        if (UI.Dialog.CurrentMenu != ThisInfo.Type || UI.Dialog.DialogStack.Count < 2) return;
        while (UI.Dialog.CurrentMenu == ThisInfo.Type && UI.Dialog.DialogStack.Count > 1) UI.Dialog.CloseUI();
        AdventurePlayBoard.Show();
    }

    public void BtnQuit()
    {
        // Quitting is possible only during Fight, not while the boss is still on his way.
        if (GameModeCampaign.Ins is not { State: CampaignGameState.Fight } fight) return;
        fight.PauseGame();
        // Both answers resume the paused game. On consent the joined actions run in order, so Fail
        // meets a game that is running again.
        NoticeTip.Warn(new("是否退出挑战大妖？", fight.ResumeGame + (Action)fight.Fail, fight.ResumeGame));
    }

    public void ShowBossHP(EnemyDef bossInfo, CharacterHealth characterHealth)
    {
        enemyHPProgress.Show(bossInfo, characterHealth);
        txtLevel.Value = $"{bossInfo.Level}";
        // Without an idle level the name is emptied, so that no earlier one remains.
        txtMapName.Value = Client.Campaign.GetNowHookCampaign()?.Data.MapName ?? "";
    }

    public void InitArtifactSkill(CharacterSkillSlot? skillInfo, ArtifactInfo? artifactInfo) => skiArtifact.ShowArtifact(skillInfo, artifactInfo);
}
