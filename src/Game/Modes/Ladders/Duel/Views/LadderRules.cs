namespace GameUI;

using Engine;
using GameClient;

/// <summary>A ladder's rules, and what its places earn.</summary>
public abstract class LadderRuleDialog : DialogUI
{
    public Text labTip, txtRule;
    public RewardRow nowReward;
    public SceneObject tipReward;
    public RankingRewardLine line;

    /// <param name="place">0 for none.</param>
    protected void ShowRules(SystemFunc? func, List<RankingReward> tiers, int place)
    {
        txtRule.Value = func?.Rule ?? "";
        int own = place < 1 ? -1 : tiers.FindIndex(tier => tier.Ranking >= place);
        labTip.Host.Active = nowReward.Host.Active = own >= 0;
        if (own >= 0)
        {
            labTip.Value = $"你的{func?.DisplayName}排名是{place}名，保持当前的排名（{Band(tiers, own)}），可领奖励为：";
            nowReward.Show(tiers[own].Items);
        }
        tipReward.ShowCopies(line, tiers.Index(), (part, tier) => part.SetItemData(tier.Item.Items, Band(tiers, tier.Index)));
    }

    private static string Band(List<RankingReward> tiers, int index)
    {
        int first = index == 0 ? 1 : tiers[index - 1].Ranking + 1, last = tiers[index].Ranking;
        return first == last ? $"第{last}名" : $"第{first}至第{last}名";
    }
}

public class ArenaRuleDialog : LadderRuleDialog
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_ArenaRule, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Arena/ArenaRuleDialog"]);

    public static void Show() => UI.Dialog.ShowUI<ArenaRuleDialog>(ThisInfo);
    public override void SetData() => ShowRules(Client.Arena.GetFunc(), Client.Arena.RewardList, Client.Arena.Ranking);
}

public class GloryRuleDialog : LadderRuleDialog
{
    public static readonly BaseUIInfo ThisInfo = new(UIType.Dialog_GloryRule, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/Glory/GloryRuleDialog"]);

    public static void Show() => UI.Dialog.ShowUI<GloryRuleDialog>(ThisInfo);
    public override void SetData() => ShowRules(Client.Glory.GetFunc(), Client.Glory.RewardList, Client.Glory.Ranking);
}

public class RankingRewardLine : Component
{
    public Text txtPreLabel;
    public RewardRow items;

    public void SetItemData(List<ItemAmount> list, string prelabel)
    {
        txtPreLabel.Value = prelabel;
        items.Show(list);
    }
}
