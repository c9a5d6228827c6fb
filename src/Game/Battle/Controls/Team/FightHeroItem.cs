namespace GameUI;

using Engine;
using GameClient;

/// <summary>A hero who is on offer.</summary>
public class FightHeroData(HeroInfo hero)
{
    public readonly HeroInfo heroInfo = hero;

    /// <summary>His place in the team, or -1.</summary>
    public int teamIndex = -1;
    public HeroIconFlyItem? flyIcon;

    /// <summary>The cell that shows him, while he is in sight in the list.</summary>
    public SceneObject? listGO;

    public bool isSelect => teamIndex >= 0;

    public bool Is(HeroInfo? other) => other?.Data.ID == heroInfo.Data.ID;
}

/// <summary>A hero of the list. A tap puts him in or takes him out, a long press lifts him.</summary>
public class FightHeroItem : BaseLoopListItem, IPointerClick, IPointerDown, IPointerUp
{
    private const float LongPress = 0.5f;

    public CommonHeroIconBase heroIcon;
    public SceneObject selected, goDied;

    [State] private FightHeroData? data;
    [State] private PointerEvent? press;
    [State] private float onPressTime;
    [State] private long endOfLongPress = -1;

    private static FightPrepareBoard Board => FightPrepareBoard.instance!;

    public override void OnSetItemData(int index, object data)
    {
        base.OnSetItemData(index, data);
        if (this.data?.listGO == Host) this.data.listGO = null;
        this.data = (FightHeroData)data;
        this.data.listGO = heroIcon.Host.Parent;
        Host.Name = $"{this.data.heroInfo.Data.ID}";
        Board.Draw(heroIcon, this.data.heroInfo);
        RefreshData();
    }

    public override void RefreshData()
    {
        selected.Active = data!.isSelect;
        goDied.Active = Board.IsFallen(data.heroInfo);
    }

    public void OnPointerDown(PointerEvent e)
    {
        press = data!.isSelect ? null : e;
        onPressTime = 0;
    }

    public void OnPointerUp(PointerEvent e)
    {
        if (onPressTime > LongPress) endOfLongPress = Clock.Frame;
        press = null;
        onPressTime = 0;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (endOfLongPress != Clock.Frame) Board.Toggle(data!);
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        if (press is not { IsDragging: false }) return;
        onPressTime += Clock.RealDelta;
        if (onPressTime <= LongPress) return;
        press = null;
        Board.Lift(data!);
    }
}
