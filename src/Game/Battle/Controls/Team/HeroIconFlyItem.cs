namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>A hero's icon on its way: from the list to his place, from place to place, under the finger, or back to the list, where it fades.</summary>
public class HeroIconFlyItem : Component
{
    /// <summary>Pixels from its place at which that lights up, and at which it is there.</summary>
    private const float Near = 20, There = 2;

    /// <summary>Only the front places light up for who arrives.</summary>
    private const int LitPlaces = 3;

    private enum Way { ToPlace, Rests, Out, UnderFinger }

    [Own] public CommonHeroIconBase heroIcon;
    [Own] public CanvasGroup canThis;
    public float flyTime = 0.1f;

    [State] public FightHeroData data;

    /// <summary>The place from which the finger took it; -1 for the list.</summary>
    [State] public int liftedFrom = -1;
    [State] private FightPrepareBoard board;
    [State] private TeamMemberButton? place;
    [State] private Way iconState;
    [State] private Vector3 vSpeed;
    [State] private bool isShowLight;

    public static HeroIconFlyItem Create(FightHeroData data, FightPrepareBoard board)
    {
        var icon = Templates.CopyInto(UI.Ins.LoadMenuAsObject(nameof(ListItemName.FightFlyHeroIcon))!, board.moveParent).Get<HeroIconFlyItem>()!;
        icon.data = data;
        icon.board = board;
        board.Draw(icon.heroIcon, data.heroInfo);
        if (data.listGO.Exists()) icon.Host.Position = data.listGO.Middle();
        return icon;
    }

    public void SetIconParent(TeamMemberButton goal)
    {
        if (place == goal) return;
        place = goal;
        isShowLight = false;
        Begin(Way.ToPlace);
    }

    public void FollowMouse(int from)
    {
        place = null;
        liftedFrom = from;
        Begin(Way.UnderFinger);
    }

    public void FlyOut()
    {
        place = null;
        data.flyIcon = null;
        Begin(Way.Out);
    }

    /// <summary>Stands at its place at once.</summary>
    public void Arrive()
    {
        iconState = Way.Rests;
        Host.SetParent(place!.anchor, keepWorld: false);
        Host.Rect!.AnchoredPosition = Vector2.Zero;
        Host.LocalScale = Vector3.One;
    }

    private void Begin(Way way)
    {
        iconState = way;
        Host.SetParent(board.moveParent);
    }

    protected override void OnFrame()
    {
        switch (iconState)
        {
            case Way.ToPlace: FlyToPlace(); break;
            case Way.Out: FlyToList(); break;
            case Way.UnderFinger when Input.IsPointerHeld: Host.Position = Canvas.UiCamera!.ScreenToUi(Input.Pointer) with { Z = Host.Position.Z }; break;
            case Way.UnderFinger: board.Drop(null); break;
        }
    }

    private void FlyToPlace()
    {
        var goal = place!.anchor.Middle();
        Host.Position = Smoothing.Damp(Host.Position, goal, ref vSpeed, flyTime, Clock.RealDelta);
        float left = Vector3.Distance(Host.Position, goal) / Host.Scale.X;
        if (left < Near && !isShowLight && place.index < LitPlaces) place.ShowLight();
        isShowLight |= left < Near;
        if (left < There) Arrive();
    }

    private void FlyToList()
    {
        if (data.listGO.Exists()) Host.Position = Smoothing.Damp(Host.Position, data.listGO.Middle(), ref vSpeed, 2 * flyTime, Clock.RealDelta);
        canThis.alpha -= Clock.RealDelta * 1.1f / (2 * flyTime);
        if (canThis.alpha <= 0) Host.Destroy();
    }
}
