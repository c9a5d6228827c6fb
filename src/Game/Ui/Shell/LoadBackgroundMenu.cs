/*
 * Shows the camera, the background and the effect together on creation or InitMenu and hides them
 * together on Reset, while IsInit records which of the two came last.
 */
namespace GameUI;

using Engine;

/// <summary>The scenery behind the login screens.</summary>
public class LoadBackgroundMenu : Component
{
    public SceneObject? GoCamera, GoBgRoot, GoEffect;

    public static LoadBackgroundMenu? Ins => Newest.Of<LoadBackgroundMenu>();

    [State] public bool IsInit { get; private set; }

    protected override void OnCreated() => InitMenu();

    public void InitMenu() => Switch(true);
    public void Reset() => Switch(false);

    private void Switch(bool on)
    {
        IsInit = on;
        foreach (var part in new[] { GoCamera, GoBgRoot, GoEffect })
            part.SetShown(on);
    }
}
