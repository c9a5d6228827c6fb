/*
 * Fills its sample parts in SetData and offers methods that open dialogs, tips and stories with
 * made-up or local data. Several of them pass callbacks that write the outcome into txtAnswer
 * through Answer, so that one can see what came back. Rewards and Ranks supply sample rows, also
 * to GalleryStage.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>
/// For developers: every part and widget of the interface with its states, on pages. "run --screen Gallery" opens it. The pages are
/// templates below "UI/Gallery/"; this only opens what a page can't hold.
/// </summary>
public class Gallery : DialogUI
{
    public const string ITEM_NAME = "UI/Gallery/Gallery";
    public static readonly BaseUIInfo ThisInfo = BaseUIInfo.Menu(UIType.Menu_Gallery, ITEM_NAME);

    public LoopListContent longList;
    public CommonPlayerIcon[] players;
    public SceneObject valuePlace;
    public Text txtAnswer;
    public BuffList buffs;
    public UpGradeSkillItem[] skills;

    public override void SetData()
    {
        foreach (var player in players) player.SetData(Client.Me);
        buffs.RefreshBuffList();
        // The skills come from the hero that CharacterBoard holds, which GalleryHeroes.Show sets.
        // With no hero, or fewer skills than slots, the remaining slots stay untouched.
        for (int i = 0; i < skills.Length; i++)
            if (CharacterBoard.ShowHeroInfo?.Skills.ElementAtOrDefault(i) is { } skill) skills[i].SetData(skill);
        // Repeats the items over 1000 rows: with 3 items, rows 0, 3 and 6 show the first one with
        // the amounts 1, 4 and 7. At least one item must exist, because a remainder by 0 throws.
        longList.setData([.. Enumerable.Range(0, 1000).Select(i => new ItemAmount(Client.Item.Items.ElementAt(i % Client.Item.Items.Count), i + 1))]);
    }

    /// <summary>
    /// Rewards(3) gives 102, 8001 and 18009 with the amounts 1, 401 and 801; a count above 8 still
    /// gives eight rows.
    /// </summary>
    internal static List<RewardItemInfo> Rewards(int count) =>
        [.. ((int[])[102, 8001, 18009, 30403, 30701, 60606, 30401, 101]).Take(count).Select((id, i) => new RewardItemInfo(id, i * 400 + 1))];

    internal static List<IPlayerLeader> Ranks() => [.. Enumerable.Range(1, 30).Select(i => new Rank(i))];

    private void Answer(string text) => txtAnswer.Value = text;

    public void ShowSkills() => CharacterBoard.Show(null, 1, false);
    public void ShowFiveRewards() => GetItemDialog.Show("获得奖励", Rewards(5).FindAll(line => line.Data is not RewardHero));
    /// <summary>
    /// Six rows, taken twice, make twelve.
    /// </summary>
    public void ShowManyRewards() => GetItemDialog.Show("扫荡奖励", [.. Rewards(8).Skip(2), .. Rewards(8).Skip(2)], () => Answer("奖励已收下"));
    public void ShowPreview() => GetItemPreviewDialog.Show("奖励预览", [.. Rewards(4)], UI.Dialog.CloseUI, okText: "挑战");
    public void ShowQuestion() => NoticeTip.Show(new($"是否支付 {UIData.StrColorDarkGreen}50{UIData.StrColorEnd} 元宝刷新对手？", () => Answer("确定"), () => Answer("取消")));
    public void ShowToast() => TextTip.Show("背包空间不足");
    public void ShowGain() => TeamPowerChangeTip.Show(1234);
    public void ShowLoss() => TeamPowerChangeTip.Show(-56);
    public void ShowRule() => CommonRuleDialog.Show("练武台规则", string.Join('\n', Enumerable.Repeat("每日可挑战五次，胜者与败者互换名次。名次越前，结算时所得越多。", 12)));
    public void AskText() => TextInputDialog.Show("", Answer, "修改公告");
    public void AskAmount() => CommonAmountInputDialog.Show(1, 99, amount => Answer(amount.ToString()), 50);
    public void ChooseItem() => CommonChooseDialog.Show([.. Rewards(8).Skip(3)], item => Answer(item.Name), "选择强化符", "选择一件物品使用", false);
    public void PickItem() => CustomAmountSelectItemDialog.Show([.. Rewards(8)], item => Answer(item.Name));
    public void ExplainItem() => ItemInfoTipDialog.Show(Client.Item.Item(18001));

    /// <summary>
    /// One spoken line: next decides what follows it, while skipping closes UI.Help whichever side
    /// speaks.
    /// </summary>
    private static HelpParams Line(bool isLeft, Action next) => new()
    {
        HeroID = isLeft ? 8002 : 8003,
        isLeft = isLeft,
        Content = "前路漫漫，风雨难料。你我既已同行，便一起走到尽头吧。",
        Next = next,
        SkipDialog = UI.Help.CloseUI,
    };

    /// <summary>
    /// The first line's Next shows the second one, and that one's Next closes UI.Help.
    /// </summary>
    public void ShowStory() => MainStoryDialog.Show(Line(true, () => MainStoryDialog.Show(Line(false, UI.Help.CloseUI), false)), true);

    public void ShowGuide()
    {
        var step = Line(true, UI.Help.CloseUI);
        step.isAutoLocation = true;
        step.FingerSize = 180;
        step.traTarget = txtAnswer.Host;
        step.ShowAnchor = new(0.5f);
        StoryGuideDialog.Show(step);
    }

    public void ShowRanking() => CommonRankingDialog.Show("伤害排行", Ranks(), ListItemName.CommonRankingItem);
    public void ShowStage() => UI.Dialog.ShowUI<GalleryStage>(GalleryStage.ThisInfo);

    public void ShowCard()
    {
        // Built by hand; the team takes up to three of the local player's own heroes, fewer if he
        // has fewer.
        var player = new TeamCampaignLeaderInfo
        {
            PlayerID = "9527", Nickname = "云中客", Team = new TeamInfo(), AvatarID = 500004, FrameID = 319003, Level = new PlayerLevel(36),
        };
        player.Team.Heros.AddRange(Client.Me.GetMyHeros().Take(3));
        DamageRankingPlayerInfoDialog.Show(player);
    }

    public void ShowWaiting()
    {
        WaitingTip.Show("连接中...");
        this.Delay(WaitingTip.Close, 2);
    }

    public void ShowValues()
    {
        string[] lines = ["生命 +120", "攻击 +35", "护甲 +8"];
        // Each call loads new items under valuePlace; i goes along as the line's index, and a line
        // whose template gives null is skipped.
        for (int i = 0; i < lines.Length; i++)
            if (UI.Ins.LoadMenuAsGameObject(valuePlace, "ValueUpTipItem") is { } line) line.Get<ValueUpTipItem>()!.SetItemData(lines[i], i);
    }

    /// <summary>
    /// Every place shows the local player. The score falls by whole division: place 1 gives 1000000
    /// and place 3 gives 333333, before shortening. The place must not be 0.
    /// </summary>
    private sealed class Rank(int place) : IPlayerLeader
    {
        public PlayerInfo Player => Client.Me;
        public int RankingIndex => place;
        public string RankingText => $"伤害 {CommonUtil.GetAbbreviatedNumber(1_000_000L / place)}";
        public NotifyMark? TitleRobNotify => null;
    }
}
