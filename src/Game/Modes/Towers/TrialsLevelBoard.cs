namespace GameUI;

using GameClient;

/// <summary>The levels of a trial.</summary>
public static class TrialsLevelBoard
{
    public static void Show(TrialChapter chapter) => Client.Trial.GetFunc().ShowNotOpen();
}
