namespace GameUI;

using Engine;

/// <summary>A place on a board: a seal for the first three, a number for the others.</summary>
public class RankSeal : Component
{
    public Image imgRankIcon;
    public Text labRanking;

    /// <param name="place">0 for who has none.</param>
    /// <param name="none">What stands there then.</param>
    /// <param name="hasSeals">Else the first three have numbers, too.</param>
    public void Show(int place, string none = "", bool hasSeals = true)
    {
        bool isSeal = imgRankIcon.Host.Active = hasSeals && place is >= 1 and <= 3;
        if (isSeal) imgRankIcon.Sprite = Sprites.Find("Text_Rank_" + place);
        labRanking.Value = isSeal ? "" : place < 1 ? none : $"{place}";
    }
}
