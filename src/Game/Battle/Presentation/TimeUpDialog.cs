/*
 * Gives callers a Show that does nothing and returns at once.
 */
namespace GameUI;

public static class TimeUpDialog
{
    public static void Show() { }
}
