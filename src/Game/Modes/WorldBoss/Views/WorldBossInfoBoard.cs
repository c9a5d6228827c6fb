/*
 * Draws the current field and keeps it up to date in three ways. SetData fills the whole board and
 * runs again on Game_WorldBoss_Update, which a finished battle sends; the damage and ranking
 * events redraw only their own labels; OnFrame follows the revive wait. The leaders come later, by
 * a reply from the server. When the countdown ends, the board gives way to the closing notice.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>How the open field stands, between fights: the boss's life, the leaders, the player's own share, pills and chests.</summary>
public class WorldBossInfoBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/WorldBoss/WorldBossInfoBoard";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Menu_WorldBossInfo, [UIItemName.MENU_BACKGROUND_NOCLICK, ITEM_NAME], 0);

    public Text labTitle, labTime, labBossName, labRewardLv, labNextLv, labMyDamage, labMyRank, labMyTimes, labRelifeTime, labRelifeCost, labButtonText;
    public SceneObject goRelife;
    public Image bossIcon;
    public CommonPlayerIcon myIcon;
    public Slider bar;
    public LoopListContent rankList, buffList;

    [State] private WorldBossInfo? info;
    [State] private int shownWait;

    public static void Show() => UI.Dialog.ShowUI<WorldBossInfoBoard>(ThisInfo);

    protected override void OnEnabled()
    {
        this.ListenWhileShown(SetData, EventEnum.Game_WorldBoss_Update);
        this.ListenWhileShown(SetTopData, EventEnum.Game_WorldBoss_OnDamageChange);
        this.ListenWhileShown(SetRanking, EventEnum.Game_WorldBoss_OnRankingChange);
    }

    public override void SetData()
    {
        labTitle.Value = Client.WorldBoss.GetFunc()?.DisplayName ?? "";
        // Without a field only the title is set, and the rest stays as it was.
        if (WorldBossBoard.ShowWorldBossInfo is not { } field) return;
        info = field;
        // The wait is never below 0, so -1 matches no real value and makes the next frame draw the
        // revive part anew.
        shownWait = -1;
        myIcon.SetData(Client.Me);
        bossIcon.Show(field.Data.Boss.Data.Icon.Content);
        labBossName.Value = field.Data.Boss.Data.Name;
        labMyDamage.Value = $"{field.MyDamage}";
        labMyTimes.Value = $"{field.PlayedTimes}";
        labTime.CountDown(() => field.TimeBeforeClose, left => CommonUtil.GetSimpleFormatTime(left), OnSealed);
        SetRanking();
        SetTopData();
        buffList.setData([.. Client.WorldBoss.GetBuffList()]);
        // The reply may come after the board has been closed, so the list is touched only while
        // the board exists.
        field.UpdateLeader(success =>
        {
            if (success && this.Exists()) rankList.setData([.. field.Leader]);
        });
    }

    /// <summary>Nothing on this board can be done any more.</summary>
    private static void OnSealed()
    {
        // The step back comes first and the notice second, so that the notice isn't among what the
        // step back closes.
        UI.Dialog.UIBackTo(new UIStack(UIType.Menu_WorldBoss));
        WorldBossEndDialog.Show();
    }

    public override void ResumeUI()
    {
        base.ResumeUI();
        buffList.RefreshItemData();
    }

    private void SetTopData()
    {
        if (info is null) return;
        // The cast makes this a floating-point division. With 500 damage to go on a level of 2000
        // life, the bar stands at 0.25 and the label reads 25.00%.
        double left = (double)info.DamageToNextLevel / info.Data.Life;
        bar.Value = (float)left;
        labNextLv.Value = $"当前级别血量剩余：{left * 100:0.00}%";
        labRewardLv.Value = $"Lv {info.CurrentDamageLevel}";
    }

    private void SetRanking() => labMyRank.Value = info is { Ranking: > 0 } ? $"{info.Ranking}" : "暂无";

    /// <summary>
    /// Runs each frame but writes only when the whole second of the wait has changed. The cost and
    /// the button text are written along with it, so they too are renewed only then; a gem revive
    /// sets the wait to 0 and so triggers it.
    /// </summary>
    protected override void OnFrame()
    {
        if (info is null || info.TeamReviveCD == shownWait) return;
        shownWait = info.TeamReviveCD;
        goRelife.Active = shownWait > 0;
        labRelifeTime.Value = $"{shownWait}";
        labRelifeCost.Value = $"{info.GemReviveCost}";
        labButtonText.Value = shownWait > 0 ? "立即复活" : "开始挑战";
    }

    public void ChangeTeam() => FightPrepareBoard.Show(FightPrepareClass.WorldBoss);
    public void PickHeroes() => WorldBossTeamBoard.Show();
    public void ShowNowReward() => WorldBossRewardTipDialog.Show();
}

public class WorldBossStartButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) => WorldBossPreparation.StartOrRevive();
}

public class WorldBossRankItem : BaseRankingItem
{
    public Text lblDamage;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        var leader = (BossLeaderPlayer)data;
        // The place shown is the one in the leader's own record, not the row's index.
        SetItemData(leader, leader.Ranking);
        lblDamage.Value = $"{leader.TotalDamage}";
    }
}
