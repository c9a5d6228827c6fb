namespace GameUI;

/// <summary>The board of the campaign; without one, play goes on from the main screen.</summary>
public static class AdventurePlayBoard
{
    public static void Show() => MainUI.Show();
}
