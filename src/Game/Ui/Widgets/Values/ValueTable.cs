namespace GameUI;

using Engine;

/// <summary>Names and values in striped rows. Its lines are written in the template, or made by <c>Show</c>.</summary>
[UiElement]
public class ValueTable : Component
{
    public ValueLine line;
    public bool isStriped = true;
    [Own] public Grid grid;

    protected override void OnEnabled() => Stripe();

    public void Show(IEnumerable<(string Name, string Value)> rows) => Show(rows.Select(row => (row.Name, row.Value, "")));

    /// <param name="rows">Extra stands in a third column: a bonus, or what the value becomes.</param>
    public void Show(IEnumerable<(string Name, string Value, string Extra)> rows)
    {
        var all = rows.ToList();
        bool hasExtra = all.Exists(row => row.Extra.Length > 0);
        Host.ShowCopies(line, all, (part, row) => part.Show(row.Name, row.Value, hasExtra ? row.Extra : null));
        Stripe();
    }

    /// <summary>For who hides or shows single lines.</summary>
    public void Stripe()
    {
        foreach (var (index, child) in Host.Children.Where(child => child.Active).Index())
            child.Get<ValueLine>()?.stripe.SetShown(isStriped && index / grid.columns % 2 == 0);
    }
}

[UiElement]
public class ValueLine : Component
{
    public Text caption, value, extra;
    public Image stripe;

    public void Show(string name, string amount, string? more = null)
    {
        caption.Value = name;
        value.Value = amount;
        extra.Host.Active = more is not null;
        extra.Value = more ?? "";
    }
}
