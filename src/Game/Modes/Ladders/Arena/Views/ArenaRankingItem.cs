/*
 * Draws one row of the arena's leaderboard and handles its tap, its worship button and its title
 * button. OnSetItemData fills the row and keeps its player in data, which the handlers read.
 * Worship redraws this row alone, while a robbed title reloads the whole ranking through the open
 * board.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.Focus;
using static UIData;

/// <summary>A place of the ladder: the best can be worshipped, and one's own may hold a title.</summary>
public class ArenaRankingItem : BaseRankingItem
{
    public SceneObject WorshipBtn, TitleRobBtn;
    public Text txtSecond;
    [State] private ArenaEnemy data;

    public override void OnSetItemData(int index, object row)
    {
        base.OnSetItemData(index, row);
        data = (ArenaEnemy)row;
        SetItemData(data, data.Ranking);
        txtSecond.Value = data.RankingText;
        TitleRobBtn.Active = data.HasNewTitle;
        // Worship is offered down to WorshipRank inclusive, and only where the player has no
        // OwnTitle. The next line greys the button without hiding it.
        WorshipBtn.Active = data.Ranking <= ModArena.WorshipRank && data.OwnTitle is null;
        UIGrey.SetGreyMaterailAll(WorshipBtn, data.IsMe || !data.CanBeWorship);
    }

    public override void OnPointerClick(PointerEvent e)
    {
        // Kept in a local because the row may be given another player before the answer comes; the
        // team must go to the one who was tapped.
        var player = data;
        Client.Arena.GetPlayerDetail(player, Completion.OnSuccess<TeamInfo>(team =>
        {
            player.Team = team;
            ChatPlayerInfoDialog.Show(player, null);
        }));
    }

    public void WorshipPlayer()
    {
        if (!Client.Arena.GetFunc().CheckUnlocked()) return;
        if (data.IsMe) TextTip.Show("不可膜拜自己");
        else if (!data.CanBeWorship) TextTip.Show(Client.Arena.Ranking < data.Ranking ? "不可膜拜排名低于自己的侠士" : "您已经膜拜过该侠士");
        else Client.Arena.WorshipPlayer(data, gold =>
        {
            if (this.Exists()) ShowWorshipped();
            NoticeTip.Show(new($"膜拜获得 {InDarkGreen(gold)} 金币", 1, "确定", null));
        });
    }

    private void ShowWorshipped()
    {
        // Runs the whole fill again with the same data, so that the button takes its look from the
        // current CanBeWorship.
        OnSetItemData(itemIndex, data);
        // A grey button can't keep the focus.
        if (this.Get<FocusItem>() is { } row) FocusManager.Ins.Focus(row);
    }

    public void TitleRob() => Client.Leaderboard.TitleRob(TitleRobType.Arena, data.Ranking, Completion.OnSuccess(() =>
    {
        TextTip.Show("抢夺称号成功");
        ArenaBoard.instance?.RefreshRanking(true);
    }));
}
