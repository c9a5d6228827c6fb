/*
 * Fills lists from requests and shows the logs of past ladder fights. The dialogs request their
 * log in SetData and pass Filling as the completion, which hands the rows to the list; each row is
 * then drawn by a LadderLogItem. ArenaLogItem adds a tap that fetches the full log, for gems if
 * need be, and opens the damage dialog.
 */
namespace GameUI;

using Engine;
using GameClient;

public static class ListFilling
{
    /// <summary>The completion of a request whose answer is the list's rows. Nothing happens when the list has gone by then.</summary>
    /// <param name="staysOnFailure">Then the list keeps its rows; else it is empty.</param>
    public static Action<bool, List<T>?> Filling<T>(this LoopListContent list, Action<List<T>>? then = null, bool staysOnFailure = false) where T : class
    {
        // The success flag is ignored; null rows are what counts as failure.
        return (_, rows) =>
        {
            // The && binds first: a vanished list ends it in any case, null rows only when the old
            // ones are to stay. Otherwise null becomes an empty list, which then also receives.
            if (!list.Exists() || rows is null && staysOnFailure) return;
            rows ??= [];
            list.setData([.. rows]);
            then?.Invoke(rows);
        };
    }
}

/// <summary>
/// Opens before its rows are there; they are requested on each SetData, and a failure leaves the
/// list empty.
/// </summary>
public class ArenaLogDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ArenaLog, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Arena/ArenaLogDialog"]);

    public LoopListContent scrollContent;

    public static void Show() => UI.Dialog.ShowUI<ArenaLogDialog>(ThisInfo);
    public override void SetData() => Client.Arena.GetBattleLog(scrollContent.Filling<ArenaBattleLog>());
}

public class GloryLogDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GloryLog, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Glory/GloryLogDialog"]);

    public LoopListContent scrollContent;

    public static void Show() => UI.Dialog.ShowUI<GloryLogDialog>(ThisInfo);
    public override void SetData() => Client.Glory.GetBattleLog(scrollContent.Filling<GloryBattleLog>());
}

/// <summary>A past fight: against whom, when, and what came of it.</summary>
public abstract class LadderLogItem : BaseLoopListItem
{
    public CommonPlayerIcon icon;
    public Image sprWinIcon, sprWinArrow;
    public Text labChangeRanking, labPastTime;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        var log = (LadderLog)data;
        icon.SetData(log.Enemy);
        sprWinIcon.Sprite = AtlasManager.GetSprite(log.Win ? "Icon_Arena_Win" : "Icon_Arena_Fail");
        UIGrey.SetGreyMaterail(sprWinIcon, !log.Win);
        sprWinArrow.Sprite = AtlasManager.GetSprite(log.Win ? "ico-arrow-win" : "ico-arrow-loss");
        // It points up; after a loss, the other way.
        sprWinArrow.Host.LocalScale = new(log.Win ? 1 : -1, 1, 1);
        // A fight that changed nothing shows neither arrow nor number.
        sprWinArrow.Host.Active = log.Change != 0;
        // The arrow gives the direction, so the number goes without its sign: -3 shows as 3.
        labChangeRanking.Value = log.Change == 0 ? "" : $"{Math.Abs(log.Change)}";
        labPastTime.Value = $"{CommonUtil.GetSingleTime(log.TimeBefore)}前";
    }
}

/// <summary>
/// Adds nothing to the common row, so it has no tap of its own.
/// </summary>
public class GloryLogItem : LadderLogItem;

/// <summary>A tap shows what each hero has dealt.</summary>
public class ArenaLogItem : LadderLogItem, IPointerClick
{
    public SceneObject goNoWatched;
    [State] private ArenaBattleLog data;

    public override void OnSetItemData(int index, object row)
    {
        base.OnSetItemData(index, row);
        data = (ArenaBattleLog)row;
        goNoWatched.Active = !data.IsWatched;
    }

    public void OnPointerClick(PointerEvent e)
    {
        // The tapped log is kept in a local, so that the question and the request still mean it if
        // the row is given another one meanwhile.
        var (arena, log) = (Client.Arena, data);
        var show = Completion.OnSuccess<ArenaFullBattleLog>(full =>
        {
            // Reads data again and not the tapped log, because the mark must fit whatever the row
            // shows now. The dialog opens even when the row is gone.
            if (this.Exists()) goNoWatched.Active = !data.IsWatched;
            DamageDialog.Show(full.myDmg, full.enemyDmg);
        });
        // A log that CanGet is fetched without payment; for others the player is asked, and the
        // gems are checked only after he agrees.
        if (log.CanGet) arena.GetFullBattleLog(log, show);
        else NoticeTip.Show(new($"花费 {UIData.InDarkGreen(arena.LogPay)} 元宝可以查看详细对战记录哦", 2, "查看", "取消", () =>
        {
            if (UI.Interface.CheckGems(arena.LogPay)) arena.PayFullBattleLog(log, show);
        }));
    }
}
