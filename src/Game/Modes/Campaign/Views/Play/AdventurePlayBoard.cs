namespace GameUI;

using System.Globalization;
using Engine;
using Game;
using GameClient;
using NorPlugin.Focus;

/// <summary>The board over the idle fight: the level, the team, what has gathered meanwhile, and the way to the boss and beyond.</summary>
public partial class AdventurePlayBoard : DialogUI, IPointerClick
{
    public const string ITEM_NAME = "UI/Dialog/Adventure/AdventurePlayBoard";

    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Menu_AdventurePlay, [ITEM_NAME, UIItemName.DIALOG_MAIN_TOP, UIItemName.DIALOG_MAIN_BOTTOM], 0) { IsNotCloseClear = true };

    public static AdventurePlayBoard? instance => Newest.Of<AdventurePlayBoard>();

    public Text txtLevelName, txtLevelNumber, txtWinRate, txtAutoFightTimes, txtFightBossButton;
    public Image imgFightButton;
    public SceneObject effectFight, goAutoFight, goAutoFightLabel, btnTeam;
    public Slider mazeTimeSlider;
    public OnlineReward onlineReward;
    public OnlineAddtiveReward onlineAddtiveReward;
    public BuffList buffList;
    public AdventureHeroItem[] heroItems;
    public SmallHookTip smallHookTip;

    /// <summary>The life of the boss in an automatic run, which goes on under this board. It lies where the online gifts are otherwise.</summary>
    public HUDProgressTeam enemyHPProgress;
    private Enemy? shownBoss;

    private static ModCampaign Campaign => Client.Campaign;
    private static CampaignInfo campaignInfo => Campaign.GetNowHookCampaign()!;
    private static bool IsCoolingDown => Campaign.MazeCountTime > 0 && !campaignInfo.IsKillBoss;

    public bool IsFightBoss => Campaign.IsBossUnderWay;

    /// <summary>However often the player comes here, the way back holds the board once.</summary>
    public static void Show()
    {
        if (UI.Dialog.IsOnTop(ThisInfo.Type)) instance?.InitInfo();
        else if (UI.Dialog.DialogStack.Any(entry => entry.Menu == ThisInfo.Type)) UI.Dialog.UIBackTo(new UIStack(ThisInfo.Type));
        else UI.Dialog.ShowUI<AdventurePlayBoard>(ThisInfo);
    }

    protected override void OnEnabled() => this.ListenWhileShown(InitInfo,
        EventEnum.Game_Campaign_Start, EventEnum.Game_Campaign_Win, EventEnum.Game_Campaign_Fail, EventEnum.Game_Campaign_SaveTeam);

    public override void SetData()
    {
        InitInfo();
        if (Campaign.IsGetAllOnlineRewards) Campaign.RefreshOnlineReward();
    }

    /// <summary>The back key of a remote control leads home.</summary>
    public void OnPointerClick(PointerEvent e)
    {
        if (e.Hit == Host) UI.Dialog.CloseUI();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        UI.HUD.ShowUI();
        InitInfo();
    }

    public void InitInfo()
    {
        txtLevelName.Value = campaignInfo.Data.MapName;
        txtLevelNumber.Value = "关卡 " + campaignInfo.Data.PreMapName;
        var rate = campaignInfo.WinRate.ToString("0.00%", CultureInfo.InvariantCulture);
        txtWinRate.Value = $"胜率：{(campaignInfo.WinRate < 0.8f ? UIData.StrColorLightRed : UIData.StrColorGreen)}{rate}{UIData.StrColorEnd}";
        buffList.RefreshBuffList();
        foreach (var (slot, card) in heroItems.Index()) card.SetData(Campaign.Team.GetHero(slot), canAdd: slot < Client.Me.GetMyHeros().Count);
        UpdateFightBossInfo();
    }

    public void UpdateFightBossInfo()
    {
        var isAutomatic = Campaign.IsVipAutoFightBoss;
        txtFightBossButton.Value = ButtonCaption;
        txtFightBossButton.Host.Active = !isAutomatic;
        txtAutoFightTimes.Host.Active = goAutoFight.Active = goAutoFightLabel.Active = isAutomatic;
        txtAutoFightTimes.Value = $"{Campaign.VipAutoFightBosssLeftTimes:d2}/{Campaign.VipAutoFightBossTotalTimes:d2}";
        mazeTimeSlider.Host.Active = IsCoolingDown;
        UIGrey.SetGreyMaterail(imgFightButton, mazeTimeSlider.Host.Active);
        // While it is grey, a remote control begins beside it.
        if (mazeTimeSlider.Host.Active) btnTeam.Get<FocusItem>()?.HoldFirst();
        SetButtonEffect();
        UpdateMusic();
    }

    private static string ButtonCaption => campaignInfo.IsKillBoss ? NextLevelCaption : "挑战大妖";

    /// <summary>The story's reward comes before the next level.</summary>
    internal static string NextLevelCaption => Client.MainTask.CurTaskInfo is { IsCompleted: true } ? "领取奖励" : "进入下一关";

    /// <summary>The button glows when pressing it leads somewhere.</summary>
    public void SetButtonEffect() =>
        effectFight.Active = !Campaign.IsBusyWithBoss && (campaignInfo.IsKillBoss ? campaignInfo.NextCampaign is { CanEnter: true } : !IsCoolingDown);

    private void UpdateMusic()
    {
        if (!Host.ActiveInTree) return;
        if (Campaign.IsBusyWithBoss) AudioController.Instance?.PlayBGM(AudioName.Audio_Show_Boss, true);
        else AudioController.Instance?.PlayBGM(campaignInfo.Data.BgMusic, true);
    }

    protected override void OnFrame()
    {
        // A run may end, the wait be over and a step of the story done, without anybody being told.
        var isWaitOver = mazeTimeSlider.Host.Active && !IsCoolingDown;
        if (goAutoFight.Active != Campaign.IsVipAutoFightBoss || isWaitOver || txtFightBossButton.Value != ButtonCaption) UpdateFightBossInfo();
        if (mazeTimeSlider.Host.Active) mazeTimeSlider.Value = 1 - Campaign.MazeCountTime / campaignInfo.Data.FightBossCdTime;
        ShowBoss(GameModeCampaign.Ins?.LevelBoss);
    }

    private void ShowBoss(Enemy? boss)
    {
        if (ReferenceEquals(boss, shownBoss)) return;
        shownBoss = boss;
        onlineReward.Host.Active = boss is null;
        if (boss is null) enemyHPProgress.Host.Active = false;
        else enemyHPProgress.Show(boss.enemyDef, boss.characterHealth);
    }

    public void OnClickLevelChoose()
    {
        if (Campaign.IsBusyWithBoss) TextTip.Show("挑战大妖中不能选择关卡");
        else AdventureWorldBoard.Show(null, isAudio: false);
    }

    public void ChangeTeam() => CampaignPreparation.Open();
}

/// <summary>The campaign's tab of the bottom bar.</summary>
public class AdventureName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Campaign.GetFunc();
    public override NotifyMark? GetNotifyMark() => Client.Campaign.NotifyMark;

    public void Show()
    {
        if (Client.Game.Mode != GameMode.Campaign) GameUIInterface.EnterIdleLevel(AdventurePlayBoard.Show);
        else if (Client.Campaign.IsFightBoss) FightBossBoard.Show(Client.Campaign.GetNowHookCampaign());
        else AdventurePlayBoard.Show();
    }
}
