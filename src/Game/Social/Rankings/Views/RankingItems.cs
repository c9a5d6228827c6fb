/*
 * Rows for ranking lists, built on a base that shows a player with his place and opens his details
 * on a click. A subclass unpacks its data in OnSetItemData and passes player and place to
 * SetItemData, which also keeps the player for the click.
 */
namespace GameUI;

using Engine;
using GameClient;
using NorPlugin.UI;

/// <summary>A player's place on a board.</summary>
public abstract class BaseRankingItem : BaseLoopListItem, IPointerClick
{
    public CommonPlayerIcon playerIcon;
    public RankSeal seal;
    [State] protected PlayerInfo? info;

    public virtual void SetItemData(PlayerInfo? info, int ranking)
    {
        // Without a player the row keeps what it showed before, and a click still opens that
        // earlier player.
        if (info is null) return;
        this.info = info;
        playerIcon.SetData(info);
        seal.Show(ranking);
    }

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (info is not null) ChatPlayerInfoDialog.Show(info, null);
    }
}

/// <summary>A row of the common ranking dialog.</summary>
public class CommonRankingItem : BaseRankingItem
{
    public Text txtRankingText;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        var row = (IPlayerLeader)data;
        SetItemData(row.Player, row.RankingIndex);
        txtRankingText.Value = row.RankingText;
    }
}

/// <summary>A row of a ranking across servers.</summary>
public class CommonAcrossRankingItem : CommonRankingItem
{
    public override void OnPointerClick(PointerEvent e)
    {
        if (info is not null) CommonAcrossPlayerInfoDialog.Show(info);
    }
}
