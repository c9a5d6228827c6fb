using Engine;

/// <summary>Shows a hint exactly while nothing is typed.</summary>
[UiElement]
public class CommonInput : Component
{
    public Text labInput;
    public SceneObject goInit;

    protected override void OnFrame() => goInit.Active = labInput.Value.Length == 0;
}
