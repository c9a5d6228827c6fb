/*
 * Draws a level as a row of the map's list and decides what a tap on it leads to. OnSetItemData
 * receives the row's level and Draw fills the widgets from it, handing the boss to an
 * EnemyItemIcon. EnterGameLevel checks the level, the boss fight, the main task and the entry
 * state in turn; it either explains the refusal or opens CampaignPreparation, and doesn't start
 * the level itself.
 */
namespace GameUI;

using System.Numerics;
using Engine;
using GameClient;

/// <summary>A level of the map: its boss, what it drops, and the way there, which leads through the team's set-up.</summary>
public class AdventureLevelItem : BaseLoopListItem<CampaignInfo>
{
    public Text txtLevelName, txtDescription;
    public SceneObject goHookButton, goSelected, goLocked, drops;
    public Image goEnterButton;
    public EnemyItemIcon boss;
    public ScrollView dropStrip;
    public DropItemIcon dropTemplate;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        // A row can be given another level later, so a strip scrolled for the last one has to go
        // back to its start.
        dropStrip.Position = Vector2.Zero;
    }

    protected override void Draw(CampaignInfo row)
    {
        var level = row.Data;
        Host.Name = $"{level.MapID}";
        txtLevelName.Value = $"<color=#359040>{level.PreMapName}</color>  {level.MapName}";
        txtDescription.Value = level.Description;
        boss.SetData(level.GetEnemyList(isBoss: true).FirstOrDefault(), row.ClearRank, row.Unlocked);
        goHookButton.Active = row.IsOnHook;
        goEnterButton.Host.Active = !row.IsOnHook;
        UIGrey.SetGreyMaterailAll(goEnterButton, !row.Unlocked);
        goLocked.Active = !row.Unlocked;
        // A level the board was sent to takes the mark alone; only without one does the idle level
        // get it.
        goSelected.Active = this.GetAbove<AdventureWorldBoard>()?.battleLevel is { } wanted ? wanted == row : row.IsOnHook;
        drops.ShowCopies(dropTemplate, level.GetDropItems(DisplayDropType.All), (icon, drop) => icon.SetItemIconData(drop));
    }

    /// <summary>
    /// The first check that matches ends the chain, so their order decides which message is seen. A
    /// team that is too weak is the one refusal the player can override; his consent leads to the
    /// same CampaignPreparation as CanEnter.
    /// </summary>
    public void EnterGameLevel()
    {
        if (info is not { } level) return;
        // A level whose boss was already beaten gets no task here, and null matches neither task
        // pattern, so the story can't block a replay.
        var task = level.IsKillBoss ? null : Client.MainTask.CurTaskInfo;
        var state = level.GetEnterState();
        if (!level.Unlocked) TextTip.Show("此关卡尚未解锁");
        else if (Client.Campaign.IsBusyWithBoss) TextTip.Show("等挑战大妖完成再前往此关卡吧");
        else if (task is { IsPlayerLevelTask: true, State: not TaskState.Rewarded })
            TextTip.Show($"完成主线到达 {UIData.StrColorGreen}{task.mTaskData.GoalParam}{UIData.StrColorEnd} 级并领取奖励再来挑战下一关吧");
        else if (task is { IsCampaignTask: true, IsCompleted: true }) TextTip.Show("去完成主线任务再来挑战下一关吧");
        else if (state == CampaignEnterState.CanEnter) CampaignPreparation.Open(level);
        else if (state != CampaignEnterState.RequireBattlePoint) CampaignEnterMsg.ShowEnterState(state, level);
        else NoticeTip.Show(new(
            $"下一关卡建议战斗力为 {UIData.StrColorDarkGreen}{level.Data.BattlePoint}{UIData.StrColorEnd} ， 是否决定前往？",
            () => CampaignPreparation.Open(level)));
    }

    public void Watch() => AdventurePlayBoard.Show();
}

/// <summary>The face of an enemy, over the stars won against him. While it is held, it tells who he is.</summary>
[UiElement]
public class EnemyItemIcon : Component, IPointerDown, IPointerUp
{
    public Image sprIcon;
    public Image[] sprStars;
    public SceneObject goShade;
    private EnemyDef? data;

    /// <summary>
    /// The enemy is kept for the tip that OnPointerDown opens, and null hides the whole icon. With
    /// 2 stars, places 0 and 1 are lit and those from 2 on stay dark.
    /// </summary>
    public void SetData(EnemyDef? enemy, int stars, bool isOpen)
    {
        data = enemy;
        Host.Active = enemy is not null;
        if (enemy?.GetIcon() is not { } icon) return;
        sprIcon.Show(icon.Content);
        goShade.Active = !isOpen;
        foreach (var (place, star) in sprStars.Index()) star.Host.Active = place < stars;
    }

    public void OnPointerDown(PointerEvent e)
    {
        if (data is not null) HeroInfoTipDialog.Show(data, Host);
    }

    public void OnPointerUp(PointerEvent e) => HeroInfoTipDialog.Close();
}
