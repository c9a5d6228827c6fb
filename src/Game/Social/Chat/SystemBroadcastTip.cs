/*
 * Accepts a call to show a tip and does nothing.
 */
namespace GameUI;

public static class SystemBroadcastTip
{
    public static void Show() { }
}
