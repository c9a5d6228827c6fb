using Engine;

/// <summary>Shows a hint exactly while nothing is typed.</summary>
[UiElement]
public class CommonInput : Component
{
    public Text labInput = null!;
    public SceneObject goInit = null!;

    protected override void OnFrame() => goInit.Active = labInput.Value.Length == 0;
}
