/*
 * Shows one ranking page at a time. Show stores the wanted type in the static RankingType and
 * opens the dialog, and SetData turns that type into an existing tab. From then on the tabs write
 * RankingType through Choose, and RefreshData asks RankingPage for the page and hands its answer
 * to Fill. The rows read the same RankingType to find out whether their page has a title to take.
 */
namespace GameUI;

using Engine;
using GameClient;

public class RankListName : FunctionName
{
    public override SystemFunc? GetSystemFunc() => Client.Leaderboard.GetFunc();
    public override NotifyMark GetNotifyMark() => Client.Leaderboard.NotifyMark;
    public void Show() => RankingBoard.Show();
}

/// <summary>All boards, one at a time: the first three on their plinths, the player's own place, and everybody in a list.</summary>
public class RankingBoard : DialogUI
{
    public const string ITEM_NAME = "UI/Dialog/Misc/RankingBoard";
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Ranking, ITEM_NAME);

    /// <summary>The page asked for, then the page shown.</summary>
    public static UIRankingType RankingType;

    /// <summary>
    /// Needs at least one entry, because SetData falls back on the first.
    /// </summary>
    public RankingToggleType[] toggles;
    /// <summary>
    /// In order of place: index 0 gets the winner.
    /// </summary>
    public RankingPlinth[] plinths;
    public CommonRedPoint redPointArena, redPointLevel, redPointBattlePower, redPointCampaign;
    public LoopListContent scrollContent;
    public CommonPlayerIcon icon;
    public RankSeal ownSeal;
    public Text txtInfo, txtPrize;

    public static RankingBoard? instance => Newest.Of<RankingBoard>();

    public static void Show() => Show(UIRankingType.Arena);

    public static void Show(UIRankingType type)
    {
        // A refused call leaves RankingType as it was.
        if (!Client.Leaderboard.GetFunc().CheckUnlocked()) return;
        // Must be stored before the dialog opens, since SetData picks the tab by it.
        RankingType = type;
        UI.Dialog.ShowUI<RankingBoard>(ThisInfo);
    }

    public override void SetData()
    {
        redPointArena.SetData(Client.Arena.RankingNotify);
        redPointLevel.SetData(Client.Leaderboard.UserLevelNotify);
        redPointBattlePower.SetData(Client.Leaderboard.BattlePowerNotify);
        redPointCampaign.SetData(Client.Leaderboard.CampaignNotify);
        // A type without a tab ends up on the first one. RankingType is corrected before the
        // toggle goes on, so a Choose for this tab finds nothing changed and returns, and the page
        // is fetched just by the call below.
        var tab = Array.Find(toggles, tab => tab.Type == RankingType) ?? toggles[0];
        RankingType = tab.Type;
        tab.toggle.IsOn = true;
        RefreshData();
    }

    /// <summary>
    /// Taking a title and losing one both change the rows, so either event fetches the page again.
    /// </summary>
    protected override void OnEnabled() => this.ListenWhileShown(RefreshData, EventEnum.Player_TitleRob, EventEnum.Player_TitleRobed);

    public void RefreshData()
    {
        // Kept in a local so that the answer can be compared with the tab open by then.
        var type = RankingType;
        icon.SetData(Client.Me);
        ownSeal.Show(0);
        txtInfo.Value = "";
        scrollContent.ClearData();
        if (RankingPage.Of(type) is not { } page) return;
        page.Fetch(board =>
        {
            // Drops an answer that comes after the dialog is gone or another tab was chosen: an
            // arena answer must not fill the guild page.
            if (this.Exists() && RankingType == type) Fill(page, board);
        });
    }

    private void Fill(RankingPage page, RankingRows board)
    {
        // With only two entries the third plinth gets null and shows itself as vacant.
        foreach (var (place, plinth) in plinths.Index()) plinth.Show(board.Best.ElementAtOrDefault(place));
        scrollContent.item = page.Cell;
        scrollContent.setData(board.Rows);
        // A page without a function counts as open and takes the other branch.
        if (page.Func is { Unlocked: false } func)
        {
            // Without a value there is no second line, so the seal also tells which function is locked.
            bool hasValue = board.Value.Length > 0;
            string locked = func.DisplayName + "未开启";
            ownSeal.Show(0, hasValue ? "未开启" : locked);
            txtInfo.Value = hasValue ? locked : "";
        }
        else
        {
            // Artifact places are plain numbers, so second place reads "2" instead of showing a
            // seal.
            if (RankingType == UIRankingType.Artifact) ownSeal.Show(board.Place, $"{UIData.StrColorOrange}未上榜{UIData.StrColorEnd}", hasSeals: false);
            else ownSeal.Show(board.Place, "未上榜");
            txtInfo.Value = board.Value;
        }
        txtPrize.Host.Active = page.Title is not null;
        txtPrize.Value = page.Title is { } kind ? "榜首称号：" + ModLeaderboard.TitleOf(kind, 1)?.Name : "";
    }
}

/// <summary>The tab of a page.</summary>
public class RankingToggleType : Component
{
    public UIRankingType Type;
    [Own] public Toggle toggle;

    public void Choose(bool isOn)
    {
        // The tab being left reports false, and the tab already shown needs no second fetch.
        if (!isOn || RankingBoard.RankingType == Type) return;
        RankingBoard.RankingType = Type;
        RankingBoard.instance?.RefreshData();
    }
}

public class RankingPlinth : Component
{
    public Image imgFace;
    public Text txtName, txtCaption, txtValue;

    public void Show(Champion? champion)
    {
        imgFace.Host.Active = champion?.Face is not null;
        if (champion?.Face is { } face) imgFace.Show(face);
        // Cuts at the first full-width colon: "建设值：500" gives the caption "建设值" and the value
        // "500". Text without a colon is all caption, and a vacant plinth still gets one empty
        // part, so parts[0] exists.
        var parts = (champion?.Value ?? "").Split('：', 2);
        txtName.Value = champion?.Name ?? "虚位以待";
        txtCaption.Value = parts[0];
        txtValue.Value = parts.ElementAtOrDefault(1) ?? "";
    }
}

/// <summary>A row of the ranking board. The player's own offers the title of its place.</summary>
public class PlayerRankingItem : BaseRankingItem
{
    public Text txtRankingDesc;
    public SceneObject btnRobTitle;
    [State] protected IPlayerLeader data;

    /// <summary>
    /// RankingType is static and outlives the dialog, so without an open board it must not lend its
    /// title to a row.
    /// </summary>
    private static TitleRobType? Title => RankingBoard.instance is null ? null : RankingPage.Of(RankingBoard.RankingType)?.Title;

    public override void OnSetItemData(int index, object obj)
    {
        base.OnSetItemData(index, obj);
        data = (IPlayerLeader)obj;
        SetItemData(data.Player, data.RankingIndex);
        txtRankingDesc.Value = data.RankingText;
        btnRobTitle.Active = data.TitleRobNotify && Title is not null;
    }

    public void RobTitle()
    {
        if (Title is not { } title) return;
        // On success TitleRob also sends Player_TitleRob, which makes the open board fetch its
        // rows again.
        Client.Leaderboard.TitleRob(title, data.RankingIndex, Completion.OnSuccess(() => TextTip.Show("抢夺称号成功")));
    }
}
