/*
 * Holds three dialogs about ladder players: a player's team, the champion, and the player's own
 * new best place. Each has a static Show that opens it and a SetData that fills it. The team
 * dialog is handed its player, while the other two read Client.Arena, so that data must be there
 * before they open.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A player of the ladder with his defence.</summary>
public class TeamInfoDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_TeamInfo, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Misc/TeamInfoDialog"]);

    public TeamLine team;
    public Text labRanking, labWinTimes, labGuildText;
    private ArenaEnemy? info;

    /// <summary>
    /// The player is put into the dialog through the callback, since SetData takes no arguments and
    /// reads the field.
    /// </summary>
    public static void Show(ArenaEnemy info) => UI.Dialog.ShowWith<TeamInfoDialog>(ThisInfo, dialog => dialog.info = info);

    public override void SetData()
    {
        team.Show(info, info?.Team);
        labRanking.Value = $"{info?.Ranking}";
        labWinTimes.Value = $"{info?.WinCount}";
        labGuildText.Value = info?.Guild?.Name ?? "无";
    }
}

/// <summary>Who holds the first place.</summary>
public class ArenaChampionDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ArenaChampign, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Chat/ArenaChampionDialog"]);

    public TeamLine team;
    public SceneObject btnWorship;
    public Text labID, labGuildName, labHoldChampionTimes;

    /// <summary>
    /// The champion is requested first, and the dialog opens only when the answer has brought one;
    /// a ladder without a first place opens nothing.
    /// </summary>
    public static void Show() => Client.Arena.GetTopOnePlayerInfo(Completion.OnSuccess(() =>
    {
        if (Client.Arena.TopOnePlayer is not null) UI.Dialog.ShowUI<ArenaChampionDialog>(ThisInfo);
    }));

    public override void SetData()
    {
        if (Client.Arena.TopOnePlayer is not { } champion) return;
        team.Show(champion, champion.Team);
        labID.Value = champion.PlayerID;
        labHoldChampionTimes.Value = $"{champion.HoldChampionTimes}";
        // The + binds tighter than ??, so a guild's name stands alone, and only without one does
        // the text join \"未加入\" and the guild feature's name.
        labGuildName.Value = champion.Guild?.Name ?? "未加入" + Client.Guild.GetFunc()?.DisplayName;
        // Grey is only the look; OnButtonWorship checks the same flag before it sends anything.
        UIGrey.SetGreyMaterailAll(btnWorship, !champion.CanBeWorship);
    }

    public void OnButtonWorship()
    {
        if (Client.Arena.TopOnePlayer is not { CanBeWorship: true } champion) return;
        Client.Arena.WorshipPlayer(champion, gold =>
        {
            TextTip.Show($"获得{gold}金币");
            // The dialog may be closed before the answer comes. The tip and the ranking's refresh
            // do not depend on it, so only the redraw is guarded.
            if (this.Exists()) SetData();
            // He stands on the ladder, too.
            ArenaBoard.instance?.RefreshRanking(true);
        });
    }
}

/// <summary>After a win that has brought a better place than ever.</summary>
public class ArenaBestRankingDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_ArenaBestRanking, [UIItemName.DIALOG_BACKGROUND_NOCLICK, "UI/Dialog/Arena/ArenaBestRankingDialog"]);

    public Text labHistoryRanking, labNowRanking, labReward;

    public static void Show() => UI.Dialog.ShowUI<ArenaBestRankingDialog>(ThisInfo);

    public override void SetData()
    {
        // A former best below 1 means that there was none.
        var (before, now) = (Client.Arena.ArenaInfo.OldHistroyRanking, Client.Arena.HistroyRanking);
        labHistoryRanking.Value = before < 1 ? "无" : $"{before}";
        // A better place is a smaller number, so the gain is before minus now: from 50 to 42 shows
        // a rise of 8. Without a former best only the new place is shown.
        labNowRanking.Value = before < 1 ? $"{now}" : $"{now}（上升{UIData.InDarkGreen(before - now)}名）";
        labReward.Value = $"{Client.Arena.ArenaInfo.GemGet}";
    }
}
