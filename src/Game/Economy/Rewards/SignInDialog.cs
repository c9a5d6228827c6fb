namespace GameUI;

public static class SignInDialog
{
    public static void Show() { }
}
