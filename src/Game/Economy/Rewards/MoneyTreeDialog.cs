/*
 * Meets a request for the money tree with its not-open notice.
 */
namespace GameUI;

using GameClient;

public static class MoneyTreeDialog
{
    public static void Show() => Client.MoneyTree.GetFunc().ShowNotOpen();
}
