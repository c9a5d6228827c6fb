using Engine;

/// <summary>A list entry with one line of text.</summary>
public class CommonSpline : BaseLoopListItem
{
    public Text labText;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        labText.Value = (string)data;
    }
}
