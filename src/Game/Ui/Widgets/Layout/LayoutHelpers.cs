using System.Collections;
using System.Numerics;
using Engine;

/// <summary>Keeps the left edge of a centred element in place while its width changes.</summary>
[UiElement]
public class UISetLeftPosition : Component
{
    /// <summary>Nothing happens without it.</summary>
    public SceneObject? posParent;
    public SceneObject? target;
    public float posX;

    protected override void OnFrame()
    {
        if (!posParent.Exists() || !target.Exists() || target.Rect is not { } rect) return;
        float x = rect.Width * 0.5f + posX;
        if (target.LocalPosition.X != x) target.SetLocalPositionX(x);
    }
}

/// <summary>Makes the panels of a rule higher when its text is long.</summary>
[UiElement]
public class RuleLayoutConstraint : Component
{
    public Text txtLength = null!;
    public SceneObject Background = null!, Content = null!, View = null!;
    public float bigerrFactor = 1.2f;

    /// <summary>Texts of more characters count as long.</summary>
    public int callBigSizeValue = 250;
    [State] private int length;
    [State] private bool sizeChanged;

    public void FizeSize()
    {
        length = txtLength.Value.Length;
        if (sizeChanged && length < callBigSizeValue) Scale(1 / bigerrFactor);
        else if (!sizeChanged && length > callBigSizeValue) Scale(bigerrFactor);
    }

    private void Scale(float factor)
    {
        foreach (var panel in (ReadOnlySpan<SceneObject>)[Background, Content, View]) panel.Rect!.SizeOffset *= new Vector2(1, factor);
        sizeChanged = !sizeChanged;
    }
}

/// <summary>A row of locks, as many as are needed.</summary>
[UiElement]
public class LockLayout : Component
{
    /// <summary>The first one is copied when there are too few.</summary>
    public SceneObject[] lockImgs = [];

    public void SetLayout(int count)
    {
        if (lockImgs.Length < count) GenerateLockImg(count - lockImgs.Length);
        for (int i = 0; i < lockImgs.Length; i++) lockImgs[^(i + 1)].Active = i < count;
    }

    public void GenerateLockImg(int addCount)
    {
        if (lockImgs.Length == 0) return;
        lockImgs = [.. lockImgs, .. Enumerable.Range(0, addCount).Select(_ => Templates.CopyInto(lockImgs[0], Host))];
    }
}

/// <summary>Hides its element a while after it has appeared.</summary>
public class CommonDisableSelf : Component
{
    public float delyTime = 1;

    protected override void OnEnabled() => this.Delay(DisableSelf, delyTime);
    public void DisableSelf() => Host.Active = false;

    // Hidden with its parent, it doesn't come back with it.
    protected override void OnDisabled() => Host.Active = false;
}

/// <summary>Shows some elements a while after its own has appeared.</summary>
public class EnableObjectDelay : Component
{
    public float time;
    public List<SceneObject> objects = [];

    protected override void OnEnabled() => this.StartRoutine(Show());

    private IEnumerator Show()
    {
        yield return Wait.Seconds(time);
        foreach (var o in objects) o.Active = true;
    }
}

/// <summary>Takes a click, so that nothing above its element gets it.</summary>
[UiElement]
public class EmptyButton : Component, IPointerClick
{
    public void OnPointerClick(PointerEvent e) { }
}
