/*
 * Shows one advert at a time and moves on by a delayed call that Turn renews. SetInfo takes the
 * packages, starts loading their pictures and goes back to the first. Pressing stops the turning;
 * a swipe starts it again through Turn, while a tap opens the package without doing so.
 */
namespace GameUI;

using Engine;
using GameClient;

/// <summary>The adverts of packages, which take turns. A swipe turns them by hand, a tap opens the one that is seen and stays at it.</summary>
[UiElement]
public class MallPic : Component, IPointerDown, IPointerUp
{
    private const float TurnTime = 3, SwipeLength = 30;

    public RawImage rawPic;
    public TweenAlpha fade;
    public Text txtAdvert, txtDesc;
    public SceneObject goLoading, goBottom;
    public Image goPoint;

    [State] private List<MallPackageItemInfo> PicMall = [];

    [State] public int ShowIndex { get; private set; }

    /// <summary>
    /// The list must hold at least one package, since Turn takes a remainder by its count.
    /// </summary>
    public void SetInfo(List<MallPackageItemInfo> packages)
    {
        PicMall = packages;
        // Each finished picture calls Draw, which only shows the current package, so pictures may
        // arrive in any order.
        foreach (var package in packages) package.AdvPic.LoadAsync(Draw);
        Turn(-ShowIndex);
    }

    public void OnPointerDown(PointerEvent e) => this.CancelDelay(nameof(ShowPics));

    public void OnPointerUp(PointerEvent e)
    {
        float way = e.Position.X - e.PressPosition.X;
        // Less than 30 sideways counts as a tap. A swipe to the right gives a positive way and so
        // turns back by one.
        if (MathF.Abs(way) < SwipeLength) MallPackageInfoDialog.Show(PicMall[ShowIndex]);
        else Turn(-MathF.Sign(way));
    }

    private void ShowPics() => Turn(1);

    private void Turn(int steps)
    {
        // Adding the count keeps the index from going negative: from 0 back by one among 4 gives
        // 3.
        ShowIndex = (ShowIndex + steps + PicMall.Count) % PicMall.Count;
        Draw();
        if (steps != 0) OpenClose.Restart(fade);
        // Cancelled first, so that a turn by hand does not leave an older delayed turn pending.
        this.CancelDelay(nameof(ShowPics));
        if (PicMall.Count > 1) this.Delay(ShowPics, TurnTime);
    }

    private void Draw()
    {
        // A picture may finish loading after this component is gone.
        if (!this.Exists() || PicMall.ElementAtOrDefault(ShowIndex) is not { } package) return;
        txtAdvert.Value = package.Name;
        txtDesc.Value = package.Desc;
        rawPic.Show(package.AdvPic.Pic);
        goLoading.Active = package.AdvPic.Pic is null;
        rawPic.SetShown(!goLoading.Active);
        goBottom.ShowCopies(goPoint, PicMall, (dot, other) => dot.Sprite = AtlasManager.GetSprite(other == package ? "Frame_BG_Point" : "Frame_BG_Point1"));
    }
}
