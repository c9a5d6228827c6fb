/*
 * Offers a Show that returns at once and changes nothing.
 */
namespace GameUI;

public static class ArenaPlayBoard
{
    public static void Show() { }
}
