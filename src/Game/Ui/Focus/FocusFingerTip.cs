namespace GameUI;

using System.Numerics;
using Engine;
using NorPlugin.Focus;

/// <summary>The mark on the focused element.</summary>
public class FocusFingerTip : FocusUI
{
    private const float Speed = 15;

    /// <summary>What is higher than this fills the screen, more or less, and is only pointed at.</summary>
    private const float HighestFramed = 820;

    /// <summary>How far the frame is drawn round its element.</summary>
    private const float Overhang = 12;

    /// <summary>What the hand takes to the right of its place and below it.</summary>
    private static readonly Vector2 handRoom = new(52, 64);

    public const string ITEM_NAME = "UI/Focus/FocusFingerTip";
    public static readonly BaseUIInfo ThisInfo = new(UIType.Focus_FingerTip, [ITEM_NAME]);

    public SceneObject traContent, frame, hand;
    private FocusItem? _item;

    public static void Show(FocusItem item) => UI.Focus.ShowUI<FocusFingerTip>(ThisInfo, mark => mark.SetData(item));

    public void SetData(FocusItem item)
    {
        Host.Active = true;
        _item = item;
    }

    protected override void OnFrame()
    {
        if (!_item.Exists())
        {
            UI.Focus.CloseUI();
            return;
        }
        // Its screen may come back in a moment, as when a fight is refused.
        traContent.Active = _item.Host.ActiveInTree;
        if (!traContent.Active) return;
        // The first time it jumps there, later it glides.
        var target = _item.GetFocusPos(ignorePos: false);
        float share = _item.UseLerpEffect ? MathF.Min(1, Speed * Clock.RealDelta) : 1;
        _item.UseLerpEffect = true;
        traContent.Position = Vector3.Lerp(traContent.Position, target, share) with { Z = 0 };
        var size = Vector2.Min(SizeOf(_item), RoomAround(target));
        traContent.Rect!.Size = Vector2.Lerp(traContent.Rect.Size, size, share);
        frame.Active = size != Vector2.Zero;
        float below = float.Lerp(frame.Rect!.SizeOffset.Y, NameBelow(_item.MarkedPart), share);
        frame.Rect.SizeOffset = new(0, below);
        frame.Rect.AnchoredPosition = new(0, -below / 2);
        PlaceHand();
    }

    /// <summary>At the frame's corner, or as near to it as the screen's edge allows.</summary>
    private void PlaceHand()
    {
        var (mark, screen) = (traContent.Rect!, Host.Rect!);
        var corner = Host.PointToLocal(traContent.PointToWorld(new(mark.Max.X, mark.Min.Y - frame.Rect!.SizeOffset.Y, 0)));
        hand.Position = Host.PointToWorld(new(MathF.Min(corner.X, screen.Max.X - handRoom.X), MathF.Max(corner.Y, screen.Min.Y + handRoom.Y), 0));
    }

    /// <summary>The mark stays on the screen also round what reaches over its edge.</summary>
    private Vector2 RoomAround(Vector3 target)
    {
        var (middle, screen) = (Host.PointToLocal(target).AsVector2(), Host.Rect!);
        return Vector2.Max(Vector2.Zero, 2 * (Vector2.Min(middle - screen.Min, screen.Max - middle) - new Vector2(Overhang)));
    }

    /// <summary>How far its name hangs below an element, so that the frame goes round the name, too, and not across it.</summary>
    private float NameBelow(SceneObject part)
    {
        if (part.Rect is null) return 0;
        float bottom = BottomOf(part), lowest = bottom;
        foreach (var child in part.Children)
            if (child.Active && child.Get<Text>() is { Value.Length: > 0 }) lowest = MathF.Min(lowest, BottomOf(child));
        return MathF.Max(0, bottom - MathF.Max(lowest, Host.Rect!.Min.Y + Overhang));
    }

    private float BottomOf(SceneObject element) => Host.PointToLocal(element.PointToWorld(new(0, element.Rect!.Min.Y, 0))).Y;

    /// <summary>As it is seen, in the mark's own pixels; zero for what gets no frame.</summary>
    private Vector2 SizeOf(FocusItem item)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        if (!item.GetMarkedCorners(corners)) return Vector2.Zero;
        foreach (ref var corner in corners) corner = Host.PointToLocal(corner);
        // Round all four corners, since the element may be turned.
        var size = Vector3.Max(Vector3.Abs(corners[2] - corners[0]), Vector3.Abs(corners[3] - corners[1])).AsVector2();
        return size.Y > HighestFramed ? Vector2.Zero : size;
    }
}
