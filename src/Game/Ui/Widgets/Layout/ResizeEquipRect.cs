/*
 * Folds a panel through mIsOpen: a changed value is stored first, because ResizeList reads it to
 * choose the direction of the tweens, and then the two icons swap. Pivots are set before the
 * tweens start.
 */
using System.Numerics;
using Engine;

/// <summary>A pivot to give an element.</summary>
[Record]
public class PivotData
{
    public SceneObject rectTrans;
    public Vector2 pivot;

    public void SetData() => rectTrans.Rect!.Pivot = pivot;
}

/// <summary>A panel that unfolds and folds up again.</summary>
[UiElement]
public class ResizeEquipRect : Component
{
    public List<PivotData> pivotDatas = [];
    public TweenHeight[] tweenHeights = [];
    public TweenPosition[] tweenPoses = [];

    /// <summary>An arrow that turns over.</summary>
    public SceneObject? Across;
    public SceneObject OpenIcon, CloseIcon;

    [State] private bool isOpen;

    public bool mIsOpen
    {
        get => isOpen;
        set
        {
            if (isOpen == value) return;
            isOpen = value;
            ResizeList();
            OpenIcon.Active = isOpen;
            CloseIcon.Active = !isOpen;
        }
    }

    public void ResizeList()
    {
        foreach (var data in pivotDatas) data.SetData();
        foreach (var tween in tweenHeights) tween.Play(isOpen);
        foreach (var tween in tweenPoses) tween.Play(isOpen);
        // Adds half a turn whatever isOpen says, so the arrow stays right only with one call per
        // change: 0 to 180, then 360, which looks like 0.
        if (Across.Exists()) Across.SetLocalEulerAngleZ(Across.LocalAngles.Z + 180);
    }
}
