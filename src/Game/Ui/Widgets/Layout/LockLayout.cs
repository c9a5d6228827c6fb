using Engine;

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
