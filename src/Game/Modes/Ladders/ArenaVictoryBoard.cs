/*
 * Offers a Show that does nothing and opens no board.
 */
namespace GameUI;

public static class ArenaVictoryBoard
{
    public static void Show() { }
}
