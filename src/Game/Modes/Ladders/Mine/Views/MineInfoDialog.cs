/*
 * Shows one spot and starts what the player may do with it: attack, occupy, abandon or change the
 * defence. Show puts the spot into ModMine.CurrentMine, and from then on the dialog works on that
 * shared value. SetData fills the page and OnFrame renews the tip and the greyed buttons once a
 * second. Attack and occupy pass MayGoFor, then Prepare notes the operation on the spot and opens
 * the fight preparation.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>One spot: what it yields, who holds it, and what can be done about that.</summary>
public class MineInfoDialog : DialogUI
{
    private const string AbandonQuestion = "将丢弃现有的资源位并领取收益，是否继续？";

    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_MineInfo, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Mine/MineInfoDialog"]);

    public Image imgIcon;
    public Text txtLevel, txtServer, txtGuildName, txtRemainTimes, txtRobTip, txtOtherTip;
    public TeamLine goPlayerInfo;
    public SceneObject goOwnerFacts, goRob, btnAttack, btnOccupy, btnAbandon, btnChangeTeam;
    public RewardRow OutPutItemAmounts, RobItemAmounts;
    [State] private long shownSecond;

    private static ModMine Mine => Client.Mine;

    /// <summary>An owner's team is asked for first. When he has left meanwhile, the page is brought up to date instead.</summary>
    public static void Show(MineInfo info)
    {
        // A free spot has no team to ask for and opens at once.
        if (info.IsOccupied) info.GetTeam(Open);
        else Open(true);

        void Open(bool isKnown)
        {
            if (isKnown)
            {
                // Set before the dialog opens, because SetData reads it. When the team can't be
                // had, the earlier CurrentMine stays.
                Mine.CurrentMine = info;
                UI.Dialog.ShowUI<MineInfoDialog>(ThisInfo);
            }
            else MineBoard.instance?.pages.Reload();
        }
    }

    public override void SetData()
    {
        if (Mine.CurrentMine is not { } info) return;
        imgIcon.Show(info.Data.Icon);
        txtLevel.Value = info.Data.Name;
        // Output is stored by the minute and shown by the hour: 2 a minute appears as 120.
        OutPutItemAmounts.Show(info.Data.OutPutItems.Select(output => new ItemAmount(output.Data, output.Amount * 60)));
        // A free spot can only be occupied, another player's can be attacked or occupied, and the
        // own one only abandoned or given another team.
        btnAttack.Active = info is { IsOccupied: true, IsMyMine: false };
        btnOccupy.Active = !info.IsMyMine;
        btnAbandon.Active = btnChangeTeam.Active = info.IsMyMine;
        // SetRobTip reads btnAttack.Active, so the buttons have to be set before these calls.
        SetPlayers(info);
        SetRobTip(info);
        UpdateTipText(info);
    }

    private void SetPlayers(MineInfo info)
    {
        goPlayerInfo.Host.Active = goOwnerFacts.Active = info.IsOccupied;
        if (info.CurrentOwner is not { } owner) return;
        // For the own spot the loaded defence goes before the team that came with the owner,
        // provided it has a leader.
        goPlayerInfo.Show(owner, info.IsMyMine && Mine.Team is { Leader: not null } own ? own : owner.Team);
        txtServer.Value = owner.ServerName;
        txtGuildName.Value = owner.Guild?.Name ?? "未加入" + Client.Guild.GetFunc()?.DisplayName;
    }

    private void SetRobTip(MineInfo info)
    {
        goRob.Active = btnAttack.Active;
        txtRobTip.Value = info.RobCount > 0 ? $"已被抢夺{info.RobCount}次，预计可夺资源：" : "预计可夺资源：";
        RobItemAmounts.Show(info.ExpectRobProfit);
        txtOtherTip.Host.Active = !info.IsOccupied;
        txtOtherTip.Value = $"此处无人驻守，可直接占领{CommonUtil.GetSingleTime(info.Data.OwnTime)}";
    }

    protected override void OnFrame()
    {
        if (Mine.CurrentMine is { } info && shownSecond != Client.System.NowTimeStamp) UpdateTipText(info);
    }

    private void UpdateTipText(MineInfo info)
    {
        shownSecond = Client.System.NowTimeStamp;
        // A shielded or locked spot greys both buttons, whatever number of tries is left. MayGoFor
        // tests the same conditions again on a tap and gives the reason.
        bool isClosed = info.InSafeTime || info.IsLocked;
        UIGrey.SetGreyMaterailAll(btnAttack, isClosed || Mine.RemainAttackTimes < 1);
        UIGrey.SetGreyMaterailAll(btnOccupy, isClosed || Mine.RemainOccupyTimes < 1);
        // The first fitting case wins: a running shield hides the lock, and the lock hides the
        // count of tries.
        txtRemainTimes.Value = info.InSafeTime ? $"剩余保护时间：{CommonUtil.GetFullFormatTime(info.RemainSafeTime)}"
            : info.IsLocked ? $"该{info.Data.Name}正在被抢夺，请稍后再来"
            : info.IsMyMine ? $"占领新的资源位之前需要丢弃这个{info.Data.Name}"
            : $"剩余抢夺：{Mine.RemainAttackTimes}次，剩余占领：{Mine.RemainOccupyTimes}次";
    }

    private static bool LevelCheck(MineInfo info)
    {
        int band = Mine.MineMapDatas[info.ID].Page0, level = Client.Me.Level;
        // Both limits belong to the band: with limits of 30 and 39, levels 30 and 39 may enter and
        // 40 may not. The tip names the band that fits the player's level.
        if (level >= Mine.GetRequireLevelMin(band) && level <= Mine.GetRequireLevelMax(band)) return true;
        TextTip.Show($"当前等级无法进入该区域，请选择第{CommonUtil.GetChineseNum(Mine.GetRequireMinePage(level))}幻境或者黑市");
        return false;
    }

    /// <summary>Tells the player why not.</summary>
    private static bool MayGoFor(int timesLeft, string usedUp)
    {
        // LevelCheck shows its own tip. The later checks run from the spot's state to the
        // player's, so only the first obstacle is told.
        if (Mine.CurrentMine is not { } info || !LevelCheck(info)) return false;
        if (info.IsLocked) TextTip.Show("资源位正在被攻打");
        else if (info.InSafeTime) TextTip.Show("资源位处于保护时间");
        else if (info.IsOccupied && Client.Campaign.IsBusyWithBoss) TextTip.Show("等挑战大妖结束再来挑战吧！");
        else if (timesLeft < 1) NoticeTip.Show(new(usedUp, () => DiamondDialog.Show(true, 0)));
        else return true;
        return false;
    }

    private static void Prepare(MineOperationType operation)
    {
        // The operation is stored on the spot before the preparation board opens, so that it is
        // there for the fight.
        Mine.CurrentMine?.OperationType = operation;
        FightPrepareBoard.Show(FightPrepareClass.Mine);
    }

    public void BtnAttack()
    {
        if (MayGoFor(Mine.RemainAttackTimes, "今日攻打次数已用完，是否查看VIP？")) Prepare(MineOperationType.Attack);
    }

    public void BtnOccupy()
    {
        if (!MayGoFor(Mine.RemainOccupyTimes, "今日占领次数已用完，是否查看VIP？")) return;
        // A player holds one spot at a time. Without one he goes straight to the preparation; a
        // running one is abandoned after a warning; one that has run out is collected, which frees
        // it. In the last two cases the preparation waits for the server's success.
        if (Mine.MyMine is not { } own) Prepare(MineOperationType.Occupy);
        else if (!own.IsOutDate)
            NoticeTip.Warn(new(AbandonQuestion, () => own.Abandon(Completion.OnSuccess(() => Prepare(MineOperationType.Occupy)))));
        else Mine.GetOccupyReward(Completion.OnSuccess<List<RewardItemInfo>>(lines =>
        {
            Prepare(MineOperationType.Occupy);
            if (lines.Count > 0) GetItemDialog.Show("成功收取", lines);
        }));
    }

    /// <summary>
    /// The spot is given up only after the warning is accepted. On success the page below is loaded
    /// again, as it still shows the player as owner.
    /// </summary>
    public void BtnAbandon() => NoticeTip.Warn(new(AbandonQuestion, () => Mine.CurrentMine?.Abandon(Completion.OnSuccess(() =>
    {
        CloseIfOnTop();
        MineBoard.instance?.pages.Reload();
    }))));

    public void BtnChagneTeam() => FightPrepareBoard.Show(FightPrepareClass.MineDefence);
}
