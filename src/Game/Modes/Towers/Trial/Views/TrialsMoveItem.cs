/*
 * Turns a ring of items by giving each an offset from its own slot and gliding it there. All
 * enabled items share one static list, in which an item stands for its slot through its first
 * position and its own scale. The move methods change the offset or the drag, Aim sets the target
 * from them, and OnFrame moves the item until its depth is near enough.
 */
namespace GameUI;

using System.Numerics;
using Engine;

/// <summary>
/// One item of a carousel in depth. The places where the items stand at first are its slots; whoever turns it tells every item.
/// Only the item in front takes the pointer.
/// </summary>
public class TrialsMoveItem : Component
{
    private const float SmoothTime = 0.25f, NearEnough = 1, Orders = 99;

    private static List<TrialsMoveItem>? items;

    public int curIndex;

    /// <summary>The scale in its own slot, and what being in front adds.</summary>
    public float orignScale = 1, offsetScale;

    [Own] public Canvas? can;
    public Image? alphaMask, darkMask;

    /// <summary>
    /// mCurPos is set once on creation and marks the slot; it does not follow the item as it moves.
    /// </summary>
    [State] private Vector3 mCurPos, mTargetItemPos, moveSpeed;
    [State] private float mMoveDis, mTargetScale, scaleSpeed;
    [State] private int mOffsetIndex;
    [State] private bool hasProcess = true;

    [State] public bool IsMove { get; private set; }

    private static List<TrialsMoveItem> gMoveItems => items ??= [];

    protected override void OnCreated() => mCurPos = Host.LocalPosition;
    /// <summary>
    /// SlotAt uses curIndex as a position in this list, so the list's order must match it; enabling
    /// items 0, 1, 2 in turn does that.
    /// </summary>
    protected override void OnEnabled() => gMoveItems.Insert(Math.Min(curIndex, gMoveItems.Count), this);
    protected override void OnDisabled() => gMoveItems.Remove(this);

    /// <summary>
    /// The step and offsetAdd are summed: left with -1 moves two slots back. A call during a move
    /// is dropped.
    /// </summary>
    public void MoveItem(bool isRight, int offsetAdd)
    {
        if (IsMove) return;
        mOffsetIndex += offsetAdd + (isRight ? 1 : -1);
        Aim(0);
    }

    public void MoveItemImmediately(bool isRight, int offsetAdd)
    {
        // Cleared only at rest; otherwise the dropped call would still make the running move jump
        // to its end.
        if (!IsMove) hasProcess = false;
        MoveItem(isRight, offsetAdd);
    }

    /// <summary>A drag, in slots; it goes one slot at most.</summary>
    public void MoveItemDown(float moveDis) => Aim(Math.Clamp(mMoveDis + moveDis, -1, 1));

    public void MoveItemUp(bool isBack)
    {
        // A released drag of 0.3 becomes a whole slot forward, -0.3 one back, and 0 none.
        if (!isBack) mOffsetIndex += Math.Sign(mMoveDis);
        Aim(0);
    }

    private void Aim(float drag)
    {
        // A drag of -0.3 aims 30% of the way to the previous slot. At 0 both ends are the same
        // slot.
        var (from, to) = (SlotAt(mOffsetIndex), SlotAt(mOffsetIndex + Math.Sign(drag)));
        mTargetItemPos = Vector3.Lerp(from.mCurPos, to.mCurPos, MathF.Abs(drag));
        mTargetScale = float.Lerp(from.orignScale, to.orignScale, MathF.Abs(drag));
        mMoveDis = drag;
        IsMove = true;
    }

    /// <summary>
    /// The second remainder brings negative numbers back into range: -1 among 5 items gives 4.
    /// </summary>
    private TrialsMoveItem SlotAt(int offset) => gMoveItems[((curIndex + offset) % gMoveItems.Count + gMoveItems.Count) % gMoveItems.Count];

    protected override void OnFrame()
    {
        if (!IsMove) return;
        var (minPosZ, maxPosZ) = (gMoveItems.Min(item => item.mCurPos.Z), gMoveItems.Max(item => item.mCurPos.Z));
        var place = hasProcess ? Smoothing.Damp(Host.LocalPosition, mTargetItemPos, ref moveSpeed, SmoothTime, Clock.Delta) : mTargetItemPos;
        Host.LocalPosition = place;
        // 0 is the front, at the smallest Z, and 1 the back; slots of equal Z all count as front.
        var depth = maxPosZ > minPosZ ? (place.Z - minPosZ) / (maxPosZ - minPosZ) : 0;
        var scale = mTargetScale + (1 - depth) * offsetScale;
        Host.SetUniformLocalScale(hasProcess ? Smoothing.Damp(Host.LocalScale.X, scale, ref scaleSpeed, SmoothTime, Clock.Delta) : scale);
        alphaMask?.Color = alphaMask.Color.WithAlpha(1 - 0.2f * depth);
        darkMask?.Color = darkMask.Color.WithAlpha(0.3f * depth);
        can?.sortingOrder = (int)((1 - depth) * Orders);
        // Only the distance in Z ends the move. Until then the pointer setting keeps its last
        // value.
        if (MathF.Abs(place.Z - mTargetItemPos.Z) > NearEnough) return;
        can?.takesPointer = MathF.Abs(place.Z - minPosZ) <= NearEnough;
        hasProcess = true;
        IsMove = false;
    }
}
