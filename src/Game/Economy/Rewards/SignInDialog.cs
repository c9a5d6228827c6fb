/*
 * Hands the sign-in function to ShowNotOpen and opens no dialog.
 */
namespace GameUI;

using GameClient;

public static class SignInDialog
{
    public static void Show() => Client.SignIn.GetFunc().ShowNotOpen();
}
