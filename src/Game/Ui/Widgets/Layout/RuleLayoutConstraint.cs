using System.Numerics;
using Engine;

/// <summary>Makes the panels of a rule higher when its text is long.</summary>
[UiElement]
public class RuleLayoutConstraint : Component
{
    public Text txtLength;
    public SceneObject Background, Content, View;
    public float bigerrFactor = 1.2f;

    /// <summary>Texts of more characters count as long.</summary>
    public int callBigSizeValue = 250;
    [State] private int length;
    [State] private bool sizeChanged;

    public void FizeSize()
    {
        length = txtLength.Value.Length;
        if (sizeChanged && length < callBigSizeValue) Scale(1 / bigerrFactor);
        else if (!sizeChanged && length > callBigSizeValue) Scale(bigerrFactor);
    }

    private void Scale(float factor)
    {
        foreach (var panel in (ReadOnlySpan<SceneObject>)[Background, Content, View]) panel.Rect!.SizeOffset *= new Vector2(1, factor);
        sizeChanged = !sizeChanged;
    }
}
