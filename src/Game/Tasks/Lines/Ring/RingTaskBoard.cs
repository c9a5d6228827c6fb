namespace GameUI;

using GameClient;

/// <summary>A chain of errands over the map.</summary>
public static class RingTaskBoard
{
    public static void Show() => Client.RingTask.GetFunc().ShowNotOpen();
}
