/*
 * Offers a Show that returns at once, whatever isResume says.
 */
namespace GameUI;

public static class MazeChallengeBoard
{
    public static void Show(bool isResume) { }
}
