namespace GameUI;

using GameClient;

/// <summary>Tasks for teams that are sent out.</summary>
public static class ImmortalTaskBoard
{
    public static void Show() => Client.ImmortalTask.GetFunc().ShowNotOpen();
}
