/*
 * Fills the rule windows of two ladders, the arena and the glory ladder, from one shared base.
 * Each window's SetData takes its ladder's module from Client, then calls ShowRules for the table
 * of reward bands and ShowOwn for the player's place and what it earns. Both word a band's range
 * through Places, which needs the next higher band to know where the range begins. ArenaRewardItem
 * is the line that ShowRules repeats for the bands.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>A ladder's rules, and what its places earn.</summary>
public abstract class LadderRuleDialog : DialogUI
{
    public Text labTip, labRanking, txtRule;
    public RewardRow nowReward;
    public SceneObject goBestRanking, tipReward;
    public ArenaRewardItem line;

    protected void ShowRules(SystemFunc? func, List<RankingReward> bands)
    {
        txtRule.Value = func?.Rule ?? "";
        tipReward.ShowCopies(line, bands, (part, band) => part.SetItemData(band.Items, Places(band, RankingReward.Above(bands, band.Ranking))));
    }

    /// <param name="best">0 for a player who has no place yet.</param>
    /// <param name="now">Null where his place earns nothing.</param>
    protected void ShowOwn(SystemFunc? func, int place, int best, RankingReward? now, RankingReward? higher)
    {
        goBestRanking.Active = best > 0;
        labRanking.Value = $"{best}";
        labTip.Host.Active = nowReward.Host.Active = best > 0 && now is not null;
        // The label and the row are hidden by now, so their old contents can stay.
        if (now is null) return;
        labTip.Value = $"你的{func?.DisplayName}排名是{place}名，保持当前的排名（{Places(now, higher)}），可领奖励为：";
        nowReward.Show(now.Items);
    }

    /// <summary>
    /// A band's Ranking is its last place, so it begins one behind the last place of the higher
    /// band. With 3 above and 10 here, first is 4 and the text names 4 to 10. With no higher band
    /// and 1 here, first is 1, which isn't below 1, so a single place is named.
    /// </summary>
    private static string Places(RankingReward band, RankingReward? higher) =>
        (higher?.Ranking ?? 0) + 1 is var first && first < band.Ranking ? $"第{first}至第{band.Ranking}名" : $"第{band.Ranking}名";
}

public class ArenaRuleDialog : LadderRuleDialog
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ArenaRule, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Arena/ArenaRuleDialog"]);

    public static void Show() => UI.Dialog.ShowUI<ArenaRuleDialog>(ThisInfo);

    public override void SetData()
    {
        var arena = Client.Arena;
        ShowRules(arena.GetFunc(), arena.RewardList);
        ShowOwn(arena.GetFunc(), arena.Ranking, arena.HistroyRanking, arena.GetNowArenaReward(), arena.GetHigherArenaReward());
    }
}

public class GloryRuleDialog : LadderRuleDialog
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GloryRule, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Glory/GloryRuleDialog"]);

    public static void Show() => UI.Dialog.ShowUI<GloryRuleDialog>(ThisInfo);

    public override void SetData()
    {
        var glory = Client.Glory;
        ShowRules(glory.GetFunc(), glory.RewardList);
        ShowOwn(glory.GetFunc(), glory.Ranking, glory.Ranking, glory.GetNowGloryReward(), glory.GetHigherGloryReward());
    }
}

/// <summary>A line of rewards behind a few words on who gets them.</summary>
public class ArenaRewardItem : Component
{
    public Text txtPreLabel;
    public RewardRow items;

    public void SetItemData(List<ItemAmount> list, string prelabel)
    {
        txtPreLabel.Value = prelabel;
        items.Show(list);
    }
}
