/*
 * Has a Show that does nothing, so calling it opens no board.
 */
namespace GameUI;

public static class TrialsPlayBoard
{
    public static void Show() { }
}
