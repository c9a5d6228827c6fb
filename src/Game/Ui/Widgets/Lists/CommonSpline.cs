using Engine;

/// <summary>A list entry with one line of text.</summary>
public class CommonSpline : BaseLoopListItem<string>
{
    public Text labText;

    protected override void Draw(string caption) => labText.Value = caption;
}
