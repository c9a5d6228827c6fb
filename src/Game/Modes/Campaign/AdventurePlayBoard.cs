/*
 * Has a Show that is called after a level's StartGame and does nothing.
 */
namespace GameUI;

public static class AdventurePlayBoard
{
    public static void Show() { }
}
