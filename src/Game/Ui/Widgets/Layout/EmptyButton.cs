using Engine;

/// <summary>Takes a click, so that nothing above its element gets it.</summary>
[UiElement]
public class EmptyButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) { }
}
