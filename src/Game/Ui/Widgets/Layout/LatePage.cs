using Engine;

/// <summary>A page of a screen that is made when it is first shown, so that it doesn't hold up the screen's opening.</summary>
[UiElement]
public class LatePage : Component
{
    public SceneObject? page;

    protected override void OnEnabled()
    {
        if (page is null) return;
        Templates.CopyInto(page, Host);
        page = null;
    }
}
