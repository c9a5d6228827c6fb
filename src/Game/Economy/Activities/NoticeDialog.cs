/*
 * Takes a request to show notices and returns at once.
 */
namespace GameUI;

public static class NoticeDialog
{
    public static void Show(bool isShowTip) { }
}
