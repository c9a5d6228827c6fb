namespace GameUI;

using Engine;
using GameClient;

/// <summary>What the first places of the limited hero's ranking are sent when it ends.</summary>
public class LimitRankRewardDialog : DialogUI
{
    public static readonly BaseUIInfo ThisInfo =
        new(UIType.Dialog_LimitRankRewardDialog, [UIItemName.DIALOG_BACKGROUND, "UI/Dialog/LimitHero/LimitRankRewardDialog"]);

    public SceneObject tiers;
    public LimitHeroRankRewardItem tierRow;

    public static void Show() => UI.Dialog.ShowUI<LimitRankRewardDialog>(ThisInfo, null);

    public override void SetData() => tiers.ShowCopies(tierRow, Client.LimitHero.LimitHeroInfo?.RankItems ?? [], (row, tier) => row.SetItemData(tier));
}

[UiElement]
public class LimitHeroRankRewardItem : Component
{
    public Text txtRank;
    public RewardRow rewards;

    public void SetItemData(LimitHeroRankRewardInfo tier)
    {
        txtRank.Value = tier.Ranking;
        rewards.Show(tier.RewardList);
    }
}
