namespace GameUI;

using Engine;
using GameClient;

/// <summary>The draw by shares: its prize, how many are sold, and who won the last one.</summary>
public class LuckyOneBoard : DrawBoard
{
    public const string ITEM_NAME = "UI/Dialog/Activity/LuckyOneBoard";

    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_LuckyOne, ITEM_NAME);

    public static LuckyOneBoard? instance => Newest.Of<LuckyOneBoard>();

    public Text txtLeftTime, txtActivityTime, txtLastOne, txtScore, txtProgress, txtMyCount;
    public RewardRow Item;
    public Slider Progress;
    public MallNotice notice;

    private static LuckyOneActivity? Draw => Client.Mall.MallLuckyOne;

    public static void Show()
    {
        if (!Client.Mall.GetLuckyOneFunc().CheckUnlocked()) return;
        Client.Mall.QueryLuckyOne(success =>
        {
            if (success && Draw is { IsShow: true }) UI.Dialog.ShowUI<LuckyOneBoard>(ThisInfo);
            else TextTip.Show("一元夺宝还在筹备中~");
        });
    }

    /// <summary>Whether shares are on sale; if not, the player is told why.</summary>
    public static bool CheckOnSale(LuckyOneActivity draw)
    {
        if (!draw.CanBuy) TextTip.Show(draw.GetBuyState() == MallBuyState.SoldOut ? "宝物已被抢夺一空，下次活动早点来哦" : "活动时间内才可以购买哦");
        return draw.CanBuy;
    }

    protected override void OnEnabled() => Refresh();

    /// <summary>Fetches shares that were paid while the game was closed, and what the others have done meanwhile.</summary>
    public void Refresh()
    {
        UpdateInfo();
        Draw?.GetLuckyOneReward((_, gotReward) =>
        {
            if (gotReward) AudioController.Instance?.PlayUISfx(AudioName.Audio_Store_Buy);
        });
        Client.Mall.QueryLuckyOne(_ =>
        {
            if (!this.Exists() || Draw is not { } draw) return;
            UpdateInfo();
            draw.Read();
            notice.InitInfo(draw.ID);
        });
    }

    public void UpdateInfo()
    {
        if (!this.Exists() || Draw is not { } draw) return;
        Item.Show(draw.Items);
        Progress.Value = draw.TotalCount > 0 ? (float)draw.NowCount / draw.TotalCount : 1;
        txtProgress.Value = $"{draw.NowCount}/{draw.TotalCount}";
        txtLastOne.ShowFlag(draw.LastLuckyPerson.Length > 0 ? draw.LastLuckyPerson : null);
        txtScore.Value = $"{Client.Me.Score.Amount}";
        txtMyCount.Value = $"已购买{draw.MyCount}份，积分{draw.MyCount}";
        txtActivityTime.Value = $"活动时间：{draw.GetTimeDesc(ActivityTimeType.Normal)}";
        CountDownToEnd(txtLeftTime, draw, "永久活动");
    }

    /// <summary>Asks first: a draw that was sold out may have been followed by the next.</summary>
    public void BtnBuyOne()
    {
        if (Draw is not { } draw || !Client.Mall.GetLuckyOneFunc().CheckUnlocked()) return;
        draw.InitLuckyOneShop(success =>
        {
            UpdateInfo();
            if (success && CheckOnSale(draw)) MallOneRechargeDialog.Show();
        });
    }

    public void BtnClose() => UI.Dialog.CloseUI();
    public void BtnShowRule() => CommonRuleDialog.Show(Client.Mall.GetLuckyOneFunc()!);
    public void ShowRankBoard() => Draw?.GetLuckyOneRank((_, rows) => ShowRanking("一元夺宝排行榜", rows));
}
