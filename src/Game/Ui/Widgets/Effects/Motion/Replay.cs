namespace GameUI;

using Engine;

/// <summary>Plays the tweens beside it from their beginning, each time it is shown.</summary>
public class Replay : Component
{
    protected override void OnEnabled()
    {
        foreach (var tween in Host.AllBelow<Tween>())
        {
            tween.ResetToBeginning();
            tween.PlayForward();
        }
    }
}
