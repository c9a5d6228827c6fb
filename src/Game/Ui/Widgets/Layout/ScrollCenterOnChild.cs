using System.Collections;
using System.Numerics;
using Engine;

/// <summary>Lets the child nearest to the middle of a scroll view glide there when a drag ends: pages and cards.</summary>
[UiElement]
public class ScrollCenterOnChild : Component, IDragBegin, IDragEnd
{
    private const float Furthest = 1000;

    public ScrollView rect;

    /// <summary>What moves; its children are the candidates.</summary>
    public SceneObject targetMove;

    /// <summary>Seconds of the glide.</summary>
    public float dragTime = 1;
    public Action? OnCenterChildEndAction;

    public void OnDragBegin(PointerEvent e) => this.StopRoutines();
    public void OnDragEnd(PointerEvent e) => Test();

    public void Test()
    {
        if (!IsEnabled) return;
        this.StopRoutines();
        ReCenterChild();
    }

    public void ReCenterChild()
    {
        var centre = rect.Host.Position;
        float best = Furthest;
        SceneObject? nearest = null;
        foreach (var child in targetMove.Children)
            if (Vector3.Distance(centre, child.Position) is var distance && distance < best)
            {
                best = distance;
                nearest = child;
            }
        if (nearest is null) return;
        // The scroll view's own glide would pull against this one.
        rect.Stop();
        this.StartRoutine(MoveToCenter(centre - nearest.Position));
    }

    private IEnumerator MoveToCenter(Vector3 way)
    {
        var from = targetMove.Position;
        for (float timer = 0; timer < dragTime;)
        {
            yield return null;
            timer += Clock.Delta;
            rect.Stop();
            targetMove.Position = Smoothing.Blend(from, from + way, timer / dragTime);
        }
        OnCenterChildEndAction?.Invoke();
    }
}
