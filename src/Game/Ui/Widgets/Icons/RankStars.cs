namespace GameUI;

using Engine;
using GameClient;

/// <summary>A row with the stars of a hero's rank. Stars are made when they are first needed and kept.</summary>
public class RankStars : Component
{
    [State] private Dictionary<string, List<SceneObject>>? made;

    /// <param name="size">0 for the size that stars have by themselves.</param>
    public void Show(int rank, float size = 0)
    {
        Hide();
        made ??= [];
        var name = ModHero.GetRankStarItemName(rank);
        var row = made.Opt(name);
        for (int i = 0; i < ModHero.GetRankStarCount(rank); i++)
        {
            if (i == row.Count)
            {
                if (UI.Ins.LoadMenuAsObject(name) is not { } template) return;
                row.Add(Templates.CopyInto(template, Host));
                if (size > 0) row[i].Rect!.Size = new(size);
            }
            row[i].Active = true;
        }
    }

    public void Hide()
    {
        foreach (var star in made?.Values.SelectMany(stars => stars) ?? []) star.Active = false;
    }
}
