namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>A pedestal in the scenery on which a hero is presented. It stays hidden until somebody stands there.</summary>
public class BK_ChooseHeroShow : Component
{
    private const float HeroScale = 1.5f;

    public static BK_ChooseHeroShow? instance => Newest.Of<BK_ChooseHeroShow>();

    /// <summary>The pedestal.</summary>
    public SceneObject altarHeroPos;
    public SceneObject? bk;

    protected override void OnCreated() => Show(false);

    /// <param name="onDone">For scripts that pass one; nothing here takes time, so nobody calls it.</param>
    public void ShowHero(SceneObject go, Action? onDone)
    {
        go.SetParent(altarHeroPos, keepWorld: false);
        go.LocalPosition = Vector3.Zero;
        go.LocalRotation = Quaternion.Identity;
        go.LocalScale = new(HeroScale);
        Show(true);
    }

    public void CloseShow()
    {
        foreach (var hero in altarHeroPos.Children.ToArray()) hero.Destroy();
        Show(false);
    }

    private void Show(bool isShown)
    {
        bk.SetShown(isShown);
        Host.Active = isShown;
    }
}
