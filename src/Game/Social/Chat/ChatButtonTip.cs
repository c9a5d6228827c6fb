/*
 * Accepts calls to show and close, and does nothing.
 */
namespace GameUI;

public static class ChatButtonTip
{
    public static void Show() { }
    public static void Close() { }
}
