namespace GameUI;

using Engine;

/// <summary>Two tables side by side: the present level and the next.</summary>
[UiElement]
public class BeforeAfter : Component
{
    public ValueTable before, after;
    public Text beforeTitle, afterTitle;
    public SceneObject arrow, afterSide;

    /// <summary>False at the last level: the present one has the whole width.</summary>
    public bool HasNext
    {
        get => afterSide.Active;
        set => afterSide.Active = arrow.Active = value;
    }

    /// <summary>What changes is green on the right.</summary>
    public void Show(IEnumerable<(string Name, string Before, string After)> rows, bool hasNext = true)
    {
        var all = rows.ToList();
        HasNext = hasNext;
        before.Show(all.Select(row => (row.Name, row.Before)));
        after.Show(all.Select(row => (row.Name, row.After == row.Before ? row.After : UIData.StrColorDarkGreen + row.After + UIData.StrColorEnd)));
    }

    public void ShowTitles(string now, string next)
    {
        beforeTitle.Value = now;
        afterTitle.Value = next;
    }
}
