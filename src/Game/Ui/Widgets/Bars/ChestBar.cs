namespace GameUI;

using Engine;

/// <summary>Progress towards several goals. The chests stand at even distances, however uneven their goals are.</summary>
[UiElement]
public class ChestBar : Component
{
    public ChestStep step;
    public SceneObject track;
    public Slider bar;

    /// <summary>What stands before the number of a goal, and behind it: Lv., 天.</summary>
    public string prefix = "", unit = "";

    /// <param name="chests">By rising goals. One that is reached and not taken asks to be opened.</param>
    /// <param name="onTap">Is given the index of the chest.</param>
    public void Show(long progress, IReadOnlyList<(int Goal, bool IsTaken)> chests, Action<int> onTap)
    {
        bar.Value = Share(progress, [.. chests.Select(chest => chest.Goal)]);
        track.ShowCopies(step, chests.Index(), (part, row) =>
        {
            var (index, (goal, isTaken)) = row;
            part.Host.Rect!.AnchorMin = part.Host.Rect.AnchorMax = new((index + 1f) / chests.Count, 0);
            part.Show(prefix + goal + unit, index == chests.Count - 1, progress >= goal, isTaken, () => onTap(index));
        });
    }

    /// <summary>How far a bar under such chests is filled.</summary>
    public static float Share(long progress, int[] goals)
    {
        int next = Array.FindIndex(goals, goal => goal > progress);
        if (next < 0) return 1;
        int passed = next == 0 ? 0 : goals[next - 1];
        return (next + (float)(progress - passed) / (goals[next] - passed)) / goals.Length;
    }
}

[UiElement]
public class ChestStep : Component
{
    public Image chest;
    public Text goal;
    public SceneObject glow, dot;
    public TweenRotation rocking;
    [State] private Action? onTap;

    public void Show(string label, bool isLast, bool isReached, bool isTaken, Action tapped)
    {
        bool isDue = isReached && !isTaken;
        onTap = tapped;
        goal.Value = isReached ? label : UIData.StrColorGray + label + UIData.StrColorEnd;
        chest.Sprite = Sprites.Find((isLast ? "treasure" : "score-box") + (isTaken ? "-open" : "-closed"));
        chest.Color = Color.White.WithAlpha(isTaken ? 0.7f : 1);
        glow.Active = dot.Active = rocking.IsEnabled = isDue;
        if (!isDue) chest.Host.LocalAngles = default;
    }

    public void Tap() => onTap?.Invoke();
}
