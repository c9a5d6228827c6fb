/*
 * Offers a Show call that does nothing and changes no state.
 */
namespace GameUI;

public static class DefeatBoard
{
    public static void Show() { }
}
