/*
 * Shows the reward tiers of the limited hero's ranking together with the player's own place, and
 * holds the rows and the poster for that event. The data comes from
 * Client.LimitHero.LimitHeroInfo, and nothing is requested here, so rank and score are as they
 * stood when last loaded. Without an event the dialog and the poster leave their parts untouched.
 */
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
    public LimitHeroScoreRankItem mine;

    public static void Show() => UI.Dialog.ShowUI<LimitRankRewardDialog>(ThisInfo, null);

    public override void SetData()
    {
        if (Client.LimitHero.LimitHeroInfo is not { } info) return;
        tiers.ShowCopies(tierRow, info.RankItems, (row, tier) => row.SetItemData(tier));
        mine.Host.Active = info.MyRank > 0;
        // The guard matters: a rank of 0 would count as one of the sealed places and ask for a
        // seal that belongs to no place.
        if (info.MyRank > 0) mine.SetItemData(info.MyRank, Client.Me.Nickname, $"积分：{info.MyScore}");
    }
}

/// <summary>The poster of the limited hero.</summary>
[UiElement]
public class LimitHeroPicture : Component
{
    public SceneObject goLoading;
    public RawImage rawImage;
    public Text txtShortDesc;

    protected override void OnEnabled()
    {
        if (Client.LimitHero.LimitHeroInfo is not { } info) return;
        txtShortDesc.Value = info.ShortDesc;
        rawImage.ShowWhenLoaded(() => info.Pic, goLoading);
    }
}

/// <summary>A place in the ranking; the first three have a seal.</summary>
[UiElement]
public class LimitHeroScoreRankItem : Component
{
    private const int SealedPlaces = 3;

    public Text txtRank, txtName, txtScore;
    public Image imgRankIcon;

    /// <summary>
    /// Expects a rank of at least 1. Rank 3 shows the seal Text_Rank_3 and no number; rank 4 shows
    /// "4" and no seal.
    /// </summary>
    public void SetItemData(int rank, string name, string score)
    {
        txtRank.Value = rank > SealedPlaces ? $"{rank}" : "";
        txtName.Value = name;
        txtScore.Value = score;
        imgRankIcon.Host.Active = rank <= SealedPlaces;
        if (rank <= SealedPlaces) imgRankIcon.Sprite = AtlasManager.GetSprite($"Text_Rank_{rank}");
    }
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
