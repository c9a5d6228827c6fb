namespace GameUI;

using Engine;

/// <summary>The main city behind the menus.</summary>
public class BackGroundMovement : Component
{
    public static BackGroundMovement? instance;

    /// <summary>The opening has been played since it was last asked for.</summary>
    [State] public bool IsTweenPlayed { get; set; }

    protected override void OnCreated() => instance = this;

    public void TweenStartPlay(Action? onDone)
    {
        IsTweenPlayed = true;
        onDone?.Invoke();
    }
}
