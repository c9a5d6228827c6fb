namespace GameUI;

using GameClient;

public static class TaskDialog
{
    public const int DailyPage = 0;

    public static bool IsEnterFromAdv { get; set; }

    /// <param name="tab">0 daily tasks, 1 achievements.</param>
    public static void Show(int tab) => Client.Task.GetFunc().ShowNotOpen();
}
