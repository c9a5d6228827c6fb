using System.Numerics;
using Engine;

/// <summary>A picture that can go back to a size of its own.</summary>
public class RowImage : RawImage
{
    public Vector2 OriginSize = new(100);

    public void SetOriginSize()
    {
        var rect = Host.Rect!;
        rect.AnchorMax = rect.AnchorMin;
        rect.SizeOffset = OriginSize;
    }
}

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

/// <summary>Carried by templates; does nothing.</summary>
public class HighLightWhenPointerStay : Component;
